using Engine;
using Roguelike.Casting;
using Roguelike.Feel;
using Roguelike.Hero;
using Roguelike.Network;
using Roguelike.Run;

namespace Roguelike.Tests.Network;

/// <summary>A match hosted here, whose second fighter came without a machine of his own.</summary>
public sealed class PvpMatchTests : IDisposable
{
    private readonly RoguelikeGameController game;
    private readonly PlayerController first, second;

    public PvpMatchTests()
    {
        Clock.FixedFrame = 1 / 60f;
        GameTime.Reset();
        ValleyScene.Register();
        Game.Load(ValleyScene.Name);
        Pass(.1f);
        game = Find.First<RoguelikeGameController>()!;
        RoguelikeNetworkManager.Ready.Port = (ushort)(20000 + Environment.ProcessId % 40000);
        game.StartPvp(host: true);
        first = game.Hero!;
        var made = Troupe.Hero.Spawn(new(5, 0, 5), System.Numerics.Quaternion.Identity);
        RoguelikeNetworkManager.Share(made, Troupe.Hero);
        second = made.Get<PlayerController>()!;
        second.CommandSource = first.CommandSource = null;
    }

    private static PvpMatch Match => PvpMatch.Current!;

    public void Dispose()
    {
        WaveManager.Tune.Remove("pvpKills");
        RoguelikeNetworkManager.StopSession();
        Game.Register("Nothing", static _ => { });
        Game.Load("Nothing");
        Game.Step();
        Clock.FixedFrame = 0;
        GameTime.Reset();
    }

    [Fact]
    public void Two_make_a_fight_and_who_falls_rises_again_until_one_has_kills_enough()
    {
        Assert.Equal(RunState.Playing, game.State);
        Pass(1);
        Assert.Equal(PvpMatch.Phase.Waiting, Match.Stage);
        WaveManager.Tune["pvpKills"] = 2;
        Match.Enlist(second, 1, BossTrial.Parse("yakh:1"));
        Pass(.1f);
        Assert.Equal(PvpMatch.Phase.Live, Match.Stage);
        Assert.Single(second.Stats!.Acquired);
        Assert.True((first.Transform.Position - second.Transform.Position).Length() > 8);

        Assert.Equal(0, Strike(20));
        Pass(2.1f);
        Assert.Equal(20, Strike(20), .1f);
        Strike(9999);
        Assert.True(second.Health!.IsDead);
        Assert.Equal((1, 0), (Stats(first).Kills, Stats(first).Deaths));
        Assert.Equal((0, 1), (Stats(second).Kills, Stats(second).Deaths));
        Pass(3.8f);
        Assert.True(second.Health.IsDead);
        Pass(.4f);
        Assert.Equal(second.Health.MaxHealth, second.Health.CurrentHealth);

        Pass(2.1f);
        Strike(9999);
        Pass(.1f);
        Assert.Equal((PvpMatch.Phase.Over, 0), (Match.Stage, Match.WinnerSeat));
        Pass(3.1f);
        Assert.Equal(RunState.GameOver, game.State);
        Assert.Equal(-1, game.StonesKept);
    }

    [Fact]
    public void The_strongest_hindrance_holds_as_long_as_the_longest()
    {
        Match.Enlist(second, 1, BossTrial.Parse(""));
        Pass(2.2f);
        var pace = second.Stats!.MoveSpeedMultiplier;
        Assert.True(PvpMatch.Hinder(first.Targetable!, second.Targetable!, .7f, 3, "smoke"));
        Assert.True(PvpMatch.Hinder(first.Targetable!, second.Targetable!, .8f, 5, "mud"));
        Pass(4.9f);
        Assert.Equal(.7f * pace, second.Stats.MoveSpeedMultiplier, 3);
        Pass(.2f);
        Assert.Equal(pace, second.Stats.MoveSpeedMultiplier, 3);
    }

    private static CoopRunStats Stats(PlayerController hero) => hero.Get<CoopRunStats>()!;

    private static void Pass(float seconds)
    {
        for (var i = 0; i < seconds * 60; i++) Game.Step();
    }

    private float Strike(float damage) => MeleeStrike.Strike(first.Targetable, second.Targetable!, new(damage, canEvade: false));
}

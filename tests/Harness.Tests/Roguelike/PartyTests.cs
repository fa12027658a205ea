using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using Engine;
using Harness.Roguelike;
using Roguelike.Casting;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Network;
using Roguelike.Run;
using Varrow.EngineRuntime;

namespace Harness.Tests.Roguelike;

/// <summary>Two games on one machine: this one hosts a run, another process joins it.</summary>
public sealed class PartyTests : IDisposable
{
    private readonly ConcurrentQueue<string> lines = new();
    private readonly Process guest;
    private readonly RoguelikeGameController run;
    private Sight seen;
    private readonly ushort port = FreePort.Next();
    private string arena = "", winner = "";
    private bool home;

    public PartyTests()
    {
        Clock.FixedFrame = 0;
        GameTime.Reset();
        ValleyScene.Register();
        Game.Load(ValleyScene.Name);
        Game.Step();
        Game.Step();
        run = Find.First<RoguelikeGameController>()!;
        RoguelikeNetworkManager.Ready.Port = port;
        run.StartCoop(host: true, "");
        ProcessStartInfo how = new("dotnet", [typeof(PartyTests).Assembly.Location, "-noColor", "-explicit", "only", "-class", typeof(PartyGuest).FullName!])
        {
            RedirectStandardOutput = true,
        };
        how.Environment["ROGUELIKE_HARNESS_PORT"] = $"{port}";
        how.Environment["ROGUELIKE_HARNESS_PLAYERID"] = "guest";
        guest = Process.Start(how)!;
        guest.OutputDataReceived += (_, line) => lines.Enqueue(line.Data ?? "");
        guest.BeginOutputReadLine();
    }

    public void Dispose()
    {
        guest.Kill();
        guest.Dispose();
        WaveManager.Tune.Remove("pvpKills");
        RoguelikeNetworkManager.StopSession();
        Game.Register("Nothing", static _ => { });
        Game.Load("Nothing");
        Game.Step();
        GameTime.Reset();
    }

    [Fact]
    public void A_second_player_walks_fights_bleeds_chooses_and_sees_the_same_wave()
    {
        Assert.Equal(RunState.Playing, run.State);
        Assert.Equal("Hero [conn=0]", run.Hero!.Name);
        Assert.Equal(3, Find.All<AllyFollower>().Length);
        // However long the other takes to come, there is somebody to join.
        Harden(run.Hero);
        run.Hero.CommandSource = null;

        HeroNetwork? other = null;
        Until(() => (other = Find.All<HeroNetwork>().FirstOrDefault(static hero => hero.PlayerId == "guest")) != null, "a second hero");
        Assert.Equal(1, other!.Colour);
        var hero = other.Get<PlayerController>()!;
        Harden(hero);
        run.Hero.CommandSource = new BotCommandSource(run.Hero, seekChests: true, BotProfile.Spammer);
        var start = hero.Transform.Position;
        Until(() => seen is { Heroes: 2, Kin: 2 }, "both heroes and two kinsmen on the other side");

        Until(() => run.Waves!.AliveCount > 0 && seen.Wave == run.Waves.WaveNumber && seen.Foes == Foes(), "the same wave on both sides");
        Until(() => (hero.Transform.Position - start).Length() > 3, "a walk");
        Until(() => other.Get<CoopRunStats>()!.Damage > 0, "a blow of the second hero");
        Until(() => Math.Abs(seen.X - hero.Transform.Position.X) < 1 && Math.Abs(seen.Z - hero.Transform.Position.Z) < 1, "the same place");

        hero.Targetable!.Receiver.ApplyDamage(new(hero.Health!.CurrentHealth / 2, canEvade: false));
        Until(() => seen.Health < hero.Health.MaxHealth * .8f && Math.Abs(seen.Health - hero.Health.CurrentHealth) < 1, "the same wound");

        foreach (var foe in Find.All<CombatTargetComponent>().Where(foe => foe.IsHostileTo(hero.Targetable.Team)))
            foe.Get<HealthComponent>()!.SetCurrentAndMaxHealth(10000, 10000);
        hero.Targetable.Receiver.ApplyDamage(new(99999, canEvade: false));
        Until(() => seen.Health == 0, "a fall");
        Until(() => seen.Health > 0, "a partner who raises him");
        Assert.Equal(1, run.Hero.Get<CoopRunStats>()!.Revives);

        Until(() =>
        {
            foreach (var one in Find.All<PlayerController>()) one.Health!.ResetToFull();
            foreach (var foe in Find.All<CombatTargetComponent>())
                if (foe.IsAlive && foe.IsHostileTo(hero.Targetable.Team)) foe.Receiver.ApplyDamage(new(99999, canEvade: false));
            return Find.First<RewardChest>() is { IsUnsealed: true };
        }, "an open hoard");
        var boons = hero.Stats!.Acquired.Count;
        RewardChest.OnChoicesOffered += Pick;
        Until(() => Find.First<RewardChest>() is { Claimed: true }, "a pick of each");
        RewardChest.OnChoicesOffered -= Pick;
        Assert.Equal(boons + 1, hero.Stats.Acquired.Count);

        RoguelikeNetworkManager.StopSession();
        Until(() => home, "the guest at home");
    }

    [Fact]
    public void Who_joins_at_a_rest_stop_stands_in_the_same_village()
    {
        run.Waves!.Hero = null;
        Harden(run.Hero!);
        Find.First<ArenaMapDirector>()!.BuildAs(new(ArenaMapDirector.RunSeed, 3, new(2, 1), RouteNode.Village, new(27, 0, 11), 22));
        Until(() => arena == PartyGuest.Arena(), $"arena like {PartyGuest.Arena()}");
    }

    [Fact]
    public void A_match_between_the_same_two_follows_a_run()
    {
        Until(() => seen.Heroes == 2, "a second hero");
        run.Restart();
        Until(() => home, "the guest at home");
        WaveManager.Tune["pvpKills"] = 1;
        RoguelikeNetworkManager.Ready.Port = (ushort)(port - PvpRules.PortOffset);
        Find.First<RoguelikeGameController>()!.StartPvp(host: true);
        Until(static () => PvpMatch.Current.OrNull() is { Stage: PvpMatch.Phase.Live }, "a fight");
        foreach (var hero in Find.All<PlayerController>())
        {
            hero.Health!.SetCurrentAndMaxHealth(60, 60);
            if (!hero.ViewOwnedRemotely) hero.CommandSource = new BotCommandSource(hero, seekChests: false, BotProfile.Spammer);
        }
        Until(() => winner.Length > 0, "an end on the other side");
        Assert.Equal(PvpMatch.Mark(PvpMatch.Current!.WinnerSeat), winner);
    }

    private static void Harden(PlayerController hero) => hero.Health!.SetCurrentAndMaxHealth(10000, 10000);

    private static void Pick(IReadOnlyList<RewardChoice> cards, Action<int> choose) => choose(0);

    private static int Foes() => Find.All<CombatTargetComponent>()
        .Count(static one => one.IsAlive && (one.Get<ThrallWarrior>() ?? (Component?)one.Get<UlmarGiant>()) != null);

    private void Until(Func<bool> done, string what)
    {
        var patience = Clock.RealNow + 60;
        while (!done())
        {
            Assert.True(Clock.RealNow < patience, $"No {what} came; last seen there: {seen}");
            Game.Step();
            Thread.Sleep(2);
            while (lines.TryDequeue(out var line)) Hear(line);
        }
    }

    private void Hear(string line)
    {
        if (!line.StartsWith(PartyGuest.Says, StringComparison.Ordinal)) return;
        home |= line.EndsWith("home", StringComparison.Ordinal);
        var words = line.Split(' ');
        if (words is [_, "arena", var place]) arena = place;
        if (words is [_, "winner", var mark]) winner = mark;
        if (words is not [_, "wave", var wave, "foes", var foes, "health", var health, "heroes", var heroes, "kin", var kin, "at", var x, var z]) return;
        seen = new(Whole(wave), Whole(foes), Whole(health), Whole(heroes), Whole(kin), Number(x), Number(z));

        static int Whole(string word) => int.Parse(word, CultureInfo.InvariantCulture);

        static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);
    }

    private readonly record struct Sight(int Wave, int Foes, int Health, int Heroes, int Kin, float X, float Z);
}

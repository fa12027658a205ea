using System.Numerics;
using Engine;
using Engine.Networking;
using Roguelike.Developer;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Network;
using Roguelike.Run;
using Roguelike.Skills;
using Roguelike.Tests.Run;

namespace Roguelike.Tests.Network;

public sealed class PartyWaveTests
{
    /// <summary>
    /// A guest adds these to the foes that he sees, so each change must reach him at once, even while a wave is only announced.
    /// </summary>
    [Fact]
    public void A_guest_always_knows_how_many_foes_are_still_to_come()
    {
        using Valley valley = new();
        DeveloperSettings.Wave.Set("14");
        Valley.Host();
        var told = -1;
        Connection.MessagePassed += Note;
        try
        {
            using FarMachine guest = new();
            var waves = Valley.Run.Waves!;
            Valley.Run.Hero!.Add<TowerBeaconSkill>();
            guest.Until(() => waves.PendingCount > 0);
            guest.Until(() =>
            {
                Assert.Equal(waves.PendingCount, told);
                return Find.First<ThrallWarrior>() != null;
            });
        }
        finally
        {
            Connection.MessagePassed -= Note;
            DeveloperSettings.Wave.Set(null);
        }

        void Note(PassingMessage message)
        {
            if (message.Is(out CoopFx.FxMessage sent) && sent.Kind == CoopFx.Kind.Reinforcements) told = sent.Number;
        }
    }

    /// <summary>
    /// The waves end with the last hero. Whoever joined within the next half second kept the run alive, and then waited there in vain for
    /// a hoard or a way out.
    /// </summary>
    [Fact]
    public void A_run_is_over_as_soon_as_its_last_hero_has_fallen()
    {
        using Valley valley = new();
        Valley.Host();
        using FarMachine guest = new();
        Fall(Valley.Run.Hero!);
        guest.Pass(2);
        Assert.False(Valley.Run.IsGameOver);
        Fall(guest.Hero.Get<PlayerController>()!);
        guest.Pass(2);
        Assert.True(Valley.Run.IsGameOver);
    }

    /// <summary>In a crowd the camera stands further back. It leapt to its usual distance when a fallen hero rose.</summary>
    [Fact]
    public void The_view_stays_where_it_is_when_the_hero_rises()
    {
        using Valley valley = new();
        Valley.Host();
        using FarMachine guest = new();
        var (hero, view) = (Valley.Run.Hero!, Find.First<ThirdPersonCamera>()!.Transform);
        Fall(hero);
        var heart = hero.Transform.Position + 1.5f * Vector3.UnitY;
        guest.Until(() => Vector3.Distance(view.Position, heart) > ThirdPersonCamera.UsualDistance + .7f);
        guest.Pass(60);
        var before = view.Position;
        hero.ReviveIfDowned(1, "test");
        guest.Pass(1);
        Assert.Equal(0, Vector3.Distance(before, view.Position), .1f);
    }

    /// <summary>A hero who falls stops burning. Guests must be told whose fire has gone out, or he burns on for them.</summary>
    [Fact]
    public void Guests_are_told_whose_fire_has_gone_out()
    {
        using Valley valley = new();
        Valley.Host();
        List<(int Victim, byte Tenths)> fires = [];
        Connection.MessagePassed += Note;
        try
        {
            using FarMachine guest = new();
            var hero = Valley.Run.Hero!;
            Burning.Ignite(hero.Targetable!, 1, 4);
            Burning.PutOutHero(hero);
            Assert.Equal(2, fires.Count);
            Assert.True(fires[0].Victim > 0 && fires[1] == (fires[0].Victim, 0));
        }
        finally
        {
            Connection.MessagePassed -= Note;
        }

        void Note(PassingMessage message)
        {
            if (message.Is(out CoopFx.FxMessage sent) && sent.Kind == CoopFx.Kind.Ignite) fires.Add((sent.Number, sent.Flags));
        }
    }

    private static void Fall(PlayerController hero) => hero.Health!.SetCurrentAndMaxHealth(0, hero.Health.MaxHealth);
}

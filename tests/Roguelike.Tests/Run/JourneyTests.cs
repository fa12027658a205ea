using System.Numerics;
using Engine;
using Roguelike.Foes;
using Roguelike.Maps;
using Roguelike.Run;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Run;

/// <summary>The road of a run, from one arena through a gate to what waits behind it.</summary>
public sealed class JourneyTests : IDisposable
{
    private readonly Valley valley;

    public JourneyTests()
    {
        // A run whose second arena leads both to a watchtower and to a village.
        ArenaMapDirector.ForcedRunSeed = Enumerable.Range(1, 1000).First(static seed => RouteMap.Exits(seed, 1, 0) is
            [{ Kind: RouteNode.Watchtower }, { Kind: RouteNode.Village }] or [{ Kind: RouteNode.Village }, { Kind: RouteNode.Watchtower }]);
        valley = new();
    }

    public void Dispose()
    {
        ArenaMapDirector.ForcedRunSeed = int.MinValue;
        valley.Dispose();
    }

    [Theory]
    [InlineData(RouteOffer.Hearth)]
    [InlineData(RouteOffer.SwordPost)]
    [InlineData(RouteOffer.Kinsman)]
    [InlineData(RouteOffer.Bread)]
    public void A_party_gets_what_it_chooses_at_a_stop_on_the_road(RouteOffer offer)
    {
        Valley.Run.StartRun();
        var (hero, waves) = (Valley.Run.Hero!, Valley.Run.Waves!);
        hero.CommandSource = null;
        RouteTrail.MoveTo(1, 0);
        Valley.Until(static () => Find.First<Foe>() != null);
        Valley.Until(() =>
        {
            foreach (var foe in Find.All<Foe>()) foe.Get<DamageReceiverComponent>()!.ForceKillAdministrative();
            return RewardChest.Waiting != null;
        });
        hero.Transform.Position = RewardChest.Waiting!.Transform.Position;
        Valley.Until(() =>
        {
            if (RewardChest.Waiting is var chest && chest != null) chest.ChooseForAll();
            return ExitGate.AnyOpen;
        });
        var place = offer is RouteOffer.Hearth or RouteOffer.SwordPost ? RouteNode.Watchtower : RouteNode.Village;
        var gate = ExitGate.Live.First(gate => gate.Node == place);
        ArenaMapDirector.MoveBody(hero, gate.Threshold + gate.Out, Quaternion.Identity);
        Valley.Until(() => RouteStop.Nearest(hero.Transform.Position, offer, 60) != null && !ExitGate.AnyOpen);

        var allies = Find.All<AllyFollower>();
        hero.Health!.SetCurrentAndMaxHealth(10, 100);
        allies[0].Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        var (strength, kinsmansStrength) = (hero.Stats.DamageMultiplier, allies[1].AttackDamage);
        Valley.Until(() =>
        {
            if (RouteStop.Nearest(hero.Transform.Position, offer, 60) is var stop && stop != null)
                ArenaMapDirector.MoveBody(hero, stop.Transform.Position, Quaternion.Identity);
            return ExitGate.AnyOpen;
        });
        var health = hero.Health.CurrentHealth;
        Assert.Equal(
            (offer == RouteOffer.Hearth, offer == RouteOffer.Bread, offer == RouteOffer.SwordPost, offer == RouteOffer.SwordPost,
                offer == RouteOffer.Kinsman ? allies.Length + 1 : allies.Length, offer != RouteOffer.Hearth),
            (health == 100, health is > 40 and < 90, hero.Stats.DamageMultiplier > strength, allies[1].AttackDamage > kinsmansStrength,
                WaveManager.CountAllies(), allies[0].IsDowned));
        // The number of the next wave doesn't change at a stop.
        Assert.Equal((1, 2), (waves.WaveNumber, Find.First<ArenaMapDirector>()!.Standing!.Value.Wave));
    }

    [Fact]
    public void A_war_band_takes_recruits_until_it_has_six_who_each_have_a_place_of_their_own()
    {
        Valley.Run.StartRun();
        var (hero, waves, arenas) = (Valley.Run.Hero!, Valley.Run.Waves!, Find.First<ArenaMapDirector>()!);
        hero.CommandSource = null;
        waves.MusterKinsmen(5);
        Valley.Pass(3);
        Assert.Null(waves.SpawnWaitingKinsman(arenas.Center));
        var stop = RouteStop.Build(arenas.ArenaRoot!, RouteOffer.Kinsman, new(5, 0, -2), Vector3.UnitZ, arenas.PassageKit);
        var recruit = waves.SpawnWaitingKinsman(arenas.Center)!;
        Assert.Equal((5, stop.Transform.Position), (WaveManager.CountAllies(), recruit.Transform.Position));
        waves.EnlistKinsman(recruit, hero);
        Valley.Pass(80);
        Vector3[] places = [.. Find.All<AllyFollower>().Select(static kinsman => kinsman.Transform.Position)];
        Assert.Equal(6, places.Length);
        Assert.All(places.Index(), one => Assert.All(places.Index(), other =>
            Assert.True(one.Index == other.Index || Ground.Distance(one.Item, other.Item) > .6f)));
        Assert.Null(waves.SpawnWaitingKinsman(arenas.Center));
    }
}

using System.Numerics;
using Engine;
using Engine.Numerics;
using Roguelike.Foes;
using Roguelike.Maps;
using Roguelike.Run;
using Roguelike.Scenes;
using Roguelike.Tests.Run;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Maps;

/// <summary>The way through a gorge, from an arena that lies far from the middle of the world and faces another way.</summary>
public sealed class TravelTests
{
    private static readonly StandingArena Start = new(5, 2, new(1, 0), RouteNode.Battle, new(300, 0, -200), 70);

    [Fact]
    public void A_party_that_straggles_is_together_in_the_gorge_when_the_next_arena_lies_behind_it()
    {
        using Valley valley = new();
        var (arenas, hero) = (Find.First<ArenaMapDirector>()!, Valley.Run.Hero!);
        arenas.BuildFromHost(Start);
        Assert.Equal(Start.Centre, arenas.Center);
        hero.CommandSource = null;
        foreach (var kinsman in Find.All<AllyFollower>()) kinsman.Owner.DestroyNow();
        var gate = arenas.OpenPassages([.. RouteMap.Exits(5, 1, 0).Select(static exit => exit.Kind)], 3)[^1];
        var next = gate.Target;
        ArenaMapDirector.MoveBody(hero, gate.Mouth + 9 * gate.Out, Rotations.Look(gate.Out));
        var ahead = Follower(gate.Mouth + 5 * gate.Out);
        Component[] late = [Follower(Start.Centre), Follower(Start.Centre + 3 * gate.Out), Follower(gate.Mouth - 12 * gate.Out)];
        var (stood, followed) = (hero.Transform.Position, ahead.Transform.Position);
        arenas.TravelThrough(gate, 3);
        Valley.Until(() => arenas.Taken == null);

        Assert.Equal(stood, hero.Transform.Position);
        Assert.Equal(0, Ground.Distance(followed, ahead.Transform.Position), .1f);
        Assert.All(late, one => Assert.True(gate.Holds(one.Transform.Position) && gate.Depth(one.Transform.Position) < gate.Depth(stood)));
        Assert.All(late, one => Assert.All(late, other => Assert.True(one == other || Distance(one, other) > 1)));

        // The way in continues the gorge, and ends in an arena in which everything has its place.
        Assert.Equal(0, Vector3.Distance(gate.Mouth + 2 * PassageLayout.Length * gate.Out, arenas.EntranceWorld), .1f);
        Assert.True(Vector3.Dot(arenas.Center - arenas.EntranceWorld, gate.Out) > 20);
        Assert.Equal((next, 3), (arenas.Standing!.Value.Node, arenas.Standing.Value.Wave));
        Assert.True(arenas.IsOutsidePlayfield(Start.Centre));
        Assert.False(arenas.IsOutsidePlayfield(arenas.HoardWorld));
        Assert.NotEmpty(arenas.ActiveRegions());
        foreach (var region in arenas.ActiveRegions())
        {
            Assert.True(arenas.TryGetRegionSpawn(region, out var spot));
            Assert.False(arenas.IsOutsidePlayfield(spot));
        }

        // The wave begins once nobody is left in the gorge.
        Assert.False(arenas.PartyArrived());
        var inside = arenas.WayIn(stood)!.Value;
        Assert.False(arenas.IsOutsidePlayfield(inside));
        ArenaMapDirector.MoveBody(hero, inside, hero.Transform.Rotation);
        Assert.True(arenas.PartyArrived());
        Assert.Null(arenas.WayIn(inside));

        static float Distance(Component one, Component other) => Ground.Distance(one.Transform.Position, other.Transform.Position);
    }

    /// <summary>Adds a thrall who has gone over to the heroes, and walks nowhere by himself.</summary>
    private static ThrallWarrior Follower(Vector3 at)
    {
        var thrall = FighterTemplates.Thrall.Spawn(at, Quaternion.Identity).Get<ThrallWarrior>()!;
        thrall.Configure(100, damage: 0, speed: 0);
        thrall.ChangeSides(Valley.Run.Hero!.Targetable!.Team);
        return thrall;
    }
}

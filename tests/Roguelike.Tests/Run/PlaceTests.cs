using System.Numerics;
using Content.Places;
using Engine;
using Engine.Effects;
using Engine.Graphics;
using Engine.Numerics;
using Engine.Physics;
using Roguelike.Feel;
using Roguelike.Foes;
using Roguelike.Hero;
using Roguelike.Maps;
using Roguelike.Run;
using Roguelike.Scenes;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.Run;

public sealed class PlaceTests
{
    [Theory]
    [InlineData("arena_pillars", "BogPools")]
    [InlineData("arena_grove", "GroveDressing")]
    public void An_arenas_own_scenery_appears_and_disappears_with_it(string map, string dressing)
    {
        using Valley valley = new();
        Assert.Null(Find.Named(dressing));
        Build(map);
        Assert.NotNull(Find.Named(dressing));
        Build();
        Assert.Null(Find.Named(dressing));
    }

    /// <summary>Two of the valley's braziers would stand in the way where this arena's gorges open.</summary>
    [Fact]
    public void A_brazier_that_blocks_a_passage_is_hidden_with_its_fire_and_cannot_fall()
    {
        using var valley = WithFireInTheWay();
        Build("arena_crescent");
        var braziers = Find.All<Brazier>();
        Brazier[] gone = [.. braziers.Where(static brazier => !brazier.Get<MeshRenderer>()!.Enabled)];
        Assert.NotEmpty(gone);
        foreach (var brazier in gone)
        {
            Assert.DoesNotContain(brazier.Owner.GetAllInChildren<Renderer>(), static shown => shown.Enabled);
            Assert.DoesNotContain(brazier.Owner.GetAllInChildren<Light>(), static light => light.Enabled);
            Assert.Equal(0, Brazier.ToppleNear(brazier.Transform.Position, 1));
        }
        Build();
        Assert.Equal(braziers.Length, Brazier.ToppleNear(default, 40));
    }

    /// <summary>They were cleared away with the plants on the paths, since their own objects are where the paths begin.</summary>
    [Fact]
    public void Birds_leaves_and_coals_are_seen_in_an_arena_with_paths()
    {
        using Valley valley = new();
        string[] air = ["Leaves", "ImpactBits", "Birds", "BirdShadows", "Coals", "DustMotes", "WindDrift"];
        Assert.All(air, static name => Assert.True(Find.Named(name)!.Get<ParticleSystem>()!.IsEmitting));
    }

    /// <summary>Firs that only stand in snow grew through the rocks of a gorge.</summary>
    [Fact]
    public void No_tree_of_an_arenas_season_stands_in_a_gorge()
    {
        using Valley valley = new();
        Build("arena_crescent");
        Valley.Pass(2);
        MeshRenderer[] trees =
        [
            .. Find.Named("FrostDressing")!.GetAllInChildren<MeshRenderer>()
                .Where(static shown => shown.Enabled && shown.Name.StartsWith("Fir", StringComparison.Ordinal)),
        ];
        Assert.NotEmpty(trees);
        foreach (var passage in ArenaPassage.All)
            for (var metres = 1; metres < PassageLayout.Length; metres++)
                foreach (var side in (ReadOnlySpan<float>)[-3.5f, 3.5f])
                {
                    var rock = passage.Transform.PointToWorld(new(side, 0, metres));
                    Assert.DoesNotContain(trees, tree => Ground.Distance(tree.Bounds.Centre, rock) < .6f * tree.Bounds.Extents.X);
                }
    }

    /// <summary>A guest hears of braziers that fell before he joined, even if his first arena has put them away.</summary>
    [Fact]
    public void A_brazier_that_fell_while_it_was_hidden_returns_without_fire()
    {
        using var valley = WithFireInTheWay();
        Build("arena_crescent");
        var fallen = Array.Find(Find.All<Brazier>(), static brazier => !brazier.Get<MeshRenderer>()!.Enabled)!;
        Brazier.ShowFallen(fallen.Transform.Position, 0);
        Valley.Pass(2);
        Build();
        Valley.Pass(2);
        Assert.True(fallen.Get<MeshRenderer>()!.Enabled);
        Assert.DoesNotContain(fallen.Owner.GetAllInChildren<Light>(), static light => light.Enabled);
        Assert.DoesNotContain(fallen.Owner.GetAllInChildren<MeshRenderer>(), shown => shown.Enabled && shown.Owner != fallen.Owner);
    }

    /// <summary>The gorge behind the gate stayed green, and met the snow of the next arena in a hard edge.</summary>
    [Fact]
    public void The_ground_of_both_gorges_takes_the_colour_of_the_next_arena()
    {
        using Valley valley = new();
        var arenas = Find.First<ArenaMapDirector>()!;
        ArenaMapDirector.ForcedMapName = "arena_crescent";
        var gate = arenas.OpenPassages([RouteNode.Battle, RouteNode.Battle], 2)[0];
        arenas.TravelThrough(gate, 2);
        Valley.Pass(6 * 60);
        ArenaMapDirector.ForcedMapName = null;
        Assert.Equal("frost", arenas.ThemeName);
        var name = $"Merged_{arenas.PassageKit.Ground!.Name}";
        foreach (var passage in (ArenaPassage[])[gate, ArenaPassage.All[0]])
        {
            MeshRenderer[] grounds = [.. passage.Owner.GetAllInChildren<MeshRenderer>().Where(shown => shown.Name == name)];
            Assert.NotEmpty(grounds);
            Assert.All(grounds, static ground => Assert.Equal((Vector4)ArenaTheme.Get("frost").GroundTint, ground.OwnTint()));
        }
    }

    /// <summary>A hero who was far behind is placed right in front of the stones that fell into the gorge's mouth.</summary>
    [Fact]
    public void The_camera_of_a_hero_moved_into_a_gorge_is_not_inside_its_fallen_stones()
    {
        using Valley valley = new();
        var (arenas, hero) = (Find.First<ArenaMapDirector>()!, Valley.Run.Hero!);
        Valley.Run.StartRun();
        Valley.Run.Waves!.Hero = null;
        hero.CommandSource = null;
        var gate = arenas.OpenPassages([RouteNode.Battle, RouteNode.Battle], 2)[0];
        arenas.TravelThrough(gate, 2);
        Valley.Pass(4 * 60);
        Assert.True(gate.Holds(hero.Transform.Position));
        var behind = gate.Transform.PointToLocal(Find.First<ThirdPersonCamera>()!.Transform.Position).Z;
        Assert.True(behind > 1.5f, $"the view is {behind} m into the gorge");
    }

    /// <summary>A hero who turned back walked up to two metres into the stones, which then covered the picture.</summary>
    [Fact]
    public void The_stones_that_close_a_gate_end_where_they_stop_a_hero()
    {
        using Valley valley = new();
        var gate = Find.First<ArenaMapDirector>()!.OpenPassages([RouteNode.Battle, RouteNode.Battle], 2)[0];
        var before = gate.Owner.GetAllInChildren<MeshRenderer>();
        gate.CloseBehind();
        var deepest = gate.Owner.GetAllInChildren<MeshRenderer>().Except(before)
            .Max(stones => stones.Mesh!.Positions.Max(corner => gate.Transform.PointToLocal(stones.Transform.PointToWorld(corner)).Z));
        var block = gate.Transform.Descendant("Rockfall")!.Owner.Get<BoxCollider>()!;
        Assert.Equal(block.Transform.LocalPosition.Z + block.Size.Z / 2, deepest, .05f);
    }

    /// <summary>The wall that a hero walked along had a ragged hole, though it hid nothing.</summary>
    [Fact]
    public void The_walls_beside_a_hero_stay_whole_in_a_gorge_but_not_in_the_arena()
    {
        // Metres from the line of sight to the hero within which walls are left out, as world.glsl draws them; to his sides; to the wall.
        const float cleared = 1.1f, breadth = .5f, toWall = .7f;
        using Valley valley = new();
        var (hero, gate, _) = BeginWithoutFoes();
        Find.First<ArenaMapDirector>()!.OpenPassages([RouteNode.Battle, RouteNode.Battle], 2);
        hero.SetCameraFacing(Ground.Yaw(gate.Out));
        var beside = (PassageLayout.HalfWidth - toWall) * new Vector3(gate.Out.Z, 0, -gate.Out.X);
        Assert.InRange(cleared * ClearingAt(6), breadth, toWall);
        Assert.Equal(1, ClearingAt(-9), .01f);

        float ClearingAt(float depth)
        {
            ArenaMapDirector.MoveBody(hero, gate.Mouth + depth * gate.Out + beside, Rotations.Look(gate.Out));
            Valley.Pass(90);
            return ShaderGlobals.Vector("_RLViewTarget").W;
        }
    }

    /// <summary>The camera looked over the gate's low block from behind the doors, and then leapt in by four metres.</summary>
    [Fact]
    public void The_camera_doesn_t_leap_while_a_hero_backs_up_to_a_closed_gate()
    {
        using Valley valley = new();
        var (hero, gate, camera) = BeginWithoutFoes();
        hero.SetCameraFacing(Ground.Yaw(-gate.Out));
        var (before, largest) = (float.NaN, 0f);
        for (var metres = 7f; metres > .1f; metres -= .1f)
        {
            ArenaMapDirector.MoveBody(hero, gate.Mouth - metres * gate.Out, Rotations.Look(-gate.Out));
            Valley.Pass(1);
            var away = Vector3.Distance(camera.Transform.Position, hero.Transform.Position);
            if (metres < 6) largest = MathF.Max(largest, MathF.Abs(away - before));
            before = away;
        }
        Assert.InRange(largest, .01f, .4f);
        Assert.InRange(before, 2, 3);
    }

    /// <summary>An invisible edge beside the gate's stones pushed the camera to the neck of a hero who had run past the gate.</summary>
    [Theory]
    [InlineData(-1, 5)]
    [InlineData(-1, 12)]
    [InlineData(1, 5)]
    [InlineData(1, 12)]
    public void The_camera_keeps_its_distance_in_the_corner_beside_a_gate(int side, float turn)
    {
        using Valley valley = new();
        var (hero, gate, camera) = BeginWithoutFoes();
        hero.SetCameraFacing(Ground.Yaw(gate.Out) + turn * side);
        ArenaMapDirector.MoveBody(hero, gate.Transform.PointToWorld(new(5.25f * side, 0, 1.8f)), Rotations.Look(gate.Out));
        Valley.Pass(60);
        Assert.InRange(Vector3.Distance(camera.Transform.Position, hero.Transform.Position), 6, 8);
    }

    /// <summary>The falling stones would fill the whole screen for a moment.</summary>
    [Theory]
    [InlineData(-6, true)]
    [InlineData(-4.5f, false)]
    [InlineData(1, false)]
    public void A_gate_caves_in_behind_the_party_and_not_into_the_players_eye(float eye, bool atOnce)
    {
        using Valley valley = new();
        var arenas = Find.First<ArenaMapDirector>()!;
        var gate = arenas.OpenPassages([RouteNode.Battle, RouteNode.Battle], 2)[0];
        Camera.Main!.Transform.Position = gate.Mouth + eye * gate.Out + Vector3.UnitY;
        arenas.TravelThrough(gate, 2);
        Assert.Equal(atOnce, gate.Transform.Descendant("Rockfall") != null);
        Valley.Pass(6 * 60);
        Assert.NotNull(gate.Transform.Descendant("Rockfall"));
    }

    [Fact]
    public void A_thrall_who_has_changed_sides_follows_the_heroes_to_the_next_arena()
    {
        using Valley valley = new();
        var (arenas, hero) = (Find.First<ArenaMapDirector>()!, Valley.Run.Hero!);
        var thrall = FighterTemplates.Thrall.Spawn(new(0, 0, 5), Quaternion.Identity).Get<ThrallWarrior>()!;
        thrall.ChangeSides(hero.Targetable!.Team);
        arenas.TravelThrough(arenas.OpenPassages([RouteNode.Battle, RouteNode.Battle], 2)[0], 2);
        Valley.Pass(6 * 60);
        Assert.True(Ground.Distance(hero.Transform.Position, default) > 10);
        Assert.InRange(Ground.Distance(thrall.Transform.Position, hero.Transform.Position), 0, 5);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Moving_a_body_keeps_its_collider_off_during_a_leap(bool walks)
    {
        using Valley valley = new();
        var body = new SceneObject("Leaper").Add<CharacterBody>();
        body.Enabled = walks;
        ArenaMapDirector.MoveBody(body, new(3, 0, 4), Quaternion.Identity);
        Assert.Equal(new(3, 0, 4), body.Transform.Position);
        Assert.Equal(walks, body.Enabled);
    }

    /// <summary>Heroes once walked through the end of the stone that lies in arena_henge.</summary>
    [Fact]
    public void A_fallen_stone_is_solid_from_end_to_end()
    {
        using Valley valley = new();
        Find.First<ArenaMapDirector>()!.SetRunSeed(10);
        Build("arena_henge");
        var fallen = 0;
        foreach (var stone in Find.All<MeshRenderer>().Where(static stone => stone.Name.StartsWith("Monolith", StringComparison.Ordinal)))
        {
            var size = stone.Transform.Scale.Y;
            var body = Bounds.Of([.. stone.Mesh!.Positions.Where(point => point.Y * size is > .2f and < 1.8f)]);
            var (x, z) = (body.Extents.X, body.Extents.Z);
            // Stones that still stand are nearly round, like their colliders.
            if (MathF.Max(x, z) < 1.4f * MathF.Min(x, z)) continue;
            fallen++;
            var end = x > z ? Vector3.UnitX * x : Vector3.UnitZ * z;
            foreach (var side in new[] { -.8f, .8f })
                Assert.NotEmpty(Overlap.All(stone.Transform.PointToWorld(body.Centre + side * end), .05f, triggers: false));
        }
        Assert.NotEqual(0, fallen);
    }

    /// <summary>Heroes once walked through the corners of the chimneys in arena_embers.</summary>
    [Theory]
    [InlineData("arena_embers")]
    [InlineData("arena_crescent")]
    [InlineData("arena_canyon")]
    public void The_corners_of_chimneys_and_rocks_are_solid(string map)
    {
        const float HalfHero = .25f;
        using Valley valley = new();
        Find.First<ArenaMapDirector>()!.SetRunSeed(10);
        Build(map);
        var corners = 0;
        foreach (var prop in Find.All<MeshRenderer>().Where(static prop => prop.Name.Split('(')[0] is "Chimney" or "Shards" or "Crag"))
        {
            var (points, triangles) = (prop.Mesh!.Positions, prop.Mesh.Triangles);
            for (var i = 0; i < triangles.Length; i++)
                for (var part = 0; part < 4; part++)
                {
                    var next = i % 3 == 2 ? i - 2 : i + 1;
                    var point = prop.Transform.PointToWorld(Vector3.Lerp(points[triangles[i]], points[triangles[next]], part / 4f));
                    if (point.Y is < .3f or > 1.2f) continue;
                    corners++;
                    Assert.NotEmpty(Overlap.All(point with { Y = 1 }, HalfHero, triggers: false));
                }
        }
        Assert.NotEqual(0, corners);
    }

    /// <summary>A foe who can't be reached would keep the wave from ending.</summary>
    [Fact]
    public void Foes_who_have_got_out_of_the_arena_are_brought_back_inside()
    {
        using Valley valley = new();
        var arenas = Find.First<ArenaMapDirector>()!;
        Vector3 middle = new(90, 0, -40);
        arenas.BuildFromHost(new(5, 1, default, RouteNode.Battle, middle, 70));
        var (inside, outside) = (Thrall(middle + new Vector3(3, 0, 3)), Thrall(middle + new Vector3(0, 0, 60)));
        Assert.Equal(1, arenas.PullStraysInside());
        // He comes back on the side where he was.
        Assert.InRange(Ground.Distance(outside.Position, middle + new Vector3(0, 0, 60)), 40, 59);
        Assert.False(arenas.IsOutsidePlayfield(outside.Position));
        Assert.Equal(middle + new Vector3(3, 0, 3), inside.Position);
        Assert.Equal(0, arenas.PullStraysInside());

        static Transform Thrall(Vector3 at)
        {
            var thrall = FighterTemplates.Thrall.Spawn(at, Quaternion.Identity).Get<ThrallWarrior>()!;
            thrall.Enabled = false;
            return thrall.Transform;
        }
    }

    /// <summary>Builds this arena around the hero, or the one that the run would have.</summary>
    private static void Build(string? map = null)
    {
        ArenaMapDirector.ArenaOverride = map;
        Find.First<ArenaMapDirector>()!.BuildForWave(1, force: true);
        ArenaMapDirector.ArenaOverride = null;
    }

    /// <summary>Loads the game with a brazier in the way into arena_crescent.</summary>
    private static Valley WithFireInTheWay()
    {
        var usual = PropPositions.Braziers[^1];
        PropPositions.Braziers[^1] = usual with { X = 6.8f, Z = -23.4f };
        try
        {
            return new();
        }
        finally
        {
            PropPositions.Braziers[^1] = usual;
        }
    }

    /// <summary>Begins a run in which no foes come and the hero only stands. Returns him, a closed gate and his camera.</summary>
    private static (PlayerController Hero, ExitGate Gate, ThirdPersonCamera Camera) BeginWithoutFoes()
    {
        var hero = Valley.Run.Hero!;
        Valley.Run.StartRun();
        Valley.Run.Waves!.Hero = null;
        hero.CommandSource = null;
        var camera = Find.First<ThirdPersonCamera>()!;
        // It would still be on its way from its place on the title.
        camera.SnapBehindTarget();
        return (hero, ExitGate.Live[0], camera);
    }
}

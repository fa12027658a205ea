using System.Numerics;
using Content.Places;
using Engine;
using Engine.Graphics;
using Engine.Physics;
using Roguelike.Feel;
using Roguelike.Tests.Feel;
using Roguelike.World;
using Varrow.EngineRuntime;

namespace Roguelike.Tests.World;

public sealed class FoliageMotionTests : FeelScene
{
    private static readonly List<CharacterBody> Nobody = [];

    public FoliageMotionTests() => FoliageMotion.Reset(SharedMaterials.SwayingPlant, SharedMaterials.SwayingTree, null);

    [Theory]
    [InlineData("PineGrass", FoliageMotion.Kind.Low)]
    [InlineData("HeatherBush_A", FoliageMotion.Kind.Low)]
    [InlineData("Campfire_Fir", FoliageMotion.Kind.Tree)]
    [InlineData("Hummock", FoliageMotion.Kind.Other)]
    public void A_plants_name_tells_what_it_is(string name, FoliageMotion.Kind kind) => Assert.Equal(kind, FoliageMotion.Classify(name));

    [Fact]
    public void A_shaken_tree_comes_to_rest_and_keeps_its_tint()
    {
        var (tinted, plain) = (Plant(new(0, 0, 3), 6), Plant(new(0, 0, 9), 6));
        ValueBlock values = new();
        values.Set("_Color", new Vector4(1, .5f, 0, 1));
        tinted.Renderer.Write(values);
        foreach (var tree in new[] { tinted, plain }) FoliageMotion.Shake(tree, Vector3.Zero, .1f);
        tinted.Renderer.Read(values);
        Assert.Equal(Vector4.UnitY, values.Vector("_RLShake") with { Z = 0, W = 0 });
        Pass(3.1f);
        FoliageMotion.Tick(Nobody, default);
        tinted.Renderer.Read(values);
        Assert.Equal((new Vector4(1, .5f, 0, 1), false), (values.Vector("_Color"), values.Has("_RLShake")));
        Assert.False(plain.Renderer.HasValues);
    }

    [Fact]
    public void Walkers_push_nearest_first_and_go_when_they_are_gone()
    {
        var (far, near) = (Body(CombatTeam.Team2, new(8, 0, 0)), Body(CombatTeam.Team2, new(2, 0, 0)));
        FoliageMotion.Tick([far.Get<CharacterBody>()!, near.Get<CharacterBody>()!], default);
        var pushers = ShaderGlobals.Row("_RLPushers");
        Assert.Equal((24, 2f, 8f, 0f), (pushers.Length, pushers[0].X, pushers[1].X, pushers[2].W));
        FoliageMotion.Tick(Nobody, default);
        Assert.Equal(-1, ShaderGlobals.Row("_RLPushers").IndexOfAnyExcept(Vector4.Zero));
    }

    [Fact]
    public void The_fifth_impulse_takes_the_place_of_the_first()
    {
        for (var i = 1; i <= 5; i++) FoliageMotion.Rustle(new(i, 7, -i), 2);
        var impulses = ShaderGlobals.Row("_RLImpulses");
        Assert.Equal((5f, -5f, 2f, 2f), (impulses[0].X, impulses[0].Y, impulses[0].Z, impulses[1].X));
    }

    [Fact]
    public void A_small_tree_falls_away_from_the_blow_and_stands_again()
    {
        var (small, tall) = (Plant(new(0, 0, 3), 2.9f), Plant(new(0, 0, 9), 3.1f));
        var trunk = small.Renderer.Get<CapsuleCollider>()!;
        Assert.False(FelledTree.Fell(tall, Vector3.UnitX));
        Assert.True(FelledTree.Fell(small, Vector3.UnitX));
        Pass(.7f);
        Assert.True(small.Renderer.Transform.Up.X > .99f);
        Assert.True(trunk.IsTrigger);
        Assert.False(FelledTree.Fell(small, Vector3.UnitZ));
        Assert.Null(FoliageMotion.NearestTree(new(0, 0, 3), 2));
        Pass(2.5f);
        Assert.True(small.Renderer.Transform.Position.Y < -1.5f);
        FelledTree.RestoreAll();
        Assert.Equal((new Vector3(0, 0, 3), Quaternion.Identity), (small.Renderer.Transform.Position, small.Renderer.Transform.Rotation));
        Assert.False(trunk.IsTrigger);
        Assert.Same(small, FoliageMotion.NearestTree(new(0, 0, 3), 2));
    }

    [Fact]
    public void Birds_rise_from_a_tree_that_stands_and_not_from_one_that_is_hidden()
    {
        SceneObject air = new("WorldLife");
        AmbientLife.Init(air.Transform, Shader.Find("Particles/Additive"), Shader.Find("Particles/Alpha"), null);
        var tree = Plant(new(0, 0, 3), 6);
        WorldImpacts.Reset();
        tree.Renderer.Owner.SetActive(false);
        WorldImpacts.ApplyImpact(default, 1);
        Assert.Equal(0, AmbientLife.BirdsLaunched);
        tree.Renderer.Owner.SetActive(true);
        WorldImpacts.ApplyImpact(default, 1);
        Assert.InRange(AmbientLife.BirdsLaunched, 4, 7);
        air.DestroyNow();
    }

    [Theory]
    [InlineData("moor", "Rowan_A", true)]
    [InlineData("frost", "Rowan_A", false)]
    [InlineData("frost", "Fir_A", true)]
    [InlineData("ash", "Fir_A", false)]
    public void A_struck_tree_drops_leaves_only_where_it_has_some(string theme, string kind, bool drops)
    {
        SceneObject air = new("WorldLife");
        AmbientLife.Init(air.Transform, Shader.Find("Particles/Additive"), Shader.Find("Particles/Alpha"), null);
        Weather.Mix(ArenaTheme.Get(theme), ArenaTheme.Get(theme), 1, null);
        WorldImpacts.StrikeTree(Plant(new(0, 0, 3), 6, kind), Vector3.UnitZ, heavy: true, default, relay: false);
        Assert.Equal(drops, AmbientLife.LeavesEmitted > 0);
        Weather.Mix(ArenaTheme.Get("moor"), ArenaTheme.Get("moor"), 1, null);
        air.DestroyNow();
    }

    [Theory]
    [InlineData("WoodStoneFloor", GroundSurface.Surface.Stone)]
    [InlineData("Crate", GroundSurface.Surface.Wood)]
    [InlineData("Ground", GroundSurface.Surface.Grass)]
    public void The_sound_of_a_step_depends_on_the_ground_and_not_on_the_walker(string under, GroundSurface.Surface surface)
    {
        SceneObject floor = new(under);
        floor.Add<BoxCollider>().Size = new(4, .2f, 4);
        var walker = Body(CombatTeam.Team1);
        new SceneObject("Rock", walker.Transform).Add<SphereCollider>().Radius = .4f;
        walker.Add<Footfalls>();
        Assert.Equal(surface, GroundSurface.At(default));
    }

    private static FoliageMotion.Tree Plant(Vector3 at, float height, string kind = "Rowan_A")
    {
        SceneObject made = new(kind);
        made.Transform.Position = at;
        made.Add<CapsuleCollider>();
        var shown = made.Add<MeshRenderer>();
        (shown.Mesh, shown.Material) =
            (new Mesh(kind) { Positions = [default, new(.5f, height, .5f)], Triangles = [0, 1, 1] }.WithBounds(), SharedMaterials.Plant);
        Assert.Equal(1, FoliageMotion.Adopt(made));
        return FoliageMotion.Trees[^1];
    }
}

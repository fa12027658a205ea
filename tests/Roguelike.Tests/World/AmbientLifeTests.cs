using System.Numerics;
using Engine;
using Engine.Effects;
using Engine.Graphics;
using Engine.Numerics;
using Roguelike.World;

namespace Roguelike.Tests.World;

public sealed class AmbientLifeTests : IDisposable
{
    private readonly SceneObject host = new("WorldLife");
    private readonly Particle[] live = new Particle[400];

    public AmbientLifeTests()
    {
        (Clock.FixedFrameSeconds, Clock.Scale) = (.02f, 1);
        Begin(Shader.Find("Particles/Additive"));
    }

    public void Dispose() => host.DestroyNow();

    [Theory]
    [InlineData(.1f, 3)]
    [InlineData(.6f, 5)]
    [InlineData(.9f, 8)]
    [InlineData(3, 22)]
    public void A_harder_blow_throws_up_more_bits(float scale, int count)
    {
        AmbientLife.ImpactBits(default, scale);
        Assert.Equal(count, Read("ImpactBits").Length);
        Assert.Equal(count, AmbientLife.BitsEmitted);
    }

    [Fact]
    public void A_push_from_below_throws_no_leaf_up()
    {
        AmbientLife.LeafBurst(Bounds.Around(new(0, 4, 0), new(2)), Colour.White, 40, new(0, 50, 0));
        Assert.Equal(40, Read("Leaves").Length);
        Assert.All(Read("Leaves"), static leaf => Assert.InRange(leaf.Velocity.Y, -.3f, .4f));
    }

    [Fact]
    public void A_flock_draws_its_shadows_over_the_place_in_a_low_sun_and_takes_them_along()
    {
        var sun = new SceneObject("Sun", host.Transform).Add<Light>();
        sun.IsSun = true;
        sun.Transform.Rotation = Rotations.Look(Vector3.UnitX);
        Assert.True(Vector3.Distance(Vector3.Normalize(new(1, -.35f, 0)), AmbientLife.SunDown) < 1e-4f);

        Vector3 focus = new(5, 3, -7);
        AmbientLife.OverheadFlock(focus, 24);
        Assert.InRange(AmbientLife.BirdsLaunched, 5, 8);
        var nearest = float.MaxValue;
        for (var i = 0; i < 390; i++)
        {
            Step();
            foreach (var shadow in Read("BirdShadows"))
            {
                Assert.Equal(.12f, shadow.Position.Y, 1e-3f);
                nearest = MathF.Min(nearest, Vector3.Distance(shadow.Position, focus with { Y = 0 }));
            }
        }
        Assert.True(nearest < 8, $"{nearest}");
        Assert.Equal(AmbientLife.BirdsLaunched, Read("BirdShadows").Length);
        for (var i = 0; i < 20; i++) Step();
        Assert.Empty(Read("BirdShadows"));
    }

    /// <summary>Shadows hung as black spots in the mist behind a gate.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(60, false)]
    public void Birds_cast_their_shadows_only_inside_the_palisade(float distance, bool seen)
    {
        AmbientLife.OverheadFlock(new(distance, 0, 0), 0);
        Step();
        Assert.NotEmpty(Read("BirdShadows"));
        Assert.All(Read("BirdShadows"), shadow => Assert.Equal(seen, shadow.Colour.A > 0));
    }

    [Fact]
    public void A_hidden_bog_comes_alive_when_it_is_shown()
    {
        SceneObject bog = new("Bog", host.Transform);
        bog.SetActive(false);
        AmbientLife.AddBogLife(default, 2, bog.Transform);
        Assert.Empty(Read("Midges"));
        bog.SetActive(true);
        Assert.True(Read("Midges").Length > 50);
        Assert.NotEmpty(Read("BogMist"));
    }

    [Fact]
    public void Ambient_life_allocates_no_memory()
    {
        AmbientLife.OverheadFlock(default, 24);
        for (var i = 0; i < 5; i++) Step();
        Assert.Equal(0, Heap.Taken(static () =>
        {
            for (var i = 0; i < 50; i++) Step();
        }));
    }

    [Fact]
    public void Without_shaders_ambient_life_shows_nothing_and_causes_no_errors()
    {
        Begin(null);
        AmbientLife.LeafBurst(default, Colour.White, 5, default);
        AmbientLife.ImpactBits(default, 1);
        AmbientLife.BirdsTakeOff(default, default);
        AmbientLife.CoalScatter(default);
        AmbientLife.AddEmbers(default, host.Transform, 1);
        AmbientLife.AddButterflies(default);
        AmbientLife.AddBogLife(default, 1, host.Transform);
        AmbientLife.OverheadFlock(default, 24);
        Step();
        Assert.Equal("no bird systems", AmbientLife.DescribeBirds());
        Assert.Equal((0, 0, 0), (AmbientLife.EmberSystems, AmbientLife.ButterflySwarms, AmbientLife.BogSystems));
    }

    private static void Step()
    {
        Game.Step();
        AmbientLife.Follow(default, new(.5f, .5f));
        AmbientLife.CastBirdShadows();
    }

    private void Begin(Shader? additive) =>
        AmbientLife.Init(host.Transform, additive, Shader.Find("Particles/Alpha"), Shader.Find("Particles/Multiply"));

    private Particle[] Read(string name) =>
        live[..host.Transform.Descendant(name)!.Owner.Get<ParticleSystem>()!.Read(live)];
}

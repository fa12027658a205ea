using System.Numerics;
using Engine.Effects;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Tests.Effects;

public sealed class ParticleTests : IDisposable
{
    private readonly ParticleSystem system;
    private readonly Particle[] live = new Particle[500];

    public ParticleTests()
    {
        Clock.FixedFrameSeconds = .02f;
        Clock.Scale = 1;
        system = new SceneObject("effect").Add<ParticleSystem>();
        (system.Capacity, system.Lifetime) = (200, 10);
    }

    public void Dispose() => system.Owner.DestroyNow();

    [Fact]
    public void A_thrown_particle_slows_down_falls_and_is_gone_after_its_life()
    {
        (system.Drag, system.Gravity) = (2, 0);
        system.Emit(new Particle { Velocity = new(5, 0, 0), Lifetime = 1.01f });
        Step(1);
        Assert.Equal(default, Only().Position);
        Step(50);
        // With drag, a particle gets v / drag × (1 - e^-drag) far in a second.
        Assert.Equal(5 / 2f * (1 - MathF.Exp(-2)), Only().Position.X, .05f);
        Assert.Equal(5 * MathF.Exp(-2), Only().Velocity.X, .01f);
        Step(1);
        Assert.Equal(0, system.Count);
        (system.Drag, system.Gravity) = (0, 1.6f);
        system.Emit(new Particle { Lifetime = 5 });
        Step(26);
        Assert.Equal(-9.81f * 1.6f / 2 * .25f, Only().Position.Y, .1f);
    }

    [Fact]
    public void A_particle_comes_back_from_the_floor_with_its_bounce_and_loses_its_grip_share()
    {
        var floor = new SceneObject("floor", system.Transform).Transform;
        floor.Position = new(0, .1f, 0);
        (system.Floor, system.Bounce, system.Grip) = (floor, .35f, .45f);
        system.Emit(new Particle { Position = new(0, 1, 0), Velocity = new(2, -4, 0), Lifetime = 9 });
        Step(16);
        Assert.Equal(2 * .55f, Only().Velocity.X, 1e-3f);
        Assert.Equal(4 * .35f, Only().Velocity.Y, 1e-3f);
        Assert.InRange(Only().Position.Y, .1f, .3f);
    }

    [Fact]
    public void A_full_system_keeps_the_old_ones_and_drops_the_new()
    {
        for (var i = 0; i < 300; i++) system.Emit(new Particle { Size = new(i), Lifetime = i % 2 == 0 ? .05f : 9 });
        Assert.Equal(200, system.Count);
        Step(5);
        // The remaining particles keep their order.
        var sizes = live[..system.Read(live)].Select(static one => one.Size.X);
        Assert.Equal(Enumerable.Range(0, 100).Select(static i => i * 2 + 1f), sizes);
    }

    [Fact]
    public void A_particle_system_emits_by_time_and_distance_prewarms_and_ends_when_stopped()
    {
        (system.Rate, system.Lifetime, system.Prewarms) = (20, 2, true);
        system.Play();
        Assert.InRange(system.Count, 36, 42);
        Step(100);
        Assert.InRange(system.Count, 36, 42);
        system.Stop();
        Assert.True(system.IsAlive && !system.IsEmitting);
        Step(102);
        Assert.False(system.IsAlive);
        (system.Rate, system.RatePerMetre, system.Prewarms) = (0, 10, false);
        system.Play();
        for (var i = 0; i < 10; i++)
        {
            system.Transform.Position += new Vector3(.5f, 0, 0);
            Step(1);
        }
        Assert.InRange(system.Count, 49, 50);
        var places = live[..system.Read(live)].Select(static one => MathF.Floor(one.Position.X * 10));
        Assert.InRange(places.Distinct().Count(), 35, 50);
        system.Owner.SetActive(false);
        Assert.False(system.IsAlive);
    }

    [Theory]
    [InlineData(0, 0, 1)]
    [InlineData(90, 1, 0)]
    public void A_card_turns_clockwise_and_no_card_fills_the_view(float angle, float x, float y)
    {
        var camera = new SceneObject("camera", system.Transform).Add<Camera>();
        camera.Transform.Position = new(0, 0, -10);
        system.Emit(new Particle { Size = new(.2f, .6f, 1), Rotation = new(0, 0, angle) });
        BatchBuffer corners = new();
        system.Fill(camera, corners);
        var top = (corners.Vertices[1].Position + corners.Vertices[2].Position) / 2;
        Assert.True(Vector3.Distance(new(x * .3f, y * .3f, 0), top) < 1e-3f, $"{top}");
        system.MaxViewShare = .01f;
        corners.Clear();
        system.Fill(camera, corners);
        top = (corners.Vertices[1].Position + corners.Vertices[2].Position) / 2;
        Assert.Equal(.01f * 10 * MathF.Tan(27.5f * Angles.ToRadians), top.Length(), 1e-4f);
    }

    [Fact]
    public void A_particle_grows_and_fades_in_the_course_of_its_life()
    {
        var camera = new SceneObject("camera", system.Transform).Add<Camera>();
        camera.Transform.Position = new(0, 0, -10);
        (system.SizeOverLife, system.ColourOverLife) = (Curve.Line(1, 3), Gradient.Line(Colour.White, Colour.Clear));
        system.Emit(new Particle { Size = Vector3.One, Colour = Colour.White, Lifetime = 2 });
        BatchBuffer corners = new();
        foreach (var (size, alpha) in (ReadOnlySpan<(float, float)>)[(1.5f, .75f), (2, .5f), (2.5f, .25f)])
        {
            Step(25);
            corners.Clear();
            system.Fill(camera, corners);
            Assert.Equal(size, Vector3.Distance(corners.Vertices[0].Position, corners.Vertices[1].Position), .1f);
            Assert.Equal(alpha, corners.Vertices[0].Colour.W, .05f);
        }
    }

    [Fact]
    public void A_leaf_rocks_in_the_air_and_comes_to_lie_flat_and_still_in_moving_air()
    {
        var camera = new SceneObject("camera", system.Transform).Add<Camera>();
        camera.Transform.Position = new(0, 1, -10);
        (system.Look, system.Floor, system.Gravity, system.Grip, system.EddySpeed) =
            (ParticleLook.Rocking, new SceneObject("floor", system.Transform).Transform, .1f, .6f, .6f);
        system.Emit(new Particle { Position = new(0, 2, 0), Rotation = new(0, 0, 30), Spin = new(0, 0, 100), Lifetime = 99 });
        Assert.True(Rise() > .2f);
        Step(500);
        var landed = Only();
        Assert.Equal(0, Rise(), 1e-2f);
        Step(50);
        Assert.True(Vector3.Distance(landed.Position, Only().Position) < .02f);
        Assert.Equal(landed.Rotation.Z, Only().Rotation.Z, 1f);

        float Rise()
        {
            BatchBuffer corners = new();
            system.Fill(camera, corners);
            return MathF.Abs(corners.Vertices[1].Position.Y - corners.Vertices[0].Position.Y);
        }
    }

    [Fact]
    public void A_tethered_swarm_stays_about_its_place_and_stays_a_swarm()
    {
        (system.Rate, system.Lifetime, system.EddySpeed, system.EddiesPerMetre, system.ReturnRate) = (20, 8, .7f, 2, .8f);
        system.Play();
        Step(1000);
        var places = live[..system.Read(live)].Select(static one => one.Position).ToArray();
        Assert.All(places, static place => Assert.True(place.Length() < 2, $"{place}"));
        // The swarm is wide along every axis: neither a thread nor a clump.
        foreach (var axis in (Vector3[])[Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ])
            Assert.True(places.Max(place => Vector3.Dot(place, axis)) - places.Min(place => Vector3.Dot(place, axis)) > .3f);
    }

    [Fact]
    public void Two_thousand_in_the_air_leave_nothing_on_the_heap()
    {
        (system.Capacity, system.Rate, system.Lifetime, system.EddySpeed, system.Prewarms) = (2000, 1000, 2, 1, true);
        system.ColourOverLife = Gradient.Line(Colour.White, Colour.Clear);
        system.Play();
        Step(5);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Step(50);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.InRange(system.Count, 1900, 2000);
    }

    private static void Step(int frames)
    {
        for (var i = 0; i < frames; i++) Game.Step();
    }

    private Particle Only()
    {
        Assert.Equal(1, system.Read(live));
        return live[0];
    }
}

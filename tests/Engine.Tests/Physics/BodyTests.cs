using System.Numerics;
using System.Runtime.CompilerServices;
using Engine.Numerics;
using Engine.Physics;

namespace Engine.Tests.Physics;

public sealed class BodyTests : IDisposable
{
    private readonly Stage stage = new();

    public BodyTests() => stage.Box(new(0, -1, 0), new(100, 2, 100));

    public void Dispose() => stage.Dispose();

    [Fact]
    public void A_walker_slides_along_a_wall_and_neither_enters_it_nor_sinks()
    {
        var wall = stage.Box(new(0, 2, 3), new(40, 4, 1), Rotations.Euler(0, 10, 0));
        var walker = stage.Walker(default);
        Walk(walker, new(3, 0, 3), 120);
        var place = walker.Transform.Position;
        Assert.InRange(place.X, 4, 8);
        Assert.Equal(0, place.Y, .015f);
        Assert.True(walker.IsGrounded);
        Assert.Equal(.4f, Vector3.Distance(place, wall.Closest(place)), .01f);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(240)]
    public void Overlapping_walkers_separate_equally_fast_at_every_frame_rate(int framesPerSecond)
    {
        var (one, other) = (stage.Walker(default), stage.Walker(new(0, 0, .1f)));
        Clock.FixedFrameSeconds = 1f / framesPerSecond;
        for (var frame = 0; frame < framesPerSecond / 10; frame++)
        {
            Game.Step();
            one.Move(default);
        }
        Clock.FixedFrameSeconds = Clock.FixedDelta;
        Assert.Equal(.58f, Vector3.Distance(one.Transform.Position, other.Transform.Position), .05f);
    }

    /// <summary>Thousands fall in a battle, and their memory must be freed even if no collider is searched for in minutes.</summary>
    [Fact]
    public void A_destroyed_collider_is_freed_without_a_search()
    {
        var gone = Leave();
        Game.Step();
        GC.Collect();
        Assert.False(gone.IsAlive);

        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference Leave()
        {
            var passer = new SceneObject("passer").Add<SphereCollider>();
            passer.Owner.DestroyNow();
            return new(passer);
        }
    }

    [Theory]
    [InlineData(.3f, true)]
    [InlineData(.5f, false)]
    public void A_walker_steps_onto_a_low_edge_and_stops_at_a_high_one(float height, bool climbs)
    {
        stage.Box(new(0, height / 2, 4), new(10, height, 4));
        var walker = stage.Walker(default);
        Walk(walker, new(0, 0, 3), 60);
        Assert.Equal(climbs ? height : 0, walker.Transform.Position.Y, .015f);
        Assert.Equal(climbs, walker.Transform.Position.Z > 2);
        Assert.True(walker.IsGrounded);
    }

    [Theory]
    [InlineData(35, true)]
    [InlineData(65, false)]
    public void A_walker_climbs_gentle_slopes_only_and_keeps_the_ground_downhill(float slope, bool carries)
    {
        stage.Box(new(0, -.6f, 6), new(10, 4, 4), Rotations.Euler(-slope, 0, 0));
        var walker = stage.Walker(default);
        var highest = 0f;
        for (var i = 0; i < 80; i++)
        {
            Walk(walker, new(0, 0, 4), 1);
            highest = MathF.Max(highest, walker.Transform.Position.Y);
        }
        Assert.Equal(carries, highest > 1);
        if (!carries) return;
        for (var i = 0; i < 20; i++)
        {
            Walk(walker, new(0, 0, -4), 1);
            Assert.True(walker.IsGrounded);
        }
    }

    [Fact]
    public void Bodies_stop_each_other_but_never_push()
    {
        CharacterBody hero = stage.Walker(default), foe = stage.Walker(new(0, 0, 3));
        Walk(hero, new(0, 0, 5), 60);
        Assert.Equal(2.2f, hero.Transform.Position.Z, .02f);
        Assert.Equal(new(0, 0, 3), foe.Transform.Position);
        hero.Ignore(foe);
        Assert.True(foe.Ignores(hero));
        Walk(hero, new(0, 0, 5), 30);
        Assert.True(hero.Transform.Position.Z > 4);
    }

    [Fact]
    public void A_thrown_stone_passes_its_target_exactly_on_time_and_tells_what_it_struck()
    {
        var thrower = stage.Walker(default);
        var stone = stage.Ball(new(0, 1.5f, 0), .4f);
        var log = stone.Add<Log>();
        var body = stone.Add<RigidBody>();
        Vector3 target = new(3, 1, 10);
        body.Velocity = RigidBody.Throw(stone.Transform.Position, target, 1);
        body.Spin = new(30, 0, 0);
        for (var i = 0; i < 50; i++) Game.Step();
        Game.Step();
        // The stone is shown between the last two steps of physics, so it lags one step behind.
        Assert.True(Vector3.Distance(target, stone.Transform.Position) < .02f, $"{stone.Transform.Position}");
        Assert.Equal(20, body.Spin.Length(), 1e-3f);
        Assert.Empty(log.Lines);
        for (var i = 0; i < 20; i++) Game.Step();
        Assert.Equal(["struck"], log.Lines);
        Assert.Equal(.4f, stone.Transform.Position.Y, .02f);
        Assert.Equal(default, thrower.Transform.Position);
    }

    /// <summary>A screen may show three frames for each step of physics.</summary>
    [Fact]
    public void A_stone_flies_and_turns_evenly_between_the_steps()
    {
        var stone = stage.Ball(new(0, 5, 0), .4f);
        var body = stone.Add<RigidBody>();
        (body.HasGravity, body.Velocity, body.Spin) = (false, new(0, 0, 9), new(6, 0, 0));
        Game.Step();
        Clock.FixedFrameSeconds = Clock.FixedDelta / 3;
        Game.Step();
        for (var frame = 0; frame < 12; frame++)
        {
            var (at, turn) = (stone.Transform.Position, stone.Transform.Rotation);
            Game.Step();
            Assert.Equal(.06f, stone.Transform.Position.Z - at.Z, 1e-3f);
            Assert.Equal(.04f * Angles.ToDegrees, Angles.Between(Vector3.Transform(Vector3.UnitY, turn), stone.Transform.Up), .05f);
        }
        Clock.FixedFrameSeconds = Clock.FixedDelta;
    }

    [Fact]
    public void A_stone_hits_a_walker_who_steps_into_its_way_but_no_trigger()
    {
        stage.Ball(new(0, 1, 2), .5f).IsTrigger = true;
        var hero = stage.Walker(new(0, 0, 4));
        var stone = stage.Ball(new(0, 1, 0), .2f);
        var log = hero.Add<Log>();
        var body = stone.Add<RigidBody>();
        (body.HasGravity, body.Velocity) = (false, new(0, 0, 10));
        for (var i = 0; i < 30; i++)
        {
            hero.Move(new(0, 0, -.1f));
            Game.Step();
        }
        Assert.Contains("struck", log.Lines);
        Assert.True(stone.Transform.Position.Z < hero.Transform.Position.Z);
    }

    [Fact]
    public void A_light_stone_hardly_slows_a_heavy_one()
    {
        var (heavy, light) = (Stone(new(0, 5, 0), 6, new(0, 0, 8)), Stone(new(0, 5, 2), 2, default));
        for (var i = 0; i < 20; i++) Game.Step();
        Assert.Equal(6, heavy.Velocity.Z, 1e-3f);
        Assert.Equal(6, light.Velocity.Z, 1e-3f);

        RigidBody Stone(Vector3 place, float mass, Vector3 velocity)
        {
            var body = stage.Ball(place, .3f).Add<RigidBody>();
            (body.Mass, body.HasGravity, body.Velocity) = (mass, false, velocity);
            return body;
        }
    }

    [Fact]
    public void A_trigger_reports_bodies_that_enter_stay_and_leave()
    {
        var trigger = stage.Ball(new(0, 1, 0), 2);
        trigger.IsTrigger = true;
        var log = trigger.Add<Log>();
        var walker = stage.Walker(new(0, 0, 4));
        Game.Step();
        Assert.Empty(log.Lines);
        walker.Transform.Position = new(0, 0, 1);
        for (var i = 0; i < 3; i++) Game.Step();
        walker.Transform.Position = new(0, 0, 5);
        Game.Step();
        Game.Step();
        Assert.Equal(["enter", "stay", "stay", "exit"], log.Lines);
    }

    [Fact]
    public void Walkers_never_enter_solid_things_in_a_crowded_arena()
    {
        Dice dice = new(11);
        var arena = stage.At(new(4000, 0, 0)).Transform;
        List<Collider> solids = [Hills(arena)];
        for (var i = 0; i < 60; i++)
        {
            Vector3 place = arena.Position + new Vector3(dice.Around(10), dice.Between(-.5f, 1), dice.Around(10));
            var turn = Rotations.Euler(dice.Around(30), dice.Around(180), dice.Around(30));
            solids.Add((i % 3) switch
            {
                0 => stage.Box(place, new(dice.Between(.2f, 2), dice.Between(.2f, 2), dice.Between(.2f, 2)), turn),
                1 => stage.Post(place, dice.Between(.2f, .6f), 3, turn),
                _ => stage.Ball(place, dice.Between(.2f, 1)),
            });
        }
        var walkers = Enumerable.Range(0, 30)
            .Select(i => stage.Walker(arena.Position + new Vector3(i % 6 * 2 - 5, 4, i / 6 * 2 - 5))).ToArray();
        for (var turn = 0; turn < 12000; turn++)
        {
            var walker = walkers[turn % 30];
            var home = (arena.Position - walker.Transform.Position).Along(Vector3.UnitY);
            var way = home.Length() > 10
                ? home.Unit()
                : Vector3.Transform(Vector3.UnitZ, Rotations.Euler(0, Noise.Hash(turn % 30, turn / 1800) * 360, 0));
            walker.Move((way * 6 - Vector3.UnitY * (walker.IsGrounded ? 1 : 6)) / 60);
            Assert.True(walker.Transform.Position.Y > -.01f);
            var probe = walker.AsProbe();
            foreach (var solid in solids)
                if (solid.Touches(probe, out var gap) && gap.Distance < probe.Radius - .011f)
                    Assert.Fail($"{solid.GetType().Name} holds a body at {probe.Centre} by {probe.Radius - gap.Distance} m.");
        }
    }

    [Fact]
    public void A_crowd_that_walks_and_looks_around_leaves_nothing_on_the_heap()
    {
        var walkers = Enumerable.Range(0, 30).Select(i => stage.Walker(new(i % 6, 0, i / 6))).ToArray();
        var found = new Collider[16];
        long before = 0;
        for (var frame = 0; frame < 40; frame++)
        {
            if (frame == 20) before = GC.GetAllocatedBytesForCurrentThread();
            foreach (var walker in walkers)
            {
                walker.Move(-walker.Transform.Position * .05f - new Vector3(0, .02f, 0));
                Cast.Sphere(walker.Transform.Position + Vector3.UnitY, .5f, Vector3.UnitX, 5, out _);
                Overlap.Sphere(walker.Transform.Position, 2, found);
            }
            Game.Step();
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    private MeshCollider Hills(Transform arena)
    {
        var points = new Vector3[31 * 31];
        List<int> triangles = [];
        for (var i = 0; i < points.Length; i++)
        {
            int x = i % 31, z = i / 31;
            points[i] = new(x - 15, Noise.Soft(x * .3f, z * .3f) * 1.5f, z - 15);
            if (x < 30 && z < 30) triangles.AddRange([i, i + 31, i + 32, i, i + 32, i + 1]);
        }
        return stage.Net(arena.Position, points, [.. triangles]);
    }

    private static void Walk(CharacterBody walker, Vector3 speed, int frames)
    {
        for (var i = 0; i < frames; i++) walker.Move((speed - Vector3.UnitY) / 60);
    }

    private sealed class Log : Component
    {
        public List<string> Lines { get; } = [];

        protected override void OnTriggerEnter(Collider other) => Lines.Add("enter");

        protected override void OnTriggerStay(Collider other) => Lines.Add("stay");

        protected override void OnTriggerExit(Collider other) => Lines.Add("exit");

        protected override void OnContact(Collider other) => Lines.Add("struck");
    }
}

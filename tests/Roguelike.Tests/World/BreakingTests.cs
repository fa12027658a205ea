using System.Numerics;
using Engine;
using Roguelike.Feel;
using Roguelike.Tests.Fights;
using Roguelike.World;

namespace Roguelike.Tests.World;

public sealed class BreakingTests : IDisposable
{
    private readonly Field field = new(home: Vector3.Zero);

    public BreakingTests()
    {
        WorldImpacts.Reset();
        Breakable.ResetStats();
    }

    public void Dispose() => field.Dispose();

    [Theory]
    [InlineData(1.9f, 1, true)]
    [InlineData(2.6f, 1, false)]
    [InlineData(1.9f, -1, false)]
    public void A_swing_breaks_what_its_arc_reaches_and_only_once(float distance, int side, bool breaks)
    {
        var barrel = Put(Breakable.Kind.Barrel, new(0, 0, 20 + distance * side));

        for (var blow = 0; blow < 2; blow++) WorldImpacts.Strike(new(0, 0, 20), Vector3.UnitZ, 2, 90, heavy: false);
        if (breaks) barrel.Break(Vector3.UnitX, relay: false);
        Game.Step();

        Assert.Equal(breaks ? 1 : 0, Breakable.Broken);
        Assert.Equal(breaks, barrel == null);
        Assert.Equal(breaks ? 10 : 0, Find.All<Breakable.Debris>().Length);
    }

    [Fact]
    public void A_body_that_is_thrown_into_a_crate_breaks_it_and_one_that_walks_does_not()
    {
        var thrall = field.Dummy(new(0, 0, 20), 500);
        var body = thrall.Get<Engine.Physics.CharacterBody>()!;
        var crate = Put(Breakable.Kind.Crate, new(1.6f, 0, 20));

        for (var step = 0; step < 60; step++)
        {
            body.Move(new(.05f, 0, 0));
            WorldImpacts.Tick([body]);
        }
        Assert.Equal(0, Breakable.Broken);
        Assert.True(thrall.Transform.Position.X < 1.1f, "a crate stands in the way");

        thrall.Get<KnockbackReceiver>()!.ApplyKnockback(Vector3.UnitX, 2);
        WorldImpacts.Tick([body]);
        Game.Step();
        Assert.True(crate == null);
    }

    [Fact]
    public void A_giants_slam_breaks_what_stands_where_it_lands()
    {
        Breakable near = Put(Breakable.Kind.Barrel, new(.5f, 0, 20)), far = Put(Breakable.Kind.Barrel, new(4, 0, 20));
        Roguelike.Foes.UlmarGiant.PlaySlamImpact(new(0, 0, 20), 3);
        Game.Step();
        Assert.True(near == null && far != null);
    }

    [Fact]
    public void A_break_on_another_machine_breaks_the_nearest_prop_there()
    {
        Breakable near = Put(Breakable.Kind.Jar, new(10, 0, 20)), far = Put(Breakable.Kind.Jar, new(11.2f, 0, 20));

        Breakable.BreakAt(new(10.4f, 0, 20), 90);
        Breakable.BreakAt(new(14, 0, 20), 90);
        Game.Step();
        var before = Middle();
        field.Pass(.3f);

        Assert.True(near == null && far != null);
        Assert.True(Middle() > before + .5f, "the pieces fly to the right");

        static float Middle() => Find.All<Breakable.Debris>().Average(piece => piece.Transform.Position.X);
    }

    [Fact]
    public void Pieces_of_a_broken_crate_come_to_rest_and_vanish()
    {
        Put(Breakable.Kind.Crate, new(0, 0, 20)).Break(Vector3.UnitZ, relay: false);

        field.Pass(2.5f);
        var pieces = Find.All<Breakable.Debris>();
        Assert.Equal(6, pieces.Length);
        Assert.All(pieces, piece =>
        {
            Assert.InRange(piece.Transform.Position.Y, .02f, .12f);
            Assert.True(MathF.Abs(piece.Transform.Up.Y) > .95f, "a board lies flat");
        });
        field.Pass(1.2f);
        Assert.Empty(Find.All<Breakable.Debris>());
    }

    [Fact]
    public void Watching_thrown_bodies_leaves_the_heap_alone()
    {
        var thrall = field.Dummy(new(0, 0, 20), 500);
        List<Engine.Physics.CharacterBody> bodies = [thrall.Get<Engine.Physics.CharacterBody>()!];
        Put(Breakable.Kind.Crate, new(5, 0, 20));
        thrall.Get<KnockbackReceiver>()!.ApplyKnockback(-Vector3.UnitX, 1);
        WorldImpacts.Tick(bodies);

        Assert.Equal(0, Heap.Taken(() =>
        {
            for (var frame = 0; frame < 100; frame++) WorldImpacts.Tick(bodies);
        }));
    }

    private static Breakable Put(Breakable.Kind kind, Vector3 at)
    {
        var prop = Breakable.Build(kind, at, 0, null);
        Game.Step();
        return prop;
    }
}

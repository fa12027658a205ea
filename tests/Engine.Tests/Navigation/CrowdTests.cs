using System.Numerics;
using Engine.Navigation;
using Engine.Numerics;

namespace Engine.Tests.Navigation;

public sealed class CrowdTests
{
    [Fact]
    public void Two_armies_pass_gates_without_touching_walls_and_always_end_alike()
    {
        Assert.Equal(Cross(), Cross());

        static Vector2[] Cross()
        {
            using Hollow hollow = new();
            Dice dice = new(7);
            for (var i = 0; i < 300; i++)
            {
                var (from, to) = i % 3 == 0 ? (Hollow.North, Hollow.South) : (Hollow.South, Hollow.North);
                hollow.Enter(from + new Vector2(dice.Around(25), dice.Around(10)), to).StoppingDistance = 3;
            }
            Assert.True(hollow.Within(120, () =>
            {
                foreach (var walker in hollow.Crowd.Walkers) Assert.True(hollow.Ground.WallDistance(walker.At) > .25f, $"in a wall at {walker.At}");
                return hollow.Crowd.Walkers.All(static walker => walker.HasArrived);
            }));
            return [.. hollow.Crowd.Walkers.Select(static walker => walker.At)];
        }
    }

    [Fact]
    public void People_keep_to_a_road_where_open_land_counts_twice()
    {
        Assert.True(Straying(hardness: 1) > 8);
        Assert.True(Straying(hardness: 2) < 2);

        // The road leads along the edge and through the western gate. The direct way is a quarter shorter.
        static float Straying(float hardness)
        {
            using Hollow hollow = new((x, z) => OffRoad(new(x, z)) < 2 ? 1 : hardness);
            var walker = hollow.Enter(new(30, 5), new(80, 72));
            var farthest = 0f;
            Assert.True(hollow.Within(60, () =>
            {
                if (!walker.HasStraightWay) farthest = MathF.Max(farthest, OffRoad(walker.At));
                return walker.HasArrived;
            }));
            return farthest;
        }

        static float OffRoad(Vector2 at) => MathF.Min(
            MathF.Abs(at.X - 30) + MathF.Max(at.Y - 72, 0), MathF.Abs(at.Y - 72) + MathF.Max(30 - at.X, 0));
    }

    [Fact]
    public void A_walker_who_is_cut_off_waits_and_one_under_a_new_house_steps_out()
    {
        using Hollow hollow = new();
        var walker = hollow.Enter(Hollow.South, Hollow.North);
        foreach (var gate in Hollow.Gates) hollow.Ground.Close(gate, new(8, 2));
        Assert.True(hollow.Within(5, () => walker.IsCutOff));
        Assert.True(walker.HasGoal);
        var house = walker.At;
        hollow.Ground.Close(house, new(12, 12));
        Assert.True(hollow.Within(3, () => hollow.Ground.CanStand(walker.At)));
        hollow.Ground.Open(house, new(12, 12));
        hollow.Ground.Open(Hollow.Gates[1], new(8, 2));
        Assert.True(hollow.Within(30, () => walker.HasArrived));
        Assert.True(Vector2.Distance(Hollow.North, walker.At) < 1);
    }

    /// <summary>A new house changes the ways to all places at once, which takes more than one step to compute.</summary>
    [Fact]
    public void Nobody_halts_on_his_way_while_the_ways_are_found_anew()
    {
        using Hollow hollow = new();
        for (var i = 0; i < 10; i++) hollow.Enter(new(5 + 10 * i, 5), new(115 - 10 * i, 75));
        Assert.True(hollow.Within(3, () => hollow.Crowd.Walkers.All(static walker => walker.Velocity.Length() > 4)));
        hollow.Ground.Close(new Vector2(60, 60), new(4, 4));
        Assert.False(hollow.Within(5, () => hollow.Crowd.Walkers.Any(static walker => walker.IsPending)));
    }

    [Fact]
    public void A_new_walker_is_placed_before_his_first_step()
    {
        using Hollow hollow = new();
        Assert.Equal(hollow.Crowd.Place(Hollow.South), hollow.Enter(Hollow.South).Transform.Position);
    }

    /// <summary>Otherwise those who come out of a gate run their first metre backwards, or aside where they push each other.</summary>
    [Fact]
    public void New_walkers_look_where_they_go_from_their_first_step()
    {
        using Hollow hollow = new();
        var goal = Hollow.North - new Vector2(0, 10);
        var walkers = Enumerable.Range(0, 6).Select(i => hollow.Enter(Hollow.North + new Vector2(i % 3, i / 3) * .3f, goal)).ToArray();
        Assert.True(hollow.Within(2, () => walkers[0].GroundVelocity != default));
        Assert.All(walkers, walker => Assert.True(Vector2.Dot(walker.Facing, (goal - walker.At).Unit()) > .95f));
    }

    [Fact]
    public void A_goal_in_a_wall_is_taken_for_its_edge_and_one_out_of_reach_is_refused()
    {
        using Hollow hollow = new();
        var walker = hollow.Enter(Hollow.South);
        Assert.True(walker.SendTo(new(60, 0, 39.5f)));
        Assert.True(hollow.Within(20, () => walker.HasArrived));
        Assert.True(hollow.Ground.CanStand(walker.At) && walker.At.Y is > 37 and < 39);
        hollow.Ground.Close(Footprint.Circle(Hollow.North, 12));
        Assert.False(walker.SendTo(hollow.Crowd.Place(Hollow.North)));
        walker.Push(new(0, 0, 100));
        Assert.True(hollow.Ground.HasWay(walker.At, Hollow.South));
    }

    /// <summary>If this fails, walkers who are sent to a narrow gap between houses stand still for good.</summary>
    [Fact]
    public void A_way_leads_to_each_point_that_is_found_for_a_walker()
    {
        using Hollow hollow = new();
        Dice dice = new(7);
        for (var house = 0; house < 60; house++)
            hollow.Ground.Close(
                new(dice.Between(0, 120), dice.Between(42, 80)), new(dice.Between(1, 6), dice.Between(1, 6)), dice.Between(0, 180));
        for (var x = 0f; x < 120; x += .7f)
            for (var z = 42f; z < 80; z += .7f)
                if (hollow.Ground.TryNearest(new(x, z), 4, out var found, Hollow.South))
                    Assert.True(hollow.Ground.HasWay(Hollow.South, found), $"no way leads to {found}");
    }

    [Fact]
    public void A_search_within_a_circle_finds_exactly_the_walkers_in_it()
    {
        using Hollow hollow = new();
        Dice dice = new(3);
        for (var i = 0; i < 200; i++) hollow.Enter(Hollow.South + new Vector2(dice.Around(40), dice.Around(12)));
        foreach (var one in hollow.Crowd.Walkers)
        {
            List<Walker> found = [];
            hollow.Crowd.Find(one.Position, 6, found);
            Assert.Equal(
                hollow.Crowd.Walkers.Where(other => Vector2.Distance(other.At, one.At) <= 6 + other.Radius).ToHashSet(), [.. found]);
        }
    }

    [Fact]
    public void A_crowd_on_its_way_leaves_nothing_on_the_heap()
    {
        using Hollow hollow = new();
        Dice dice = new(5);
        for (var i = 0; i < 200; i++) hollow.Enter(Hollow.South + new Vector2(dice.Around(25), dice.Around(10)), Hollow.North);
        hollow.Crowd.Advance(200);
        var before = GC.GetAllocatedBytesForCurrentThread();
        hollow.Crowd.Advance(200);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>Thickets that overlap can make a foe slower than the last step of others. If this fails, the whole army stands still.</summary>
    [Fact]
    public void Even_the_slowest_walker_goes_on_and_holds_up_nobody_else()
    {
        using Hollow hollow = new();
        Walker slow = hollow.Enter(new(60, 10), new(60, 12)), other = hollow.Enter(new(50, 10), new(50, 14));
        slow.Speed = .1f;
        Assert.True(hollow.Within(10, () => other.HasArrived));
        Assert.InRange(slow.At.Y, 10.1f, 11.1f);
    }

    /// <summary>Ten metres of the terrace's edge are a ramp.</summary>
    [Fact]
    public void Nobody_walks_up_a_cliff_or_into_nothing()
    {
        WalkGround ground = new(default, new(60, 40), static (x, z) =>
            x > 50 ? float.NaN : x is < 10 ? MathF.Max(z - 20, 0) * .25f : z > 24 ? 4 : 0);
        Assert.False(ground.CanStand(new(30, 24)));
        Assert.False(ground.CanStand(new(55, 10)));
        Assert.False(ground.CanStand(new(30, .2f)));
        Assert.True(ground.CanStand(new(30, 30)) && ground.HasWay(new(30, 10), new(30, 30)));
        var reached = ground.WalkStraight(new(30, 10), new(30, 35));
        Assert.InRange(reached.Y, 22, 24.5f);
        // Without the ramp nothing leads up there.
        ground.Close(new Vector2(5, 30), new(10, 2));
        Assert.False(ground.HasWay(new(30, 10), new(30, 35)));
    }

    /// <summary>Only the first can reach the place itself. The others must be content with a place beside it, and not push for ever.</summary>
    [Fact]
    public void Walkers_who_are_all_sent_to_one_point_come_to_rest_around_it()
    {
        using Hollow hollow = new();
        Dice dice = new(9);
        for (var i = 0; i < 40; i++) hollow.Enter(Hollow.South + new Vector2(dice.Around(30), dice.Around(8)), Hollow.South);
        Assert.True(hollow.Within(40, () => hollow.Crowd.Walkers.All(static walker => walker.HasArrived)));
        hollow.Within(3, static () => false);
        var places = hollow.Crowd.Walkers.Select(static walker => walker.At).ToArray();
        hollow.Within(5, static () => false);
        foreach (var (walker, place) in hollow.Crowd.Walkers.Zip(places))
        {
            Assert.True(Vector2.Distance(place, walker.At) < .3f, $"one still walks, from {place} to {walker.At}");
            Assert.True(Vector2.Distance(Hollow.South, walker.At) < 6);
        }
    }
}

using System.Numerics;
using Engine;
using Engine.Numerics;
using Engine.Physics;
using Roguelike.Maps;
using Roguelike.Tests.Fights;

namespace Roguelike.Tests.Maps;

public sealed class SteerAssistTests : IDisposable
{
    private readonly Field field = new();

    public void Dispose() => field.Dispose();

    /// <summary>Ahead is where the test wants to go; left and right are 35° beside it.</summary>
    [Theory]
    [InlineData("", "", "", 0)]
    [InlineData("friend", "", "", 0)]
    [InlineData("rock", "", "", 35)]
    [InlineData("fire", "", "", 35)]
    [InlineData("rock", "", "rock", -35)]
    [InlineData("fire", "", "fire", -35)]
    [InlineData("rock", "rock", "fire", 70)]
    public void A_walker_goes_round_rocks_and_fires_by_the_nearest_way(string ahead, string left, string right, float degrees)
    {
        foreach (var (thing, angle) in new[] { (ahead, 0f), (left, -35), (right, 35) })
        {
            var at = Way(angle) * 2.2f;
            if (thing == "friend") field.Dummy(at, 100);
            if (thing == "fire") HazardPatch.Spawn(field.Home + at, radius: .4f, damagePerTick: 1, lifetime: 0);
            if (thing != "rock") continue;
            SceneObject rock = new("Rock") { Transform = { Position = field.Home + at + Vector3.UnitY } };
            rock.Add<CapsuleCollider>().Radius = .3f;
        }
        ArenaMapDirector.MoveBody(field.Hero, field.Home + new Vector3(0, 0, -9), Quaternion.Identity);
        Game.Step();
        Assert.Equal(degrees, Angles.Signed(Way(0), SteerAssist.Around(field.Home, Way(0), 2.5f), Vector3.UnitY), .1f);

        static Vector3 Way(float angle) => Vector3.Transform(Vector3.UnitX, Rotations.About(Vector3.UnitY, angle));
    }

    /// <summary>Foes whom a crowd had held up turned their backs on the hero as soon as he went behind a rock.</summary>
    [Fact]
    public void A_walker_doesnt_return_to_where_he_was_held_up()
    {
        var body = field.Hero.Get<CharacterBody>()!;
        Detour detour = new();
        Vector3 goal = new(0, 0, 20);
        for (var frame = 0; frame < 100; frame++)
        {
            detour.Lead(body, goal, reach: 0, speed: 3);
            Game.Step();
        }
        ArenaMapDirector.MoveBody(body, field.Home + new Vector3(0, 0, 3), Quaternion.Identity);
        Assert.Equal(goal, detour.Lead(body, goal, reach: 0, speed: 3));
        new SceneObject("Rock") { Transform = { Position = field.Home + new Vector3(0, 1, 9) } }.Add<BoxCollider>().Size = new(4);
        Game.Step();
        Assert.False(detour.Lead(body, goal, reach: 0, speed: 3) is { Z: < 0 });
    }

    /// <summary>A thrall who paces in front of a rock never touches it. One once held a wave open for ever.</summary>
    [Theory]
    [InlineData(.7f, true)]
    [InlineData(1.6f, true)]
    [InlineData(6, false)]
    public void A_body_stuck_in_front_of_a_rock_is_moved(float distance, bool lifted)
    {
        SceneObject rock = new("Rock");
        var stone = rock.Add<CapsuleCollider>();
        (stone.Radius, stone.Height) = (1, 4);
        rock.Transform.Position = new(0, 1, 1 + distance);
        var body = new SceneObject("Thrall").Add<CharacterBody>();
        Game.Step();
        Assert.Equal(lifted, SteerAssist.Unwedge(body, Vector3.UnitZ));
        Assert.Equal(lifted, body.Transform.Position.Length() > 1);
    }

    [Fact]
    public void Only_a_body_that_has_wanted_to_get_on_for_six_seconds_counts_as_stuck()
    {
        field.Pass(10);
        WedgeWatch watch = new();
        var at = field.Home;
        Assert.Equal(6, Stuck(), .1f);
        field.Pass(4);
        Assert.Equal(6, Stuck(), .1f);
        field.Until(() => watch.Tick(at), 4);
        at += new Vector3(.6f, 0, 0);
        Assert.Equal(6, Stuck(), .1f);

        float Stuck() => field.Until(() => watch.Tick(at));
    }

    /// <summary>A giant was once set down on top of the rock that had stopped him, 2.9 m above the ground.</summary>
    [Fact]
    public void A_stuck_body_is_never_moved_onto_a_rock()
    {
        SceneObject rock = new("Rock") { Transform = { Position = new(0, 1.2f, 3.2f) } };
        rock.Add<BoxCollider>().Size = new(8, 2.4f, 5);
        var body = new SceneObject("Giant").Add<CharacterBody>();
        Game.Step();
        Assert.True(SteerAssist.Unwedge(body, Vector3.UnitZ));
        Assert.InRange(body.Transform.Position.Y, -.1f, .3f);
    }
}

using System.Numerics;
using Engine.Numerics;

namespace Engine.Tests.Numerics;

public sealed class TurnTests
{
    [Fact]
    public void Yaw_leads_from_forward_to_the_right_and_pitch_tips_forward_down()
    {
        AssertNear(Vector3.UnitX, Vector3.Transform(Vector3.UnitZ, Rotations.Euler(0, 90, 0)));
        AssertNear(-Vector3.UnitY, Vector3.Transform(Vector3.UnitZ, Rotations.Euler(90, 0, 0)));
        AssertNear(new(0, 0, -1), Vector3.Transform(Vector3.UnitX, Rotations.Look(Vector3.UnitX)));
        // The roll comes first and the yaw last, so a body rolled by 90° has its right side up at any yaw.
        AssertNear(Vector3.UnitY, Vector3.Transform(Vector3.UnitX, Rotations.Euler(0, 37, 90)));
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(20, 115, 0)]
    [InlineData(58, 240, 0)]
    [InlineData(350, 10, 200)]
    [InlineData(-30, -40, -50)]
    [InlineData(90, 70, 0)]
    [InlineData(-90, 70, 20)]
    public void Angles_read_back_make_the_same_turn(float pitch, float yaw, float roll)
    {
        var turn = Rotations.Euler(pitch, yaw, roll);
        var angles = turn.Euler();
        Assert.True(Rotations.Between(turn, Rotations.Euler(angles)) < .2f, $"{angles}");
        Assert.True(Vector3.Clamp(angles, Vector3.Zero, new(360)) == angles, $"{angles}");
    }

    [Fact]
    public void Looking_and_turning_from_one_direction_to_another_work_for_every_pair()
    {
        Vector3[] ways =
            [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitY, -Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitZ, new(1, 2, -3)];
        foreach (var from in ways)
            foreach (var to in ways)
            {
                AssertNear(to.Unit(), Vector3.Transform(from.Unit(), Rotations.FromTo(from, to)));
                AssertNear(to.Unit(), Vector3.Transform(Vector3.UnitZ, Rotations.Look(to, from)));
            }
    }

    [Fact]
    public void A_turn_toward_a_goal_keeps_its_pace_and_lands_exactly()
    {
        Quaternion turn = Quaternion.Identity, goal = Rotations.Euler(10, 100, 0);
        var whole = Rotations.Between(turn, goal);
        turn = Rotations.Toward(turn, goal, 30);
        Assert.Equal(whole - 30, Rotations.Between(turn, goal), .05f);
        for (var i = 0; i < 3; i++) turn = Rotations.Toward(turn, goal, 30);
        Assert.Equal(goal, turn);
        Assert.Equal(10, Angles.Toward(350, 10, 25));
        Assert.Equal(355, Angles.Toward(350, 10, 5));
        Assert.Equal(-20, Angles.Shortest(10, 350), 1e-3f);
        Assert.Equal(90, Angles.Signed(Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY), 1e-3f);
        Assert.Equal(-90, Angles.Signed(Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY), 1e-3f);
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-4f, $"expected {expected}, got {actual}");
}

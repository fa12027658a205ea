using System.Numerics;
using Roguelike.Run;

namespace Roguelike.Tests.Run;

public sealed class BearingTests
{
    [Theory]
    [InlineData(0, 1, null)]
    [InlineData(.5f, 1, null)]
    [InlineData(0, -1, "behind you")]
    [InlineData(1, 0, "on your right")]
    [InlineData(-1, 0, "on your left")]
    [InlineData(-1, .5f, null, 7)]
    public void Directions_to_things_out_of_sight_name_the_right_side(float x, float z, string? side, float metresBehind = 0) =>
        Assert.Equal(side, DirectionHint.Of(new(0, 3, -metresBehind), new(0, -.4f, 1), new Vector3(x, 0, z) * 7));
}

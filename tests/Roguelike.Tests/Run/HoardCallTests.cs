using System.Numerics;
using Roguelike.Run;

namespace Roguelike.Tests.Run;

public sealed class HoardCallTests
{
    [Theory]
    [InlineData(0, 1, null)]
    [InlineData(.5f, 1, null)]
    [InlineData(0, -1, "The hoard waits behind you")]
    [InlineData(1, 0, "The hoard waits on your right")]
    [InlineData(-1, 0, "The hoard waits on your left")]
    public void A_hoard_out_of_sight_says_where_it_is(float x, float z, string? call) =>
        Assert.Equal(call, RewardChest.Call(new(0, -.4f, 1), new Vector3(x, 0, z) * 9));
}

using Roguelike.Feel;

namespace Roguelike.Tests.Feel;

public sealed class GoreTests
{
    [Fact]
    public void No_more_than_five_limbs_come_off_in_a_second()
    {
        double[] ring = [-10, -10, -10, -10, -10];
        var head = 0;
        for (var i = 0; i < GoreOdds.PerSecond; i++) Assert.True(GoreOdds.TryTake(ring, ref head, .1f * i));
        Assert.False(GoreOdds.TryTake(ring, ref head, .99f));
        Assert.True(GoreOdds.TryTake(ring, ref head, 1));
        Assert.False(GoreOdds.TryTake(ring, ref head, 1.05f));
    }
}

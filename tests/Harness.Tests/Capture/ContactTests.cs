using System.Numerics;
using Harness.Capture;

namespace Harness.Tests.Capture;

public sealed class ContactTests
{
    private static readonly BodyCapsule Body = new(new(0, .5f, 0), new(0, 1.5f, 0), .5f);

    [Theory]
    [InlineData(.5f, 1, 0)]
    [InlineData(0, 1, -.5f)]
    [InlineData(0, 2.2f, .2f)]
    [InlineData(1.5f, 1, 1)]
    public void The_distance_from_a_point_to_a_body_is_correct(float x, float y, float gap) => Assert.Equal(gap, Body.Gap(new(x, y, 0)), 4);

    /// <summary>The ends of the blade are outside the body, but its middle passes through it.</summary>
    [Fact]
    public void A_blade_is_as_near_as_its_nearest_part() => Assert.Equal(-.5f, Body.Gap(new Vector3(-2, 1, 0), new(2, 1, 0)), 4);

    [Fact]
    public void Blade_distances_are_reported_as_median_and_range()
    {
        Assert.Equal("med +1.0 cm (-2.0 .. +3.0)", LandedGaps.Spread([.01f, -.02f, .03f], withRange: true));
        Assert.Equal("-", LandedGaps.Spread([], withRange: true));
    }
}

using System.Numerics;
using Content.Armies;
using Engine.Numerics;

namespace Content.Tests.Armies;

public sealed class BannerTests
{
    /// <summary>Colours nearer to each other than this look the same on small bars.</summary>
    private const float Tellable = .12f;

    /// <summary>One man in a hundred can't see red. If this fails, he can't tell the health bars of some sides apart.</summary>
    [Fact]
    public void Players_who_see_no_red_can_tell_the_health_bars_of_all_sides_apart()
    {
        Banner[] sides = [Banner.First, Banner.Second, Banner.Third, Banner.Fourth];
        for (var one = 0; one < sides.Length; one++)
            for (var other = 0; other < one; other++)
                Assert.True(Vector3.Distance(WithoutRed(sides[one].Bar), WithoutRed(sides[other].Bar)) > Tellable, $"{other + 1} and {one + 1}");
    }

    /// <summary>Returns a colour as people with protanopia see it, as shares of red, green and blue light.</summary>
    private static Vector3 WithoutRed(Colour colour)
    {
        var (red, green, blue) = (MathF.Pow(colour.R, 2.2f), MathF.Pow(colour.G, 2.2f), MathF.Pow(colour.B, 2.2f));
        return new(
            .152f * red + 1.053f * green - .205f * blue, .115f * red + .786f * green + .099f * blue, -.004f * red - .048f * green + 1.052f * blue);
    }
}

using Content.Effects;
using Engine.Graphics;

namespace Content.Tests.Effects;

public sealed class MarkerTests
{
    /// <summary>Some ground is as bright as a mark: snow, or dry grass for players who can't tell red from green.</summary>
    [Fact]
    public void Marks_on_the_ground_have_pale_and_dark_parts()
    {
        foreach (var mark in new[]
            { MarkerTextures.HeroRing, MarkerTextures.WarningRing, MarkerTextures.ThinRing, MarkerTextures.Lane, MarkerTextures.Sector(90) })
        {
            Assert.True(HasPart(mark, static brightness => brightness > 200), $"{mark.Name} has no pale part");
            Assert.True(HasPart(mark, static brightness => brightness < 50), $"{mark.Name} has no dark part");
        }

        static bool HasPart(Texture mark, Predicate<byte> isMeant) =>
            mark.Pixels.Chunk(4).Any(pixel => pixel[3] > 150 && isMeant(pixel[0]));
    }
}

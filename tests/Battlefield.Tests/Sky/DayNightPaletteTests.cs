using Battlefield.Sky;

namespace Battlefield.Tests.Sky;

public sealed class DayNightPaletteTests
{
    [Theory]
    [InlineData(.25f, 0, .9f, 15.7f)]
    [InlineData(183f / 360, .5f, .61f, 0)]
    [InlineData(.9f, 1, .32f, -15.7f)]
    [InlineData(357f / 360, .5f, .61f, 0)]
    [InlineData(1, 0, .9f, 15.7f)]
    public void The_light_depends_on_the_time_of_day(float phase, float night, float intensity, float swing)
    {
        var light = DayNightPalette.Evaluate(phase);
        Assert.Equal(night, light.Night, 3);
        Assert.Equal(intensity, light.Intensity, 3);
        Assert.Equal(swing, light.Swing, 2);
    }

    [Fact]
    public void Dusk_is_red()
    {
        var key = DayNightPalette.Evaluate(183f / 360).Key;
        Assert.Equal(.9335f, key.R, .001f);
        Assert.Equal(.6202f, key.G, .001f);
        Assert.Equal(.4965f, key.B, .001f);
    }
}

using System.Numerics;
using Battlefield.Hud;
using Engine;
using Engine.Canvas;
using Engine.Numerics;
using Varrow.Interface;

namespace Battlefield.Tests.Hud;

public sealed class DangerTextTests
{
    /// <summary>The village's health is needed most while it falls.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(.25f)]
    [InlineData(.5f)]
    [InlineData(.75f)]
    [InlineData(1)]
    public void A_number_in_the_colour_of_danger_can_be_read_on_its_plate(float danger)
    {
        var number = new SceneObject("Number").Add<Label>();
        number.Material = new(shader: null);

        number.CanWarn().Warn(danger);

        var hasRim = number.Material.Float("_Rim") >= 1;
        Assert.InRange(Contrast(number.Colour, hasRim ? Colour.Black : StoneBronzeUiTheme.Limestone * BattleHud.PlateTint), 3, 21);
    }

    private static float Contrast(Colour a, Colour b)
    {
        var (first, second) = (Luminance(a), Luminance(b));
        return (MathF.Max(first, second) + .05f) / (MathF.Min(first, second) + .05f);
    }

    private static float Luminance(Colour colour) =>
        Vector3.Dot(new(.2126f, .7152f, .0722f), new(MathF.Pow(colour.R, 2.2f), MathF.Pow(colour.G, 2.2f), MathF.Pow(colour.B, 2.2f)));
}

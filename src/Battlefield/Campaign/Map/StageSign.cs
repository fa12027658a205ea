using Content.InterfaceArt.Carving;

namespace Battlefield.Campaign;

/// <summary>The villages' numbers in Roman numerals, cut into small round stones. The map and the route show the same ones.</summary>
public static class StageSign
{
    private static readonly Dictionary<int, Sprite> Pictures = [];

    public static Sprite Of(int stage)
    {
        if (!Pictures.TryGetValue(stage, out var sign))
            Pictures[stage] = sign = new(Carve(stage).ToTexture($"Stage {stage}")) { PixelsPerUnit = 2 };
        return sign;
    }

    private static Picture Carve(int stage)
    {
        var strokes = stage switch
        {
            1 => Shapes.Beside([Stem(50)]),
            2 => Shapes.Beside([Stem(41), Stem(59)]),
            3 => Shapes.Beside([Stem(33), Stem(50), Stem(67)]),
            4 => Shapes.Beside([Stem(32), Wedge(60)]),
            _ => Shapes.Beside(
                [Wedge(90 - 8 * stage), .. Enumerable.Range(0, stage - 5).Select(stem => Stem(114 - 8 * stage + 16 * stem))]),
        };
        return new Relief(100, 100, 1.6f)
            .Body(Shapes.Disc(50, 50, 46), new(7, 6, .8f), PieceMaterial.Bronze)
            .Inlay(Shapes.Disc(50, 50, 37), new(3, -2.5f), PieceMaterial.Limestone)
            .Cover(strokes, new(3, -3), PieceMaterial.Ink)
            .Light(.8f);
    }

    /// <summary>Draws an I.</summary>
    private static SkiaSharp.SKPath Stem(float x) => Shapes.Stroke(x, 27, x, 73, 8, 2);

    /// <summary>Draws a V.</summary>
    private static SkiaSharp.SKPath Wedge(float x) => Shapes.Stroke(x - 15, 27, x, 73, 8, 1)
        .With(Shapes.Stroke(x + 15, 27, x, 73, 6, 1));
}

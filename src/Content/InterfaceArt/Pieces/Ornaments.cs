using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>
/// Ornaments taken from felt rugs and towers: diamonds, teeth and ram's horns. All are white, to be tinted where they are used.
/// </summary>
public static class Ornaments
{
    /// <summary>Pixels per unit. Small pieces have four times the detail, so that they stay sharp when stretched a little.</summary>
    private const float Fine = 4;

    /// <summary>One repeat of the edge band. Its parts sit at halves and quarters, since a band may start and end a quarter in.</summary>
    public static Picture Strip() => White(width: 28, height: 11, Shapes.Union(
        Shapes.Box(-1, .4f, 29, 1.7f),
        Shapes.Diamond(14, 6.3f, 10, 7.6f).Without(Shapes.Diamond(14, 6.3f, 4.6f, 3.5f)),
        Shapes.Diamond(0, 6.3f, 4.4f, 3.6f), Shapes.Diamond(28, 6.3f, 4.4f, 3.6f),
        Shapes.Polygon(4.2f, 1.7f, 9.8f, 1.7f, 7, 5), Shapes.Polygon(18.2f, 1.7f, 23.8f, 1.7f, 21, 5)));

    /// <summary>Top left corner between two bands: a pair of horns that grow out of the corner.</summary>
    public static Picture Corner()
    {
        var horn = Shapes.Traced("M 6 6 C 10 10.5 13 11.4 17 10.4 C 21.6 9.2 22.4 4.6 19 4.2 C 16.6 4 15.8 6.8 17.8 7.4")
            .Line(1.7f, SKStrokeCap.Round, SKStrokeJoin.Round);
        return White(26, 26, Shapes.Union(
            Shapes.Box(.4f, .4f, 27, 1.7f), Shapes.Box(.4f, .4f, 1.7f, 27),
            Shapes.Polygon(1.7f, 1.7f, 7.6f, 1.7f, 1.7f, 7.6f), horn, horn.Swapped(), Shapes.Diamond(14.6f, 14.6f, 4.6f, 4.6f)));
    }

    /// <summary>Top left corner that stands alone, without bands to join.</summary>
    public static Picture LightCorner()
    {
        var arm = Shapes.Traced("M 1.1 1.1 L 13.4 1.1 C 16.6 1.1 17.2 5.4 14 5.6 C 12 5.6 11.8 3.4 13.2 3.2")
            .Line(1.4f, SKStrokeCap.Round, SKStrokeJoin.Round);
        return White(18, 18, Shapes.Union(arm, arm.Swapped(), Shapes.Diamond(6.4f, 6.4f, 5, 5)));
    }

    /// <summary>Emblem in the middle of dividing lines: a sun stone between two horns.</summary>
    public static Picture Divider()
    {
        var horn = Shapes.Traced("M 15.5 7 C 12 7 10.5 12.4 5.8 12.2 C 1.2 11.8 0.8 5.6 4.8 5 C 7.8 4.8 8.2 8.8 5.6 9")
            .Line(1.6f, SKStrokeCap.Round, SKStrokeJoin.Round);
        return White(44, 14, Shapes.Union(horn, horn.Mirrored(22),
            Shapes.Diamond(22, 7, 13, 12.4f).Without(Shapes.Diamond(22, 7, 8, 7.6f)), Shapes.Diamond(22, 7, 4.2f, 4)));
    }

    /// <summary>Arrow to the right, which turns the pages of selectors.</summary>
    public static Picture Arrow() => White(21, 28, Shapes.Polygon(.4f, .4f, 20.6f, 14, .4f, 27.6f));

    public static void Fill(SKCanvas canvas, SKPath shape, uint colour = 0xFFFFFFFF)
    {
        using SKPaint paint = new() { Color = colour, IsAntialias = true };
        canvas.DrawPath(shape, paint);
    }

    private static Picture White(float width, float height, SKPath shape) =>
        Picture.Paint(width, height, Fine, canvas => Fill(canvas, shape));
}

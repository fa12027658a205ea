using Content.InterfaceArt.Carving;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>
/// Capitals of the logo, 100 high: broad chisel strokes that open towards their ends, a sun stone in the O, a chevron for the A's bar.
/// </summary>
public static class Letters
{
    /// <summary>Widths of a main and of a fine stroke.</summary>
    private const float Thick = 21, Thin = 14;

    /// <summary>How far each end of a stroke widens to both sides.</summary>
    private const float Flare = 4.5f;

    /// <summary>Returns the space between two letters beyond the usual gap: slanting neighbours move together, upright ones apart.</summary>
    public static float Between(char first, char second) => (first, second) switch
    {
        ('R', 'V') or ('V', 'A') => -13,
        ('A', 'R') => 2,
        ('R', 'R') => -4,
        ('O', 'R') => -1,
        ('O', 'W') => -8,
        ('A', 'N') => 3,
        ('N', 'E') => 7,
        _ => 0,
    };

    /// <summary>Returns a letter's outline and the width it takes.</summary>
    public static (SKPath Shape, float Width) Cut(char letter) => letter switch
    {
        'O' => (Shapes.Traced("M 54 -2 C 84 -2 108 20 108 50 C 108 80 84 102 54 102 C 24 102 0 80 0 50 C 0 20 24 -2 54 -2 Z")
            .Without(Shapes.Traced("M 56 12 C 74 13 86 30 86 51 C 86 72 72 88 52 88 C 34 87 22 70 22 49 C 22 28 36 12 56 12 Z"))
            .With(Shapes.Diamond(54, 50, 17, 25)), 108),
        'R' => (Level(Stem(12), Shapes.Traced(
            "M 12 0 L 46 0 C 74 0 84 13 84 29 C 84 46 72 58 48 59 L 12 59 L 12 46 L 44 46 C 57 46 62 40 62 29.5 C 62 19 57 13 44 13 L 12 13 Z"),
            Shapes.Stroke(34, 46, 92, 106, 17, 0, 24).Within(Shapes.Box(20, 52, 120, 120))), 92),
        'V' => (Level(Shapes.Stroke(10, -6, 53, 106, Thick, Flare), Shapes.Stroke(97, -6, 53, 106, Thin, Flare)), 104),
        'W' => (Level(Shapes.Stroke(9, -6, 42, 106, Thick, Flare), Shapes.Stroke(78, -6, 42, 106, Thin, 0), Shapes.Stroke(72, -6, 106, 106, Thick, 0),
            Shapes.Stroke(142, -6, 106, 106, Thin, Flare)), 150),
        'A' => (Level(Shapes.Stroke(97, 106, 52, -6, Thick, Flare), Shapes.Stroke(8, 106, 52, -6, Thin, Flare),
            Shapes.Polygon(24, 62, 52, 78, 80, 62, 84, 72, 52, 90, 20, 72)), 106),
        'N' => (Level(Shapes.Stroke(11, -6, 11, 106, Thin, Flare), Shapes.Stroke(8, -6, 92, 106, Thick, 2),
            Shapes.Stroke(90, -6, 90, 106, Thin, Flare)), 101),
        'E' => (Level(Stem(12), Shapes.Stroke(10, 7, 74, 7, 13, 0, 15).With(Shapes.Polygon(58, 13, 76, 0, 76, 25)),
            Shapes.Stroke(10, 49, 58, 49, 12, 0).With(Shapes.Diamond(60, 49, 18, 25)),
            Shapes.Stroke(10, 93, 78, 93, 13, 0, 15).With(Shapes.Polygon(60, 87, 80, 100, 80, 74))), 80),
        _ => throw new ArgumentException($"The logo's typeface has no letter {letter}."),
    };

    private static SKPath Stem(float x) => Shapes.Stroke(x, -6, x, 106, Thick, Flare);

    /// <summary>Joins the strokes of a letter and cuts them off level at its top and bottom.</summary>
    private static SKPath Level(params SKPath[] strokes) => Shapes.Union(strokes).Within(Shapes.Box(-20, 0, 170, 100));
}

using System.Numerics;
using System.Runtime.CompilerServices;
using Content.InterfaceArt.Carving;
using Engine.Numerics;
using SkiaSharp;

namespace Content.InterfaceArt.Pieces;

/// <summary>The game's name as a picture: bronze letters let into a lintel that has lain outdoors for centuries.</summary>
public static class Logo
{
    public const float Width = 1040, Height = 260;

    /// <summary>Factor by which letters are enlarged.</summary>
    private const float LetterScale = 1.32f;

    /// <summary>Distance from the upper edge to the letters.</summary>
    private const float Top = 64;

    /// <summary>Usual gap between two letters, before it is enlarged.</summary>
    private const float Gap = 11;

    public static Picture Make(string name, float density)
    {
        var word = Word(name);
        var signs = Sun(68, 130, radius: 29).With(Sun(Width - 68, 130, 29));
        var lines = Shapes.Union(Groove(31), Groove(Height - 31));
        return new Relief(Width, Height, density)
            .Body(Lintel(), new(Width: 13, Rise: 10, Round: .35f), PieceMaterial.Of(0xD9CDB4))
            .Weather(Weathered)
            .Carve(lines, new(1.7f, -2.2f)).Carve(signs, new(2.2f, -2.8f))
            .Cover(word, new(3.4f, -4.5f), grow: 3.4f)
            .Inlay(word, new(16, 15), PieceMaterial.Bronze)
            .Light(wear: .8f, shadow: .6f);
    }

    private static SKPath Word(string name)
    {
        List<SKPath> letters = [];
        float left = 0;
        for (var i = 0; i < name.Length; i++)
        {
            (SKPath shape, float width) = Letters.Cut(name[i]);
            letters.Add(shape.Moved(left, 0));
            left += width + Gap + (i + 1 < name.Length ? Letters.Between(name[i], name[i + 1]) : 0);
        }
        return Shapes.Beside(letters).Moved((Width - (left - Gap) * LetterScale) / 2, Top, LetterScale);
    }

    /// <summary>Returns the outline of a long block whose edges were struck by hand and have lost some corners since.</summary>
    private static SKPath Lintel()
    {
        List<float> points = [];
        for (int x = 30; x <= 1010; x += 28)
            Add(x, 10 + Stray(x, 0));
        Add(1030, 26);
        for (int y = 40; y <= 220; y += 30)
            Add(1031 + Stray(0, y), y);
        Add(1016, 246);
        for (int x = 990; x >= 50; x -= 28)
            Add(x, 250 + Stray(x, 9));
        Add(26, 240);
        for (int y = 214; y >= 40; y -= 29)
            Add(9 + Stray(3, y), y);
        return Shapes.Polygon([.. points]);

        void Add(float x, float y) => points.AddRange([x, y]);
        static float Stray(int x, int y) => Noise.Hash(x, y) * 5 - (Noise.Hash(x + 4, y) > .86f ? -4 : 1);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static (float Height, Vector3 Colour) Weathered(Vector2 at, float height, Vector3 colour)
    {
        float broad = Hills(at.X / 90, at.Y / 90, layers: 4), fine = Hills(at.X / 7 + 70, at.Y / 7, 3);
        float pits = Math.Clamp(Hills((at.X + .6f * at.Y) / 6, (at.Y - .5f * at.X) / 6, 1) * 3 - 2.3f, 0, 1);
        float strokes = Hills(at.X / 6 + at.Y / 10, at.Y / 60, 1) * Math.Clamp(Hills(at.X / 80, at.Y / 80 + 9, 1) * 2, 0, 1);
        // Moss settles where the block holds water: below the rim, and thickest at its ends.
        float ends = Math.Abs(at.X / Width - .5f) * 2, low = at.Y / Height;
        float moss = Math.Clamp((Hills(at.X / 34, at.Y / 34, 4) * 1.5f + MathF.Pow(ends, 4) * .75f + low * low * .6f - 1.05f) * 2.2f, 0, 1);
        Vector3 stone = colour * (1 + .10f * broad + .05f * fine - .12f * pits);
        return (height + 1.1f * broad + .5f * fine - 1.1f * pits + .45f * strokes + moss * (.7f + 1.2f * fine),
            Vector3.Lerp(stone, new Vector3(.36f, .41f, .27f) * (1 + .5f * fine), moss * .75f));
    }

    private static float Hills(float x, float y, int layers) => Noise.Layered(x, y, layers) * 2 - 1;

    /// <summary>Returns a wheel with bent spokes, as old masons cut it beside a door.</summary>
    private static SKPath Sun(float x, float y, float radius)
    {
        var sun = Shapes.Ring(0, 0, radius, radius - 3.6f).With(Shapes.Disc(0, 0, 5));
        for (var i = 0; i < 8; i++)
            sun = sun.With(Shapes.Traced("M 0 -5 C 9 -12 10 -22 2 -31").Line(3.4f).Moved(0, 0, radius / 36, i * 45));
        return sun.Moved(x, y);
    }

    private static SKPath Groove(float y) => Shapes.Box(34, y - 1.7f, Width - 34, y + 1.7f);
}

using System.Numerics;
using Content.InterfaceArt.Carving;
using Engine.Numerics;

namespace Content.InterfaceArt.Pieces;

/// <summary>Round and plain pieces: sockets, rings, discs, gems, bars and glows.</summary>
public static class RoundPieces
{
    /// <summary>Room for the shadow around the frames of the route map's stops. Their size doesn't count it.</summary>
    public const float StopMargin = 6;

    /// <summary>Pale stone bowl in a bronze rim, for an ability. Between the two runs the channel that <see cref="ReadyRing"/> fills.</summary>
    public static Picture Socket() => Bowl(new(width: 104, height: 104, density: 2)).Light(shadow: .5f);

    /// <summary>Icon of the game on the desktop, which looks like the map's button.</summary>
    public static Picture Badge() => Bowl(new(104, 104, 128 / 104f))
        .Inlay(Shapes.Polygon(22, 71, 35, 43, 41, 52, 52, 21, 64, 53, 68, 44, 82, 71), new(Width: 3, Rise: 2.4f), PieceMaterial.Umber)
        .Inlay(Shapes.Polygon(52, 21, 44, 43, 49, 49, 54, 43, 60, 48), new(2, 1.2f), PieceMaterial.Chalk).Light();

    /// <summary>Ring that fills the socket's channel while an ability recharges.</summary>
    public static Picture ReadyRing() => new Relief(104, 104, 2)
        .Body(Shapes.Ring(52, 52, 43.6f, 37.6f), new(3, 2.2f, 1), PieceMaterial.Of(0xEDEAE2)).Light(0);

    /// <summary>Pebble that is flat enough to look like a plain disc under a picture.</summary>
    public static Picture Disc() =>
        new Relief(76, 76, 2).Body(Shapes.Disc(38, 38, 37.5f), new(7, 1.6f, 1), PieceMaterial.Of(0xF2F2F2)).Light(0);

    /// <summary>Bright line with a glow, shown around what is selected. White, to be tinted.</summary>
    public static Picture Halo() => Picture.Paint(width: 120, height: 120, density: 1, canvas =>
    {
        using SkiaSharp.SKPaint light = new()
        {
            Color = 0xB0FFFFFF, IsAntialias = true, Style = SkiaSharp.SKPaintStyle.Stroke, StrokeWidth = 12,
            MaskFilter = SkiaSharp.SKMaskFilter.CreateBlur(SkiaSharp.SKBlurStyle.Normal, 7),
        };
        using var outline = Shapes.Rounded(22, 22, 98, 98, 16);
        canvas.DrawPath(outline, light);
        Ornaments.Fill(canvas, outline.Line(6));
    }) with { Border = 46 };

    /// <summary>Frame of a stop on the route map.</summary>
    public static Picture RouteRing() => new Relief(56, 56, 2, StopMargin)
        .Body(Shapes.Ring(28, 28, 27, 22), new(2.4f, 2, .8f), PieceMaterial.Of(0xC9B48C, .8f)).Light(shadow: .4f);

    /// <summary>Frame of an act's last stop: a ring with four horns.</summary>
    public static Picture BossFrame()
    {
        SkiaSharp.SKPath frame = Shapes.Ring(42, 42, 36, 30);
        for (var i = 0; i < 4; i++)
            frame = frame.With(Shapes.Traced("M -9 -33 L -3.5 -41 L 0 -36.5 L 3.5 -41 L 9 -33 L 0 -31 Z").Moved(42, 42, 1, i * 90));
        return new Relief(84, 84, 2, StopMargin).Body(frame, new(2.8f, 2.6f, .6f), PieceMaterial.Of(0xC9A978, .8f)).Light(shadow: .4f);
    }

    /// <summary>Small cut stone: eight faces around a flat table, each as bright as the lamp would make it.</summary>
    public static Picture Gem() => Picture.Paint(20, 20, 4, canvas =>
    {
        Ornaments.Fill(canvas, Octagon(10), 0xFF8A8782);
        float[] tones = [1, .90f, .76f, .62f, .58f, .70f, .86f, .98f];
        for (var i = 0; i < 8; i++)
        {
            (Vector2 a, Vector2 b) = (Corner(i, 8.9f), Corner(i + 1, 8.9f));
            (Vector2 c, Vector2 d) = (Corner(i + 1, 5), Corner(i, 5));
            uint tone = (uint)(tones[i] * 255);
            Ornaments.Fill(canvas, Shapes.Polygon(a.X, a.Y, b.X, b.Y, c.X, c.Y, d.X, d.Y), 0xFF000000 | tone << 16 | tone << 8 | tone);
        }
        Ornaments.Fill(canvas, Octagon(5.2f), 0xFFEDEAE6);
        Ornaments.Fill(canvas, Shapes.Polygon(6.4f, 8, 9.4f, 5.6f, 11.4f, 5.6f, 6.4f, 10.6f), 0xFFFFFFFF);

        static Vector2 Corner(int i, float radius) =>
            new(10 + radius * MathF.Sin((i - .5f) * MathF.PI / 4), 10 - radius * MathF.Cos((i - .5f) * MathF.PI / 4));
        static SkiaSharp.SKPath Octagon(float radius) =>
            Shapes.Polygon([.. Enumerable.Range(0, 8).SelectMany(i => new[] { Corner(i, radius).X, Corner(i, radius).Y })]);
    });

    /// <summary>Filling of a bar: lit along its top, with a shade below. It may be stretched to any length.</summary>
    public static Picture BarFill() => Toned(width: 8, height: 32, (_, v) =>
    {
        float tone = .90f - .16f * v + .10f * Bump(v, peak: .20f, width: .14f) - .20f * Bump(v, 1, .16f);
        return new Vector4(tone, tone, tone, 1);
    });

    /// <summary>Dark rim for the whole screen, heavier in the corners and at the top.</summary>
    public static Picture Vignette() => Toned(192, 108, (u, v) =>
    {
        float x = 2 * u - 1, y = 2 * v - 1, distance = MathF.Sqrt(x * x * .9f + y * y) - .05f * y;
        return new Vector4(Smooth.Ease((distance - .62f) / .95f));
    });

    /// <summary>Darkens the background of texts in the middle and along the lower edge, and leaves the mountains clear.</summary>
    public static Picture Veil() => Toned(192, 108, (u, v) =>
    {
        float middle = 1 - Smooth.Ease((MathF.Abs(u - .5f) - .2f) / .15f), below = Smooth.Ease((v - .75f) / .25f);
        return new Vector4(.08f + .92f * MathF.Max(middle * (.3f + .7f * Smooth.Ease((v - .1f) / .25f)), .8f * below));
    });

    public static Picture Glow() => Toned(256, 256, (u, v) =>
    {
        float near = Math.Max(0, 1 - 2 * MathF.Sqrt((u - .5f) * (u - .5f) + (v - .5f) * (v - .5f)));
        return new Vector4(1, .95f, .84f, 1) * (near * near * (3 - 2 * near));
    });

    /// <summary>Paints each pixel by its place. A little noise hides the steps that eight bits leave in a long, soft gradient.</summary>
    private static Picture Toned(int width, int height, Func<float, float, Vector4> tone)
    {
        Picture picture = new(width, height);
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                Vector4 colour = Vector4.Clamp(tone((x + .5f) / width, (y + .5f) / height), Vector4.Zero, Vector4.One) * 255;
                float dice = Noise.Hash(x, y);
                for (var i = 0; i < 4; i++)
                    picture.Pixels[(y * width + x) * 4 + i] = (byte)Math.Min(255, colour[i] + dice);
            }
        return picture;
    }

    private static Relief Bowl(Relief bench) => bench
        .Body(Shapes.Disc(52, 52, 49), new(4.5f, 4, .9f), PieceMaterial.Bronze)
        .Inlay(Shapes.Disc(52, 52, 43.5f), new(1.6f, -3), PieceMaterial.Of(0x857861))
        .Inlay(Shapes.Disc(52, 52, 38), new(1.4f, 3.4f), PieceMaterial.PaleStone)
        .Inlay(Shapes.Disc(52, 52, 36), new(34, -9, 1), PieceMaterial.Limestone);

    private static float Bump(float at, float peak, float width) => MathF.Exp(-(at - peak) * (at - peak) / (width * width));
}

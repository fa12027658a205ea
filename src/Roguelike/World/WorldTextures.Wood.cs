using Content.Effects;

namespace Roguelike.World;

// What crates, barrels and jars are made of.
public static partial class WorldTextures
{
    private static readonly Colour Iron = new(.33f, .34f, .36f), Nail = new(.62f, .6f, .55f), Hoop = new(.3f, .3f, .32f);
    private static readonly Colour Gap = new(.15f, .12f, .1f), Board = new(.47f, .4f, .32f);
    private static readonly Colour Seam = new(.14f, .11f, .09f), Stave = new(.45f, .36f, .27f);
    private static readonly Colour Clay = new(.6f, .43f, .34f), Glaze = new(.2f, .27f, .28f), Cream = new(.82f, .78f, .66f);

    private static Texture? crate, barrel, jar;

    /// <summary>Four boards in an iron frame with a nail at each corner.</summary>
    public static Texture Crate() => crate ??= Paint("Crate", 64, 64, static (u, v) =>
    {
        float x = MathF.Min(u, 1 - u), y = MathF.Min(v, 1 - v);
        if (MathF.Min(x, y) < .09f)
            return Length(x - .045f, y - .045f) < .025f ? Nail : Iron * (Hash((int)(u * 64), (int)(v * 64)) * .1f + .9f);
        float place = v * 4, board = MathF.Floor(place);
        if (place - board is < .07f or > .93f) return Gap;
        var grain = MathF.Sin(MathF.Sin(v * 40) * .6f + (u * 9 + board * 1.7f) * MathF.Tau) * .08f + .92f;
        return Board * ((Hash((int)board, 7) * .3f + .85f) * grain);
    });

    /// <summary>Fourteen staves in two hoops.</summary>
    public static Texture Barrel() => barrel ??= Paint("Barrel", 64, 64, static (u, v) =>
    {
        var hoop = MathF.Min(MathF.Abs(v - .2f), MathF.Abs(v - .8f));
        if (hoop < .055f) return Hoop * (hoop < .04f ? 1 : .6f);
        float place = u * 14, stave = MathF.Floor(place);
        if (place - stave < .08f) return Seam;
        return Stave * ((Hash((int)stave, 3) * .3f + .85f) * (MathF.Sin(v * 50 + stave * 2.1f) * .07f + .93f));
    });

    /// <summary>Clay with a painted band.</summary>
    public static Texture Jar() => jar ??= Paint("Jar", 32, 64, static (u, v) =>
    {
        if (v is <= .56f or >= .7f) return Clay * (Hash((int)(u * 32), (int)(v * 64)) * .06f + .94f);
        var isLine = MathF.Abs(v - .585f) < .008f || MathF.Abs(v - .675f) < .008f;
        var isDash = MathF.Abs(v - .63f) < .012f && u * 16 % 1 < .35f;
        return isLine || isDash ? Cream : Glaze;
    });

    /// <summary>The same chance for the same two numbers, from 0 to 1.</summary>
    private static float Hash(int a, int b)
    {
        var wave = MathF.Sin(a * 127.1f + b * 311.7f) * 43758.547f;
        return Share(wave - MathF.Floor(wave));
    }

    private static Texture Paint(string name, int width, int height, Func<float, float, Colour> colour)
    {
        var texture = Painting.Sheet(name, width, height, colour);
        (texture.Repeats, texture.Mipmaps) = (true, true);
        return texture;
    }
}

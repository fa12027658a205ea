using Engine.Graphics;
using Engine.Numerics;

namespace Content.Effects;

/// <summary>Textures that are drawn by a formula.</summary>
public static class TexturePainter
{
    /// <summary>Draws a square texture by calling the formula for each pixel, from (0, 0) in the lower left corner to (1, 1).</summary>
    public static Texture Square(string name, int size, Func<float, float, Colour> colour) => Sheet(name, size, size, colour);

    public static Texture Sheet(string name, int width, int height, Func<float, float, Colour> colour)
    {
        var pixels = new byte[width * height * 4];
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
                BitConverter.TryWriteBytes(
                    pixels.AsSpan((y * width + x) * 4), colour((x + .5f) / width, (y + .5f) / height).Packed());
        return new(width, height, pixels, name: name) { Repeats = false, Mipmaps = false };
    }

    /// <summary>Draws a white texture whose opacity comes from the formula.</summary>
    public static Texture Mask(string name, int size, Func<float, float, float> alpha, bool mipmaps = false)
    {
        var mask = Square(name, size, (u, v) => Colour.White with { A = Math.Clamp(alpha(u, v), 0, 1) });
        mask.Mipmaps = mipmaps;
        return mask;
    }

    /// <summary>Returns the distance of a place from the middle; 1 is the nearest edge.</summary>
    internal static float FromMiddle(float u, float v) => 2 * MathF.Sqrt((u - .5f) * (u - .5f) + (v - .5f) * (v - .5f));
}

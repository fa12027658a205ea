using Engine;
using Engine.Graphics;
using Engine.Numerics;
using static System.MathF;

namespace Content.Land;

/// <summary>
/// A small texture that repeats over all ground. Red: blades of grass from above. Green: grit. Blue: clouds. Alpha: fallen leaves, each
/// in a shade of its own.
/// </summary>
public static class ArenaGroundTexture
{
    /// <summary>Pixels along each side, a power of two.</summary>
    public const int Size = 512;

    public static Texture Paint()
    {
        float[] blades = [], grit = [], clouds = [], leaves = [];
        AllCores.Invoke(() => blades = Blades(), () => grit = Grit(), () => clouds = Clouds(), () => leaves = Leaves());
        var pixels = new byte[Size * Size * 4];
        for (var i = 0; i < blades.Length; i++)
            (pixels[4 * i], pixels[4 * i + 1], pixels[4 * i + 2], pixels[4 * i + 3]) = (
                ToByte(blades[i]), ToByte(grit[i]), ToByte(clouds[i]), ToByte(leaves[i]));
        return new(Size, Size, pixels, name: "Grain");
    }

    private static byte ToByte(float value) => (byte)(Math.Clamp(value, 0, 1) * 255);

    /// <summary>Returns the index of a pixel. What crosses an edge goes on at the opposite one, since the texture repeats.</summary>
    private static int PixelAt(int x, int y) => (y & Size - 1) * Size + (x & Size - 1);

    private static float[] Blades()
    {
        float[] tile = new float[Size * Size];
        Array.Fill(tile, .25f);
        Dice dice = new(5);
        for (int blade = 0; blade < 9000; blade++)
        {
            float x = dice.Next() * Size, y = dice.Next() * Size, angle = dice.Around(1.1f) + .6f, length = dice.Between(10, 30);
            float light = dice.Between(.3f, .75f);
            for (float along = 0; along < length; along++)
            {
                float bend = angle + along * .02f;
                x += Cos(bend);
                y += Sin(bend);
                tile[PixelAt((int)x, (int)y)] = light * (.7f + .3f * along / length);
            }
        }
        return tile;
    }

    private static float[] Grit()
    {
        float[] tile = new float[Size * Size];
        for (int y = 0; y < Size; y++)
            for (int x = 0; x < Size; x++)
                tile[y * Size + x] = .5f + .3f * (TiledNoise(x, y, cells: 32, octaves: 4) - .5f);
        Dice dice = new(6);
        for (int stone = 0; stone < 700; stone++)
        {
            float radius = dice.Between(1.5f, 2.5f + 4 * dice.Next() * dice.Next()), light = dice.Between(.45f, .8f);
            int cx = dice.Below(Size), cy = dice.Below(Size);
            for (int y = -(int)radius - 1; y <= radius + 1; y++)
                for (int x = -(int)radius - 1; x <= radius + 1; x++)
                {
                    float distance = Sqrt(x * x + y * y * 1.6f) / radius;
                    if (distance < 1.25f)
                        tile[PixelAt(cx + x, cy + y)] = distance < 1 ? light * (1 - .25f * (x + y) / radius)
                            : .28f;
                }
        }
        return tile;
    }

    private static float[] Leaves()
    {
        var tile = new float[Size * Size];
        Dice dice = new(7);
        for (var leaf = 0; leaf < 330; leaf++)
        {
            var (sin, cos) = SinCos(dice.Next() * Tau);
            float radius = dice.Between(3.2f, 6), shade = dice.Between(.3f, 1);
            int cx = dice.Below(Size), cy = dice.Below(Size);
            for (var y = -8; y <= 8; y++)
                for (var x = -8; x <= 8; x++)
                {
                    float along = (x * cos + y * sin) / radius, across = (y * cos - x * sin) / radius;
                    // Leaves are pointed at both ends.
                    if (Abs(across) < .62f * (1 - along * along)) tile[PixelAt(cx + x, cy + y)] = shade;
                }
        }
        return tile;
    }

    private static float[] Clouds()
    {
        float[] tile = new float[Size * Size];
        for (int y = 0; y < Size; y++)
            for (int x = 0; x < Size; x++)
                tile[y * Size + x] = TiledNoise(x, y, 4, 6);
        return tile;
    }

    /// <summary>
    /// Returns layered noise whose right edge meets its left, and its top its bottom. It differs from <see cref="Noise.Tiled"/> in its
    /// rounding, on which the texture depends.
    /// </summary>
    private static float TiledNoise(int x, int y, int cells, int octaves)
    {
        float sum = 0, weight = .5f, total = 0;
        for (int octave = 0; octave < octaves; octave++, cells *= 2, weight *= .5f)
        {
            float u = x * cells / (float)Size, v = y * cells / (float)Size;
            int i = (int)u, j = (int)v;
            float s = u - i, t = v - j;
            (s, t) = (s * s * (3 - 2 * s), t * t * (3 - 2 * t));
            float Corner(int dx, int dy) => Noise.Hash((i + dx) % cells + octave * 977, (j + dy) % cells);
            sum += weight * float.Lerp(float.Lerp(Corner(0, 0), Corner(1, 0), s), float.Lerp(Corner(0, 1), Corner(1, 1), s), t);
            total += weight;
        }
        return sum / total;
    }
}

using Content.InterfaceArt.Carving;
using Engine;
using Engine.Numerics;

namespace Content.InterfaceArt.Pieces;

/// <summary>
/// Tile that the surface material repeats over every plate. Red and green say how much an edge has lost, blue is the tone of the face,
/// alpha the marks of a toothed chisel on sunken faces.
/// </summary>
public static class PlateWear
{
    public const int Size = 256;

    public static Picture Make()
    {
        Picture tile = new(Size, Size);
        AllCores.For(0, Size, y =>
        {
            for (var x = 0; x < Size; x++)
            {
                float u = (float)x / Size, v = (float)y / Size;
                float clouds = Tile(u, v, hills: 4, layers: 4), dressed = Tile(5 * u + 2 * v, v - u + 1, 8, 1);
                float tooth = Tile(u, 3 * v + .05f * clouds + 1, 16, 1);
                Write(tile.Pixels, (y * Size + x) * 4, Stray(u, v), Stray(u + .37f, v + .61f), clouds * .75f + dressed * .07f + Pits(x, y), tooth);
            }
        });
        return tile;
    }

    /// <summary>Returns how far an edge strays from its line: very little, with a chip here and there.</summary>
    private static float Stray(float u, float v)
    {
        float chip = Tile(u, v, 10, 2);
        return .16f * Tile(u, v, 5, 1) + MathF.Sign(chip) * Math.Clamp((MathF.Abs(chip) - .42f) * 3, 0, .84f);
    }

    /// <summary>Returns the tone of small round hollows, dark above and bright below. Each small field has one at most.</summary>
    private static float Pits(int x, int y)
    {
        const int Field = 16;
        int column = x / Field, row = y / Field;
        float dice = Noise.Hash(column, row + 41);
        if (dice > .13f)
            return 0;
        float radius = .7f + 9 * dice, room = Field - 2 * radius - 2;
        float right = x % Field - radius - 1 - room * Noise.Hash(column, row + 242),
            below = y % Field - radius - 1 - room * Noise.Hash(column, row + 443);
        float inside = Math.Clamp(radius + .5f - MathF.Sqrt(right * right + below * below), 0, 1);
        return inside * (below < radius * .35f ? -.7f : .6f);
    }

    private static float Tile(float u, float v, int hills, int layers) => Noise.Tiled(u, v, hills, layers) * 2 - 1;

    private static void Write(byte[] pixels, int first, params ReadOnlySpan<float> values)
    {
        for (var i = 0; i < values.Length; i++)
            pixels[first + i] = (byte)Math.Clamp(127.5f + values[i] * 127.5f, 0, 255);
    }
}

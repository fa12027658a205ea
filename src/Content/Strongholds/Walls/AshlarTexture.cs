using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Walls;

/// <summary>
/// Texture of laid stone, which repeats every four metres. It gives walls a detail that would take too many triangles. Other parts read
/// its first texel, in the middle of a plain stone.
/// </summary>
internal static class AshlarTexture
{
    /// <summary>Brightness of the first texel.</summary>
    public const float Plain = .88f;

    /// <summary>Metres after which the texture repeats.</summary>
    public const float Metres = 4;

    private const int Size = 512, Rows = 7;

    public static Texture Paint()
    {
        // Heights at which the rows of stones begin, as shares of the texture's.
        var rows = new float[Rows + 1];
        Dice dice = new(11);
        for (var row = 0; row < Rows; row++) rows[row + 1] = rows[row] + dice.Between(.8f, 1.25f);
        for (var row = 0; row <= Rows; row++) rows[row] /= rows[Rows];
        var pixels = new byte[Size * Size * 4];
        Parallel.For(0, Size, y =>
        {
            for (var x = 0; x < Size; x++)
            {
                var light = Light((x + .5f) / Size, (y + .5f) / Size, rows);
                var pixel = (y * Size + x) * 4;
                for (var channel = 0; channel < 3; channel++) pixels[pixel + channel] = (byte)(255 * Math.Clamp(light[channel], 0, 1));
                pixels[pixel + 3] = 255;
            }
        });
        return new(Size, Size, pixels, name: "Ashlar");
    }

    /// <summary>Returns the colour at a place of the texture, given as shares of its width and height.</summary>
    private static Vector3 Light(float across, float up, float[] rows)
    {
        // The edges are slightly uneven, as if cut by hand.
        var (u, v) = ((across + .07f + .010f * (Noise.Tiled(across, up, 9, 2) - .5f)) % 1,
            (up + .07f + .016f * (Noise.Tiled(up, across, 8, 2) - .5f)) % 1);
        var row = 0;
        while (row < Rows - 1 && v >= rows[row + 1]) row++;
        // Each row has three to five stones, whose joints are shifted against those of other rows.
        var count = 3 + (int)(Noise.Hash(row, 1) * 2.4f);
        var along = (u + Noise.Hash(row, 2) * (row == 0 ? 0 : 1)) % 1 * count;
        var stone = (int)along % count;
        // How far the stone's left and right joint are moved, as shares of a stone's usual width.
        float left = (Noise.Hash(stone, row + 20) - .5f) * .5f * MathF.Min(stone, 1),
            right = stone + 1 == count ? 0 : (Noise.Hash(stone + 1, row + 20) - .5f) * .5f;
        float onStone = along - stone;
        if (onStone < left) (stone, onStone, right, left) = (stone - 1, onStone + 1, left, -1);
        else if (onStone > 1 + right) (stone, onStone, left, right) = ((stone + 1) % count, onStone - 1, right, 1);
        // Metres to the nearest joint at the sides, at the foot and at the top.
        var height = (rows[row + 1] - rows[row]) * Metres;
        float side = MathF.Min(MathF.Abs(onStone - left), MathF.Abs(1 + right - onStone)) / count * Metres,
            foot = (v - rows[row]) * Metres, top = height - foot;
        var tone = stone == 0 && row == 0 ? Plain : .7f + .3f * Noise.Hash(stone + 5, row + 3);
        var grain = Noise.Tiled(across, up, 40, 3) - .5f;
        var light = tone * (1 + .16f * grain);
        // Upper edges catch the light, lower ones lie in shade.
        light *= 1 + .2f * Smooth.Step(.13f, .03f, top) - .26f * Smooth.Step(.16f, .02f, foot)
            - .1f * Smooth.Step(.08f, .02f, side);
        light *= .5f + .5f * Smooth.Step(.01f, .045f, MathF.Min(MathF.Min(foot, top), side));
        var warm = (Noise.Hash(stone + 9, row + 7) - .5f) * .1f;
        return stone == 0 && row == 0 ? new(light) : new Vector3(1 + warm, 1, 1 - warm) * light;
    }
}

using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Walls;

/// <summary>
/// Texture of laid stone, which repeats every four metres. It gives walls a detail that would take too many triangles. Parts of a
/// building that have no texture coordinates, such as timber, read its first texel, so the stone there is plain.
/// </summary>
internal static class AshlarTexture
{
    /// <summary>Brightness of the plain stone, by which the material divides.</summary>
    public const float Plain = .88f;

    /// <summary>Metres after which the texture repeats.</summary>
    public const float Metres = 4;

    /// <summary>Pixels along each edge of the texture.</summary>
    private const int Size = 512;

    /// <summary>Number of rows of stones.</summary>
    private const int Rows = 7;

    /// <summary>Share of the texture's size by which the stones are shifted, so that its first texel isn't on a joint.</summary>
    private const float Shift = .07f;

    public static Texture Paint()
    {
        // Heights at which the rows of stones begin, as shares of the texture's. The last is its upper edge.
        var rows = new float[Rows + 1];
        Dice dice = new(11);
        for (var row = 0; row < Rows; row++) rows[row + 1] = rows[row] + dice.Between(.8f, 1.25f);
        for (var row = 0; row <= Rows; row++) rows[row] /= rows[Rows];
        var pixels = new byte[Size * Size * 4];
        AllCores.For(0, Size, y =>
        {
            for (var x = 0; x < Size; x++)
            {
                var colour = ColourAt((x + .5f) / Size, (y + .5f) / Size, rows);
                var pixel = (y * Size + x) * 4;
                for (var channel = 0; channel < 3; channel++) pixels[pixel + channel] = (byte)(255 * Math.Clamp(colour[channel], 0, 1));
                pixels[pixel + 3] = 255;
            }
        });
        return new(Size, Size, pixels, name: "Ashlar");
    }

    /// <summary>Returns the colour at a place of the texture, given as shares of its width and height.</summary>
    private static Vector3 ColourAt(float across, float up, float[] rows)
    {
        // The edges are slightly uneven, as if cut by hand.
        var u = (across + Shift + .010f * (Noise.Tiled(across, up, 9, 2) - .5f)) % 1;
        var v = (up + Shift + .016f * (Noise.Tiled(up, across, 8, 2) - .5f)) % 1;
        var row = 0;
        while (row < Rows - 1 && v >= rows[row + 1]) row++;

        // Numbers such as 20 in the hashes below have no meaning: they only give each property a random value of its own.
        // Each row has three to five stones. Its joints are shifted against those of other rows, but for the first row, which holds the
        // plain stone.
        var count = 3 + (int)(Noise.Hash(row, 1) * 2.4f);
        var along = (u + Noise.Hash(row, 2) * (row == 0 ? 0 : 1)) % 1 * count;
        var stone = (int)along;
        // Joints don't lie evenly, so the place may be on the stone before or after that one.
        if (along - stone < Offset(stone)) stone--;
        else if (along - stone > 1 + Offset(stone + 1)) stone++;

        // Metres to the nearest joint at the sides, at the foot and at the top.
        var height = (rows[row + 1] - rows[row]) * Metres;
        var side = MathF.Min(along - stone - Offset(stone), 1 + Offset(stone + 1) - (along - stone)) / count * Metres;
        var foot = (v - rows[row]) * Metres;
        var top = height - foot;

        var isPlain = stone == 0 && row == 0;
        var tone = isPlain ? Plain : .7f + .3f * Noise.Hash(stone + 5, row + 3);
        var grain = Noise.Tiled(across, up, 40, 3) - .5f;
        var light = tone * (1 + .16f * grain);
        // Upper edges catch the light, lower ones lie in shade.
        light *= 1 + .2f * Smooth.Step(.13f, .03f, top) - .26f * Smooth.Step(.16f, .02f, foot)
            - .1f * Smooth.Step(.08f, .02f, side);
        // The mortar in the joints is half as bright.
        light *= .5f + .5f * Smooth.Step(.01f, .045f, MathF.Min(MathF.Min(foot, top), side));
        // Some stones are a little redder, others bluer. The plain one is grey, so that it doesn't tint what reads it.
        var warmth = (Noise.Hash(stone + 9, row + 7) - .5f) * .1f;
        return isPlain ? new(light) : new Vector3(1 + warmth, 1, 1 - warmth) * light;

        // Returns how far the joint before a stone lies from its even place, in usual widths of a stone. Where the row ends, it lies there.
        float Offset(int joint) => joint % count == 0 ? 0 : (Noise.Hash(joint, row + 20) - .5f) * .5f;
    }
}

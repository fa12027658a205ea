using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Village;

/// <summary>Texture of flat roofs, which repeats every six metres: clay stamped down with grit, and mended after every winter.</summary>
internal static class ClayRoofTexture
{
    public const float Metres = 6;

    private const int Size = 512;

    public static Texture Paint()
    {
        var pixels = new byte[Size * Size * 4];
        AllCores.For(0, Size, y =>
        {
            for (var x = 0; x < Size; x++)
            {
                var tone = Vector3.Clamp(Tone((x + .5f) / Size, (y + .5f) / Size), Vector3.Zero, Vector3.One) * 255;
                var at = (y * Size + x) * 4;
                (pixels[at], pixels[at + 1], pixels[at + 2], pixels[at + 3]) = ((byte)tone.X, (byte)tone.Y, (byte)tone.Z, 255);
            }
        });
        return new(Size, Size, pixels, name: "BeatenClay");
    }

    private static Vector3 Tone(float u, float v)
    {
        float broad = Noise.Tiled(u, v, 4, 4) - .5f, crumbs = Noise.Tiled(v, u, 64, 2) - .5f;
        var (year, _, toEdge) = Piece(u + .06f * Noise.Tiled(u, v, 9, 3), v + .06f * Noise.Tiled(v, u, 9, 3), 5);
        var (random, toMiddle, _) = Piece(u, v, 48);
        var crack = Smooth.Step(.04f, .01f, toEdge) * Smooth.Step(-.02f, .1f, broad);
        var light = (.7f + .14f * year + .45f * broad) * (1 + .45f * crumbs) * (1 - .3f * crack);
        // Grit lies on top where feet have not pressed it in, and grass grows where water collects.
        var size = 3 * (random - .86f) + crumbs;
        if (toMiddle < size) light = .8f + .5f * (size - toMiddle);
        else if (toMiddle < size + .1f) light *= .85f;
        var green = Smooth.Step(.6f, .72f, Noise.Tiled(v, u, 5, 4) + crumbs * .2f);
        return Vector3.Lerp(Vector3.One, new(.78f, .85f, .6f), green) * light;
    }

    /// <summary>
    /// Finds the piece of a crazy paving that a place belongs to. Returns the piece's random number, and the distances to its middle
    /// and to its edge.
    /// </summary>
    private static (float Luck, float Off, float Edge) Piece(float u, float v, int pieces)
    {
        (u, v) = (u * pieces, v * pieces);
        var (random, first, second) = (0f, 9f, 9f);
        for (var y = (int)v - 1; y <= (int)v + 1; y++)
            for (var x = (int)u - 1; x <= (int)u + 1; x++)
            {
                int column = (x + pieces) % pieces, row = (y + pieces) % pieces;
                var distance = Vector2.Distance(new(u, v), new(x + Noise.Hash(column, row + 50), y + Noise.Hash(column + 50, row)));
                if (distance < first) (random, first, second) = (Noise.Hash(column, row), distance, first);
                else if (distance < second) second = distance;
            }
        return (random, first, second - first);
    }
}

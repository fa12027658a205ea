using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using static System.MathF;

namespace Content.Props;

/// <summary>
/// A texture of rough stone on its left half and seven upright boards of weathered oak on its right one. It is four metres high before
/// it repeats.
/// </summary>
public static class PlankTexture
{
    public const int Size = 512;

    /// <summary>Shares of the texture's width at which the boards meet.</summary>
    public static readonly float[] Seams = [.4992f, .5702f, .6372f, .7105f, .7847f, .8557f, .9274f, .998f];

    private static readonly Vector3 Oak = new(.6f, .5f, .39f), Heart = new(.44f, .34f, .25f), Stone = new(.6f, .57f, .52f);

    public static Texture Paint()
    {
        var pixels = new byte[Size * Size * 4];
        AllCores.For(0, Size, row =>
        {
            var up = (row + .5f) / Size;
            for (var column = 0; column < Size; column++)
            {
                var across = (column + .5f) / Size;
                var colour = Vector3.Clamp(across < Seams[0] ? Rough(across, up) : Board(across, up), Vector3.Zero, Vector3.One)
                    * 255;
                var pixel = (row * Size + column) * 4;
                (pixels[pixel], pixels[pixel + 1], pixels[pixel + 2], pixels[pixel + 3]) = (
                    (byte)colour.X, (byte)colour.Y, (byte)colour.Z, 255);
            }
        });
        return new(Size, Size, pixels, name: "Planks");
    }

    private static Vector3 Rough(float across, float up) =>
        Stone * (.72f + .5f * Noise.Tiled(across * 2, up, 6, 4)) * (Noise.Tiled(across * 2, up, 24, 2) > .66f ? .86f : 1);

    private static Vector3 Board(float across, float up)
    {
        var board = 0;
        while (board < 6 && across >= Seams[board + 1]) board++;
        float width = Seams[board + 1] - Seams[board], inside = (across - Seams[board]) / width;

        // The grain runs upwards and bends around knots.
        float knot = Noise.Hash(board, 5), toKnot = Abs(up - knot), bend = .16f * Exp(-toKnot * toKnot * 900) * Sin(inside * PI);
        var grain = Noise.Tiled((inside + bend) * .5f + board * .13f, up * .0625f % 1, 48, 2);
        var streak = Noise.Tiled(inside * .25f + board * .31f, up, 4, 4);
        var colour = Vector3.Lerp(Heart, Oak, Smooth.Step(.28f, .7f, grain * .6f + streak * .5f))
            * (.86f + .24f * Noise.Hash(board, 9));
        var knotDistance = new Vector2((inside - .5f) * width * 8, toKnot * 8).Length();
        colour *= 1 - .5f * Smooth.Step(.1f, .04f, knotDistance);

        // Boards are dark where they meet, and a crack runs up some of them.
        float edge = Min(inside, 1 - inside) * width * Size,
            crack = Abs(inside - .35f - .3f * Noise.Hash(board, 3) - .06f * Noise.Tiled(up, .3f, 6, 2)) * width * Size;
        colour *= Smooth.Step(.2f, 2.6f, edge) * .62f + .38f;
        return board % 3 == 1 && crack < .8f ? colour * .6f : colour;
    }
}

using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Effects;

/// <summary>
/// Four shapes of spilt blood in one texture: a splash, a streak, a pool and a spray. They are grey; the vertices' colours make them
/// red.
/// </summary>
public static class BloodTexture
{
    /// <summary>Share by which the thickest places are darker than white.</summary>
    public const float Depth = .18f;

    private const int Size = 128;
    private static Texture? atlas;

    public static Texture Atlas => atlas ??= Draw();

    private static Texture Draw()
    {
        Dice dice = new(4242);
        Blob[][] cells =
        [
            // A splash, a streak that tapers to the right, a pool and a spray.
            [new(X: .42f, Y: .5f, Wide: .26f, High: .24f), .. Drops(count: 6, new(.6f, .33f), height: .36f, leastSize: .03f, moreSize: .04f)],
            [.. Enumerable.Range(0, 8).Select(static k => k / 7f).Select(static along =>
                new Blob(.2f + .68f * along, .5f + .04f * MathF.Sin(7 * along), 1.3f * (.17f - .13f * along), .17f - .13f * along))],
            [new(.35f, .42f, .2f, .18f), new(.6f, .6f, .16f, .14f), new(.5f, .3f, .1f, .09f), new(.82f, .48f, .05f, .05f)],
            [new(.28f, .5f, .13f, .13f), .. Drops(12, new(.3f, .62f), .6f, .02f, .035f)],
        ];
        return TexturePainter.Square("BloodSplats", Size, (u, v) =>
        {
            var (column, row) = ((int)(2 * u), (int)(2 * v));
            Vector2 spot = new(2 * u - column, 2 * v - row);
            var thickness = 0f;
            foreach (var blob in cells[2 * row + column])
                thickness = MathF.Max(thickness, 1 - ((spot - new Vector2(blob.X, blob.Y)) / new Vector2(blob.Wide, blob.High)).Length());
            var grey = 1 - Depth * Math.Clamp(3 * thickness, 0, 1);
            return new(grey, grey, grey, Math.Clamp(14 * thickness, 0, 1));
        });

        // The columns are where the drops begin and how far they spread to the right.
        Blob[] Drops(int count, Vector2 columns, float height, float leastSize, float moreSize)
        {
            var drops = new Blob[count];
            for (var i = 0; i < count; i++)
            {
                var size = leastSize + moreSize * dice.Next();
                drops[i] = new(columns.X + columns.Y * dice.Next(), .5f + height * (dice.Next() - .5f), size, size);
            }
            return drops;
        }
    }

    /// <summary>An ellipse: its middle and half of its axes, as shares of its cell.</summary>
    private readonly record struct Blob(float X, float Y, float Wide, float High);
}

using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;
using static System.MathF;

namespace Content.Plants;

/// <summary>
/// The texture of leaves on a crown, which repeats: sprigs of leaves, each lying on the shadow of those below. Colours tell how much
/// lighter or darker than its crown a leaf is, a half being the same. Alpha tells in which order leaves disappear.
/// </summary>
public static class LeafTexture
{
    /// <summary>Pixels along each edge of the texture.</summary>
    private const int Size = 512;

    /// <summary>Number of sprigs on the texture, and of leaves on each sprig.</summary>
    private const int Sprigs = 900, Leaves = 5;

    /// <summary>Radians over which the leaves of a sprig spread.</summary>
    private const float Fan = 2.9f;

    public static Texture Paint()
    {
        var (tones, order) = (new Vector3[Size * Size], new float[Size * Size]);
        Array.Fill(tones, new(.4f));
        Dice dice = new(31);
        for (var sprig = 0; sprig < Sprigs; sprig++)
        {
            int x = dice.Below(Size), y = dice.Below(Size);
            var reach = dice.Between(20, 30);
            Shade(tones, x, y, reach);
            var (turn, light) = (dice.Next() * Tau, dice.Between(.92f, 1.07f));
            for (var leaf = 0; leaf < Leaves; leaf++)
                Leaf(tones, order, x, y, turn + Fan * ((leaf + dice.Around(.25f)) / (Leaves - 1) - .5f), reach * dice.Between(.75f, 1.1f),
                    light * dice.Between(.92f, 1.07f) * Vector3.Lerp(new(.95f, 1.02f, 1), new(1.07f, .99f, .86f), dice.Next()),
                    (sprig + 90 * dice.Next()) / (Sprigs + 90));
        }
        return new(Size, Size, Pixels(tones, order), name: "LeafCarpet");
    }

    /// <summary>Darkens the leaves beneath a new sprig.</summary>
    private static void Shade(Vector3[] tones, int left, int low, float reach)
    {
        var extent = (int)(reach * 1.15f);
        for (var y = -extent; y <= extent; y++)
            for (var x = -extent; x <= extent; x++)
                tones[PixelIndex(left + x, low + y)] *= float.Lerp(.72f, 1, Smooth.Step(.35f, 1.15f, Sqrt(x * x + y * y) / reach));
    }

    private static void Leaf(Vector3[] tones, float[] order, int left, int low, float turn, float reach, Vector3 light, float rank)
    {
        var (sin, cos) = SinCos(turn);
        var extent = (int)reach + 1;
        for (var y = -extent; y <= extent; y++)
            for (var x = -extent; x <= extent; x++)
            {
                float along = (x * cos + y * sin) / reach, across = (y * cos - x * sin) / reach;
                if (along is <= 0 or >= 1 || Abs(across) > .98f * Pow(along, .6f) * Pow(1 - along, .62f)) continue;
                var pixel = PixelIndex(left + x, low + y);
                // One half of a leaf faces up more than the other, and its stalk lies deepest.
                tones[pixel] = light * ((.8f + .28f * along) * (across > 0 ? 1.05f : .95f));
                order[pixel] = rank;
            }
    }

    private static byte[] Pixels(Vector3[] tones, float[] order)
    {
        var mean = tones.Aggregate(Vector3.Zero, static (sum, tone) => sum + tone) / tones.Length;
        // Alpha holds ranks instead of plain numbers, so that a threshold of a third leaves out a third of the texture.
        var ranks = new float[4096];
        foreach (var rank in order) ranks[(int)(rank * 4095)]++;
        for (var i = 1; i < ranks.Length; i++) ranks[i] += ranks[i - 1];
        var pixels = new byte[Size * Size * 4];
        for (var i = 0; i < tones.Length; i++)
        {
            var tone = tones[i] / mean * .5f;
            (pixels[4 * i], pixels[4 * i + 1], pixels[4 * i + 2]) = (ToByte(tone.X), ToByte(tone.Y), ToByte(tone.Z));
            pixels[4 * i + 3] = ToByte(ranks[(int)(order[i] * 4095)] / tones.Length);
        }
        // Surfaces without leaves read the first corner, where four pixels meet.
        foreach (var corner in (ReadOnlySpan<int>)[PixelIndex(0, 0), PixelIndex(-1, 0), PixelIndex(0, -1), PixelIndex(-1, -1)])
            ((ReadOnlySpan<byte>)[128, 128, 128, 255]).CopyTo(pixels.AsSpan(corner * 4));
        return pixels;
    }

    private static int PixelIndex(int x, int y) => (y & Size - 1) * Size + (x & Size - 1);

    private static byte ToByte(float value) => (byte)(Math.Clamp(value, 0, 1) * 255);
}

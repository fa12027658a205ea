using Engine;
using Engine.Graphics;
using Engine.Numerics;
using static System.MathF;

namespace Content.Land;

/// <summary>
/// A texture of the ground as seen from a tower's height, which repeats every twenty metres. Red: tussocks, lit from the west. Green:
/// grit and trodden earth. Blue: where grass grows thicker. Alpha: stones, lighter than the ground without them, and their shadows,
/// darker.
/// </summary>
public static class BattleGroundTexture
{
    /// <summary>Pixels along each side, a power of two.</summary>
    private const int Size = 1024;

    /// <summary>Alpha of ground without stones.</summary>
    private const float BareAlpha = .4f;

    public static Texture Paint()
    {
        float[] grass = [], grit = [], thickness = [], stones = [];
        AllCores.Invoke(() => grass = Tussocks(), () => grit = Grit(), () => thickness = GrassThickness(), () => stones = Stones());
        var pixels = new byte[Size * Size * 4];
        for (var i = 0; i < grass.Length; i++)
            (pixels[4 * i], pixels[4 * i + 1], pixels[4 * i + 2], pixels[4 * i + 3]) =
                (ToByte(grass[i]), ToByte(grit[i]), ToByte(thickness[i]), ToByte(stones[i]));
        return new(Size, Size, pixels, name: "Sward");
    }

    private static byte ToByte(float value) => (byte)(Math.Clamp(value, 0, 1) * 255);

    /// <summary>Returns the index of a pixel. What crosses an edge goes on at the opposite one, since the texture repeats.</summary>
    private static int PixelAt(int x, int y) => (y & Size - 1) * Size + (x & Size - 1);

    /// <summary>
    /// Draws tufts of blades that lean with the wind, each fanning out a little to both sides. They are dark at their roots and light
    /// where the sun meets their tips.
    /// </summary>
    private static float[] Tussocks()
    {
        var tile = new float[Size * Size];
        Array.Fill(tile, .46f);
        Dice dice = new(5);
        for (var tuft = 0; tuft < 10000; tuft++)
        {
            float x = dice.Next() * Size, y = dice.Next() * Size, length = dice.Between(5, 12) + 7 * dice.Next() * dice.Next(),
                light = dice.Between(.42f, .58f), lean = Tau * 1.4f * Noise.Tiled(x / Size, y / Size, 4, 2);
            var blades = (int)(length * 1.4f);
            for (var blade = 0; blade < blades; blade++)
            {
                var (sin, cos) = SinCos(lean + dice.Around(1.15f));
                float bladeLength = length * dice.Between(.5f, 1.15f), rootX = x + dice.Around(length * .5f), rootY = y + dice.Around(length * .5f);
                for (var along = 0f; along < bladeLength; along += .8f)
                {
                    var share = along / bladeLength;
                    var shade = light * (.66f + .56f * share) - cos * .1f * share - sin * .04f * share;
                    ref var pixel = ref tile[PixelAt((int)(rootX + cos * along), (int)(rootY + sin * along))];
                    pixel = float.Lerp(pixel, shade, .7f);
                }
            }
        }
        return tile;
    }

    private static float[] Grit()
    {
        var tile = new float[Size * Size];
        for (var y = 0; y < Size; y++)
            for (var x = 0; x < Size; x++)
                tile[y * Size + x] = .5f + (Noise.Tiled(x / (float)Size, y / (float)Size, 24, 5) - .5f) * .4f;
        Dice dice = new(6);
        for (var stone = 0; stone < 2600; stone++) Pebble(tile, dice, dice.Between(1, 2.6f + 3 * dice.Next() * dice.Next()),
            dice.Between(.52f, .8f), .3f);
        return tile;
    }

    private static float[] GrassThickness()
    {
        var tile = new float[Size * Size];
        for (var y = 0; y < Size; y++)
            for (var x = 0; x < Size; x++) tile[y * Size + x] = Noise.Tiled(x / (float)Size, y / (float)Size, 5, 6);
        return tile;
    }

    private static float[] Stones()
    {
        var tile = new float[Size * Size];
        Array.Fill(tile, BareAlpha);
        Dice dice = new(9);
        for (var stone = 0; stone < 150; stone++) Pebble(tile, dice, dice.Between(2.5f, 7), dice.Between(.68f, .95f), .2f);
        return tile;
    }

    /// <summary>Draws a stone with a lit side and a shadow on the other.</summary>
    private static void Pebble(float[] tile, Dice dice, float radius, float light, float shadow)
    {
        int cx = dice.Below(Size), cy = dice.Below(Size);
        float flat = dice.Between(1, 1.7f), turn = dice.Next() * Tau;
        var (sin, cos) = SinCos(turn);
        for (var y = -(int)radius - 2; y <= radius + 2; y++)
            for (var x = -(int)radius - 2; x <= radius * 1.8f + 2; x++)
            {
                var distance = Distance(x, y);
                if (distance < 1) tile[PixelAt(cx + x, cy + y)] = light * (1.02f - .28f * x / radius);
                else if (Distance(x - radius * .55f, y) < 1) tile[PixelAt(cx + x, cy + y)] = shadow;
            }

        float Distance(float x, float y) => Sqrt(Pow(x * cos + y * sin, 2) + Pow((y * cos - x * sin) * flat, 2)) / radius;
    }
}

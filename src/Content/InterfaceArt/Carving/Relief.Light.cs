using System.Numerics;
using System.Runtime.CompilerServices;

namespace Content.InterfaceArt.Carving;

/// <summary>Lights a relief with the lamp that all pieces share.</summary>
public sealed partial class Relief
{
    /// <summary>Offset of a piece's shadow in units of the page: a little to the lower right, since the lamp stands to the upper left.</summary>
    private const float ShadowRight = .5f, ShadowBelow = 1.5f;

    private static readonly Vector3
        Lamp = Vector3.Normalize(new(-.42f, -.66f, .7f)),
        Mirror = Vector3.Normalize(Lamp + Vector3.UnitZ);
    private static readonly Vector3 Shade = new(.40f, .36f, .36f), Sunlit = new(1, .985f, .94f), Dirt = new(.30f, .25f, .19f);
    private static readonly Vector3
        DeepBronze = new(.36f, .31f, .30f), BrightBronze = new(.98f, .86f, .58f),
        Glint = new(1, .95f, .80f);

    /// <summary>Returns the lit picture.</summary>
    /// <param name="wear">How much hands have polished the ridges and dirt has filled the creases.</param>
    /// <param name="shadow">How dark the piece makes its immediate surroundings.</param>
    public Picture Light(float wear = .5f, float shadow = 0)
    {
        Picture picture = new(width, height, density);
        // Ridges lie above the mean height around them, creases below it.
        var around = Blur(heights, Math.Max(1, (int)MathF.Round(3 * density)));
        Rows(0, height, y => LightRow(y, around, wear, shadow, picture.Pixels));
        return picture;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void LightRow(int y, float[] around, float wear, float shadow, byte[] pixels)
    {
        int row = y * width, rowAbove = Math.Max(y - 1, 0) * width, rowBelow = Math.Min(y + 1, height - 1) * width;
        var (shadowX, shadowRow) = ((int)MathF.Round(ShadowRight * density), Math.Max(y - (int)MathF.Round(ShadowBelow * density), 0) * width);
        var slope = -density / 2;
        for (var x = 0; x < width; x++)
        {
            var i = row + x;
            var covered = opacity[i];
            var shade = shadows[shadowRow + Math.Max(x - shadowX, 0)];
            pixels[i * 4 + 3] = (byte)(255 * (covered + shadow * shade * shade * (1 - covered)) + .5f);
            if (covered == 0) continue;
            var right = heights[row + Math.Min(x + 1, width - 1)] - heights[row + Math.Max(x - 1, 0)];
            var below = heights[rowBelow + x] - heights[rowAbove + x];
            Vector3 normal = new(right * slope, below * slope, 1);
            normal /= MathF.Sqrt(normal.X * normal.X + normal.Y * normal.Y + 1);
            var light = Vector3.Dot(normal, Lamp) / Lamp.Z - 1;
            var colour = colours[i];
            colour = metal[i] switch
            {
                <= 0 => Stone(colour, light),
                >= 1 => Metal(colour, normal, light),
                var share => Vector3.Lerp(Stone(colour, light), Metal(colour, normal, light), share),
            };

            var ridge = (heights[i] - around[i]) * wear;
            colour = ridge > 0
                ? Vector3.Lerp(colour, Sunlit, MathF.Min(ridge * .16f, .22f))
                : colour * Vector3.Lerp(Vector3.One, Dirt, MathF.Min(-ridge * .3f, .55f));
            colour = Vector3.Min(Vector3.Max(colour, Vector3.Zero), Vector3.One) * (255 * covered) + new Vector3(.5f);
            (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2]) = ((byte)colour.X, (byte)colour.Y, (byte)colour.Z);
        }
    }

    /// <summary>Returns the colour of lit stone.</summary>
    /// <param name="light">0 on a level face, more where it turns to the lamp, and below 0 where it turns away.</param>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector3 Stone(Vector3 colour, float light) => light < 0
        ? colour * Vector3.Lerp(Vector3.One, Shade, MathF.Min(-light * .85f, 1))
        : Vector3.Lerp(colour, Sunlit, MathF.Min(light * 1.1f, .75f));

    /// <summary>
    /// Returns the colour of old bronze: dark where it faces away from the lamp, with a narrow bright band where it mirrors it.
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector3 Metal(Vector3 colour, Vector3 normal, float light)
    {
        if (light < 0) return Vector3.Lerp(colour, colour * DeepBronze, MathF.Min(-light * 1.15f, 1));
        var glint = Vector3.Dot(normal, Mirror);
        // The fortieth power leaves a narrow band.
        glint *= glint;
        glint *= glint;
        glint *= glint;
        glint = glint * glint * glint * glint * glint;
        var face = Vector3.Lerp(colour, Vector3.Lerp(colour, BrightBronze, .72f), MathF.Min(light * 2.3f, 1));
        return Vector3.Lerp(face, Glint, MathF.Max(0, glint - .35f) * MathF.Min(1, light * 3));
    }

    private float[] Blur(float[] source, int radius)
    {
        float[] across = new float[source.Length], result = new float[source.Length];
        Rows(0, height, y => AverageAcross(source, across, y * width, radius));

        // Averages downwards row by row as well, since the processor reads memory fastest along rows.
        Rows(0, height, y => AverageDown(across, result, y, radius));
        return result;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void AverageAcross(float[] source, float[] result, int first, int radius)
    {
        var sum = source[first] * (radius + 1);
        for (var i = 0; i < radius; i++) sum += source[first + Math.Min(i, width - 1)];
        for (var i = 0; i < width; i++)
        {
            sum += source[first + Math.Min(i + radius, width - 1)];
            result[first + i] = sum / (2 * radius + 1);
            sum -= source[first + Math.Max(i - radius, 0)];
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void AverageDown(float[] source, float[] result, int y, int radius)
    {
        var row = result.AsSpan(y * width, width);
        for (var other = y - radius; other <= y + radius; other++)
        {
            ReadOnlySpan<float> from = source.AsSpan(Math.Clamp(other, 0, height - 1) * width, width);
            for (var x = 0; x < row.Length; x++) row[x] += from[x] / (2 * radius + 1);
        }
    }
}

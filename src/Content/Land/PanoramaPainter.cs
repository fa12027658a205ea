using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using static System.MathF;
using static Engine.Numerics.Smooth;

namespace Content.Land;

/// <summary>
/// Paints far land as it is seen from the middle of an arena: bearings run to the right, elevation upwards. Heights are computed in
/// rings around the eye. Each column of the picture is filled from the nearest ring outwards, so that each ridge hides the land behind
/// it. The sky stays transparent.
/// </summary>
public sealed class PanoramaPainter
{
    /// <summary>Metres of the eye above the middle of the arena.</summary>
    public const float EyeHeight = 5;

    /// <summary>Factor by which light is brightened before its tones are mapped.</summary>
    private const float Exposure = 2;

    /// <summary>Direction towards the evening sun.</summary>
    private static readonly Vector3 SunWay = Vector3.Normalize(new(-.8f, .36f, .57f));

    /// <summary>Tints of the sun's light, and of the sky's light in the shade.</summary>
    private static readonly Vector3 Warm = new(1.12f, .86f, .6f), Cool = new(.36f, .42f, .55f);

    private readonly int width, height, rings;
    private readonly float low, high, from, span, near, far;
    private readonly float[] heights, depths;
    private readonly Vector3[] colours;
    private readonly float[] coverage;

    /// <param name="low">Degrees above the horizon of the picture's lower edge; high is its upper edge.</param>
    /// <param name="from">Degrees of the bearing at its left edge, from which it spans so many; 360 joins left to right.</param>
    /// <param name="near">Metres from the eye where the land begins; far is where it ends.</param>
    public PanoramaPainter(int width, int height, float low, float high, float from, float span, float near, float far, int rings)
    {
        (this.width, this.height, this.rings) = (width, height, rings);
        (this.low, this.high, this.from, this.span, this.near, this.far) = (low, high, from, span, near, far);
        heights = new float[width * rings];
        depths = new float[width * height];
        colours = new Vector3[width * height];
        coverage = new float[width * height];
        Array.Fill(depths, float.MaxValue);
    }

    /// <summary>Returns the colour of the land at a place, with its normal and its distance from the eye.</summary>
    public delegate Vector3 LandSampler(Vector3 at, Vector3 normal, float distance);

    /// <summary>Returns the metres from the eye to a ring. They grow by the same factor from ring to ring.</summary>
    private float DistanceOf(float ring) => near * Pow(far / near, ring / (rings - 1));

    private Vector2 DirectionOf(float column)
    {
        var (sin, cos) = SinCos((from + column / width * span) * Angles.ToRadians);
        return new(sin, cos);
    }

    /// <summary>Returns a surface's colour in sunlight and skylight: warm where it is lit, cool in the shade.</summary>
    public static Vector3 Lit(Vector3 colour, Vector3 normal) =>
        colour * (Warm * Step(-.1f, .85f, Vector3.Dot(normal, SunWay)) + Cool * (.75f + .25f * normal.Y));

    /// <summary>
    /// Returns how the sun lights a thing that stands at a bearing: from the left (-1) or the right, and from the front or from behind.
    /// </summary>
    public static (float Side, float Front) SunOn(Vector2 direction) =>
        (SunWay.X * direction.Y - SunWay.Z * direction.X, -(SunWay.X * direction.X + SunWay.Z * direction.Y));

    /// <summary>Paints land, ring by ring and column by column.</summary>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public PanoramaPainter Land(Func<float, float, float> heightAt, LandSampler colourAt)
    {
        AllCores.For(0, width, column =>
        {
            var direction = DirectionOf(column);
            for (var ring = 0; ring < rings; ring++)
                heights[column * rings + ring] = heightAt(direction.X * DistanceOf(ring), direction.Y * DistanceOf(ring));
        });
        AllCores.For(0, width, column =>
        {
            var direction = DirectionOf(column);
            Vector3 ahead = new(direction.X, 0, direction.Y), right = new(direction.Y, 0, -direction.X);
            int before = Column(column - 1), after = Column(column + 1);
            var top = -1f;
            for (var ring = 0; ring < rings - 1; ring++)
            {
                float distance = DistanceOf(ring), rise = heights[column * rings + ring], row = Row(rise, distance);
                if (row <= top) continue;
                float slopeAhead = (heights[column * rings + ring + 1] - rise) / (DistanceOf(ring + 1) - distance);
                var slopeAcross = (heights[after * rings + ring] - heights[before * rings + ring]) / (
                    2 * distance * span * Angles.ToRadians / width);
                var normal = Vector3.Normalize(Vector3.UnitY - ahead * slopeAhead - right * slopeAcross);
                var colour = colourAt(ahead * distance + Vector3.UnitY * rise, normal, distance);

                // The last pixel of a ridge is only partly covered by land.
                for (var y = Math.Max((int)(top + 1), 0); y <= Math.Min((int)(row + 1), height - 1); y++)
                {
                    var pixel = y * width + column;
                    if (coverage[pixel] > 0 && y > top + 1) continue;
                    var covered = Math.Clamp(row - y + 1, 0, 1);
                    colours[pixel] = coverage[pixel] > 0 ? Vector3.Lerp(colours[pixel], colour, covered) : colour;
                    coverage[pixel] = Max(coverage[pixel], covered);
                    depths[pixel] = Min(depths[pixel], distance);
                }
                top = row;
            }
        });
        return this;
    }

    /// <summary>Returns where on the picture a place is seen: column, row, and the pixels that a metre takes there.</summary>
    public Vector3 Seen(float bearing, float distance, float rise) =>
        new((bearing - from) / span * width, Row(rise, distance), Angles.ToDegrees / distance * height / (high - low));

    /// <summary>Paints one pixel of a thing that stands at a distance, unless nearer land hides it.</summary>
    public void PaintPixel(int column, int row, float distance, Vector3 colour, float share = 1)
    {
        if ((uint)row >= height || span < 360 && (uint)column >= width) return;
        var pixel = row * width + Column(column);
        if (depths[pixel] < distance) return;
        colours[pixel] = coverage[pixel] > 0 ? Vector3.Lerp(colours[pixel], colour, share) : colour;
        coverage[pixel] = Max(coverage[pixel], share);
        if (share > .5f) depths[pixel] = distance;
    }

    /// <summary>
    /// Returns the finished picture, with the renderer's tone mapping already applied so that it needn't be while the picture is shown.
    /// </summary>
    /// <param name="foot">Degrees of elevation below which the picture is transparent.</param>
    /// <param name="fade">Degrees above the foot over which it becomes opaque.</param>
    public Texture Finish(string name, float foot = -90, float fade = 1)
    {
        var pixels = new byte[width * height * 4];
        AllCores.For(0, height, row =>
        {
            var elevation = low + (row + .5f) / height * (high - low);
            for (var column = 0; column < width; column++)
            {
                var pixel = row * width + column;
                var colour = Vector3.Clamp(MapTones(colours[pixel]), Vector3.Zero, Vector3.One) * 255;
                (pixels[pixel * 4], pixels[pixel * 4 + 1], pixels[pixel * 4 + 2]) = ((byte)colour.X, (byte)colour.Y, (byte)colour.Z);
                pixels[pixel * 4 + 3] = (byte)(255 * coverage[pixel] * Step(foot, foot + fade, elevation));
            }
        });
        Bleed(pixels);
        return new(width, height, pixels, name: name);
    }

    /// <summary>Applies the same tone mapping as all shaders.</summary>
    private static Vector3 MapTones(Vector3 light)
    {
        light *= Exposure;
        return Vector3.SquareRoot(light * (2.5f * light + new Vector3(.06f)) / (
            light * (2.45f * light + new Vector3(.62f)) + new Vector3(.14f)));
    }

    private int Column(int column) => span < 360 ? Math.Clamp(column, 0, width - 1) : (column + width) % width;

    /// <summary>Returns the row at which a place is seen, from its height and its distance in metres.</summary>
    private float Row(float rise, float distance) => (Atan2(rise - EyeHeight, distance) * Angles.ToDegrees - low) / (high - low) * height
        - .5f;

    /// <summary>Gives transparent pixels the colour below them, since mipmaps would otherwise get dark rims.</summary>
    private void Bleed(byte[] pixels)
    {
        for (var pixelByte = width * 4; pixelByte < pixels.Length; pixelByte += 4)
            if (pixels[pixelByte + 3] == 0 && colours[pixelByte / 4] == default)
                Buffer.BlockCopy(pixels, pixelByte - width * 4, pixels, pixelByte, 3);
    }
}

using System.Numerics;
using System.Runtime.CompilerServices;
using Engine.Text;
using SkiaSharp;

namespace Content.Skin.Carving;

/// <summary>
/// A piece on the mason's bench: heights and stuffs per pixel, shaped by cuts and lit at the end by the one lamp
/// that all pieces share.
/// </summary>
public sealed class Relief
{
    private static readonly Vector3 Lamp = Vector3.Normalize(new(-0.42f, -0.66f, 0.7f));
    private static readonly Vector3 Shade = new(0.40f, 0.36f, 0.36f), Sun = new(1, 0.985f, 0.94f);
    private static readonly Vector3 Dirt = new(0.30f, 0.25f, 0.19f);

    /// <summary>How far a piece's own shadow reaches, in canvas units.</summary>
    private const float Beside = 4;

    private readonly int width, height;
    private readonly float density, margin;
    private readonly float[] heights, cover, metal, beside;
    private readonly Vector3[] colours;

    /// <param name="margin">Room left free around the measured width and height.</param>
    public Relief(float width, float height, float density = 1, float margin = 0)
    {
        (this.density, this.margin) = (density, margin);
        (this.width, this.height) = ((int)MathF.Round((width + 2 * margin) * density), (int)MathF.Round((height + 2 * margin) * density));
        int count = this.width * this.height;
        (heights, cover, metal, beside, colours) = (new float[count], new float[count], new float[count], new float[count], new Vector3[count]);
    }

    /// <summary>Lays a new body down; only bodies make the picture opaque.</summary>
    /// <param name="grow">How far the body reaches beyond the shape.</param>
    public Relief Body(SKPath shape, Bevel bevel, Stuff stuff, float grow = 0) => Cut(shape, new Work(bevel, stuff, grow, Opaque: true));

    /// <summary>Cuts into what lies there or raises it, without another stuff.</summary>
    public Relief Carve(SKPath shape, Bevel bevel) => Cut(shape, new Work(bevel));

    /// <summary>Sets another stuff into what lies there; the face below shows through in its ups and downs.</summary>
    public Relief Inlay(SKPath shape, Bevel bevel, Stuff stuff) => Cut(shape, new Work(bevel, stuff));

    /// <summary>Levels a place and works it anew, so that nothing below is felt any more.</summary>
    public Relief Cover(SKPath shape, Bevel bevel, Stuff? stuff = null, float grow = 0) => Cut(shape, new Work(bevel, stuff, grow, Levelled: true));

    /// <summary>Changes heights and colours place by place: weather, moss, tool marks.</summary>
    public Relief Weather(Func<Vector2, float, Vector3, (float Height, Vector3 Colour)> change)
    {
        Rows(y =>
        {
            for (int x = 0; x < width; x++)
            {
                int i = y * width + x;
                if (cover[i] > 0)
                    (heights[i], colours[i]) = change(new Vector2(x + 0.5f, y + 0.5f) / density - new Vector2(margin), heights[i], colours[i]);
            }
        });
        return this;
    }

    /// <summary>Lights the piece.</summary>
    /// <param name="wear">How much hands have polished its ridges and dirt has filled its creases.</param>
    /// <param name="shadow">How dark the piece makes what lies right beside it.</param>
    public Picture Light(float wear = 0.5f, float shadow = 0)
    {
        Picture picture = new(width, height, density);
        float[] around = Blur(heights, Math.Max(1, (int)MathF.Round(3 * density)));
        Rows(y => LightRow(y, around, wear, shadow, picture.Pixels));
        return picture;
    }

    private readonly record struct Work(Bevel Bevel, Stuff? Stuff = null, float Grow = 0, bool Opaque = false, bool Levelled = false);

    private Relief Cut(SKPath shape, Work work)
    {
        Outline outline = new(shape, 0.1f / density);
        // Nothing changes further out than this, so small parts of a large piece stay cheap.
        SKRect area = shape.Bounds;
        float around = work.Grow + (work.Opaque ? Beside : 0) + 1;
        int left = Pixel(area.Left - around, width), right = Pixel(area.Right + around + 1, width);
        int top = Pixel(area.Top - around, height), bottom = Pixel(area.Bottom + around + 1, height);
        Rows(top, bottom, y => CutRow(y, left, right, outline, work));
        return this;

        int Pixel(float place, int limit) => Math.Clamp((int)((place + margin) * density), 0, limit);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void CutRow(int y, int left, int right, Outline outline, in Work work)
    {
        Span<float> row = stackalloc float[right - left];
        float reach = MathF.Max(work.Bevel.Width, work.Opaque ? Beside : 0) + work.Grow + 1.5f / density;
        outline.Measure((y + 0.5f) / density - margin, (left + 0.5f) / density - margin, 1 / density, reach, row);
        for (int x = 0; x < row.Length; x++)
        {
            int i = y * width + left + x;
            float inside = row[x] + work.Grow, share = Math.Clamp(inside * density + 0.5f, 0, 1);
            if (work.Opaque)
                beside[i] = MathF.Max(beside[i], Math.Clamp(1 + inside / Beside, 0, 1));
            if (share == 0)
                continue;
            heights[i] = heights[i] * (work.Levelled ? 1 - share : 1) + work.Bevel.At(inside);
            if (work.Stuff is not { } made)
                continue;
            // A body's first rim pixels have no colour below them to blend with.
            float blend = cover[i] < share && work.Opaque ? 1 : share;
            colours[i] = Vector3.Lerp(colours[i], made.Colour, blend);
            metal[i] += (made.Metal - metal[i]) * blend;
            if (work.Opaque)
                cover[i] = MathF.Max(cover[i], share);
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void LightRow(int y, float[] around, float wear, float shadow, byte[] pixels)
    {
        int up = Math.Max(y - 1, 0) * width, down = Math.Min(y + 1, height - 1) * width;
        for (int x = 0; x < width; x++)
        {
            int i = y * width + x;
            float shade = shadow * beside[i] * beside[i] * (1 - cover[i]);
            pixels[i * 4 + 3] = (byte)(255 * (cover[i] + shade) + 0.5f);
            if (cover[i] == 0)
                continue;
            float right = heights[y * width + Math.Min(x + 1, width - 1)] - heights[y * width + Math.Max(x - 1, 0)];
            float below = heights[down + x] - heights[up + x];
            Vector3 normal = Vector3.Normalize(new(-right * density / 2, -below * density / 2, 1));
            Vector3 colour = Vector3.Lerp(Stone(colours[i], normal), Metal(colours[i], normal), metal[i]);

            float ridge = (heights[i] - around[i]) * wear;
            colour = ridge > 0
                ? Vector3.Lerp(colour, Sun, Math.Min(ridge * 0.16f, 0.22f))
                : colour * Vector3.Lerp(Vector3.One, Dirt, Math.Min(-ridge * 0.3f, 0.55f));

            colour = Vector3.Clamp(colour, Vector3.Zero, Vector3.One) * (255 * cover[i]);
            (pixels[i * 4], pixels[i * 4 + 1], pixels[i * 4 + 2]) = ((byte)(colour.X + 0.5f), (byte)(colour.Y + 0.5f), (byte)(colour.Z + 0.5f));
        }
    }

    private static Vector3 Stone(Vector3 colour, Vector3 normal)
    {
        float light = Vector3.Dot(normal, Lamp) / Lamp.Z - 1;
        return light < 0
            ? colour * Vector3.Lerp(Vector3.One, Shade, Math.Min(-light * 0.85f, 1))
            : Vector3.Lerp(colour, Sun, Math.Min(light * 1.1f, 0.75f));
    }

    /// <summary>Old bronze: dark where it looks away from the lamp, and a narrow bright band where it mirrors it.</summary>
    private static Vector3 Metal(Vector3 colour, Vector3 normal)
    {
        float light = Vector3.Dot(normal, Lamp) / Lamp.Z - 1;
        float glint = MathF.Pow(Math.Max(0, Vector3.Dot(normal, Vector3.Normalize(Lamp + Vector3.UnitZ))), 40);
        Vector3 deep = colour * new Vector3(0.36f, 0.31f, 0.30f), bright = Vector3.Lerp(colour, new(0.98f, 0.86f, 0.58f), 0.72f);
        Vector3 face = light < 0 ? Vector3.Lerp(colour, deep, Math.Min(-light * 1.15f, 1)) : Vector3.Lerp(colour, bright, Math.Min(light * 2.3f, 1));
        return Vector3.Lerp(face, new(1, 0.95f, 0.80f), Math.Max(0, glint - 0.35f) * Math.Min(1, Math.Max(0, light) * 3));
    }

    private float[] Blur(float[] source, int radius)
    {
        float[] across = new float[source.Length], result = new float[source.Length];
        Rows(y => Average(source, across, y * width, 1, width, radius));
        if (source.Length < Large)
            for (int x = 0; x < width; x++)
                Average(across, result, x, width, height, radius);
        else
            Parallel.For(0, width, x => Average(across, result, x, width, height, radius));
        return result;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static void Average(float[] source, float[] result, int first, int stride, int count, int radius)
    {
        float sum = source[first] * (radius + 1);
        for (int i = 0; i < radius; i++)
            sum += source[first + Math.Min(i, count - 1) * stride];
        for (int i = 0; i < count; i++)
        {
            sum += source[first + Math.Min(i + radius, count - 1) * stride];
            result[first + i * stride] = sum / (2 * radius + 1);
            sum -= source[first + Math.Max(i - radius, 0) * stride];
        }
    }

    /// <summary>Small pieces are made side by side; only a large one is worth sharing out row by row.</summary>
    private const int Large = 120_000;

    private void Rows(Action<int> work) => Rows(0, height, work);

    private void Rows(int first, int end, Action<int> work)
    {
        if (heights.Length >= Large)
            Parallel.For(first, end, work);
        else
            for (int y = first; y < end; y++)
                work(y);
    }
}

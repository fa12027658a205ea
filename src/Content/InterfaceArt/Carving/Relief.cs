using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;
using Engine.Text;
using SkiaSharp;

namespace Content.InterfaceArt.Carving;

/// <summary>
/// Relief of stone and metal under construction. Each pixel has a height and a material; cuts shape them, and the lamp that all pieces
/// share lights them at the end.
/// </summary>
public sealed partial class Relief
{
    /// <summary>Units of the page that a piece's own shadow reaches.</summary>
    private const float ShadowReach = 4;

    /// <summary>Pixels from which a piece's rows are divided among the cores. Smaller pieces are made side by side instead.</summary>
    private const int ParallelPixels = 120_000;

    private readonly int width, height;
    private readonly float density, margin;
    private readonly float[] heights, opacity, metal, shadows;
    private readonly Vector3[] colours;

    /// <param name="margin">Room left free around the measured width and height.</param>
    public Relief(float width, float height, float density = 1, float margin = 0)
    {
        (this.density, this.margin) = (density, margin);
        this.width = (int)MathF.Round((width + 2 * margin) * density);
        this.height = (int)MathF.Round((height + 2 * margin) * density);
        var count = this.width * this.height;
        heights = new float[count];
        opacity = new float[count];
        metal = new float[count];
        shadows = new float[count];
        colours = new Vector3[count];
    }

    /// <summary>Adds a new body. Only bodies make the picture opaque.</summary>
    /// <param name="grow">How far the body reaches beyond the shape.</param>
    public Relief Body(SKPath shape, Bevel bevel, PieceMaterial material, float grow = 0) => Cut(shape, new(bevel, material, grow, Opaque: true));

    /// <summary>Cuts into the surface or raises it, and keeps its material.</summary>
    public Relief Carve(SKPath shape, Bevel bevel) => Cut(shape, new(bevel));

    /// <summary>Sets another material into the surface, whose ups and downs still show.</summary>
    public Relief Inlay(SKPath shape, Bevel bevel, PieceMaterial material) => Cut(shape, new(bevel, material));

    /// <summary>Levels a place and shapes it anew, so that the relief below no longer shows.</summary>
    public Relief Cover(SKPath shape, Bevel bevel, PieceMaterial? material = null, float grow = 0) =>
        Cut(shape, new(bevel, material, grow, Levelled: true));

    /// <summary>Changes heights and colours pixel by pixel: weather, moss, tool marks.</summary>
    public Relief Weather(Func<Vector2, float, Vector3, (float Height, Vector3 Colour)> change)
    {
        Rows(0, height, y =>
        {
            for (var x = 0; x < width; x++)
            {
                var i = y * width + x;
                if (opacity[i] > 0)
                    (heights[i], colours[i]) = change(new Vector2(x + .5f, y + .5f) / density - new Vector2(margin), heights[i], colours[i]);
            }
        });
        return this;
    }

    /// <param name="Grow">How far it reaches beyond the shape.</param>
    /// <param name="Opaque">Whether it is a new body.</param>
    /// <param name="Levelled">Whether the relief below disappears.</param>
    private readonly record struct Cutting(Bevel Bevel, PieceMaterial? Material = null, float Grow = 0, bool Opaque = false, bool Levelled = false);

    private Relief Cut(SKPath shape, Cutting cutting)
    {
        Outline outline = new(shape, .1f / density);

        // Nothing changes outside this area, so small parts of a large piece stay cheap.
        var area = shape.Bounds;
        var reach = cutting.Grow + (cutting.Opaque ? ShadowReach : 0) + 1;
        int left = Pixel(area.Left - reach, width), right = Pixel(area.Right + reach + 1, width);
        int top = Pixel(area.Top - reach, height), bottom = Pixel(area.Bottom + reach + 1, height);
        Rows(top, bottom, y => CutRow(y, left, right, outline, cutting));
        return this;

        int Pixel(float place, int limit) => Math.Clamp((int)((place + margin) * density), 0, limit);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private void CutRow(int y, int left, int right, Outline outline, in Cutting cutting)
    {
        Span<float> row = stackalloc float[right - left];
        var reach = MathF.Max(cutting.Bevel.Width, cutting.Opaque ? ShadowReach : 0) + cutting.Grow + 1.5f / density;
        outline.Measure((y + .5f) / density - margin, (left + .5f) / density - margin, 1 / density, reach, row);
        for (var x = 0; x < row.Length; x++)
        {
            var i = y * width + left + x;
            float inside = row[x] + cutting.Grow, covered = Math.Clamp(inside * density + .5f, 0, 1);
            if (cutting.Opaque) shadows[i] = MathF.Max(shadows[i], Math.Clamp(1 + inside / ShadowReach, 0, 1));
            if (covered == 0) continue;
            heights[i] = heights[i] * (cutting.Levelled ? 1 - covered : 1) + cutting.Bevel.At(inside);
            if (cutting.Material is not { } material) continue;

            // The first pixels at a body's rim have no colour below them to blend with.
            var blend = opacity[i] < covered && cutting.Opaque ? 1 : covered;
            colours[i] = Vector3.Lerp(colours[i], material.Colour, blend);
            metal[i] += (material.Metal - metal[i]) * blend;
            if (cutting.Opaque) opacity[i] = MathF.Max(opacity[i], covered);
        }
    }

    /// <summary>Does some work for each row from the first up to, but not including, the end.</summary>
    private void Rows(int first, int end, Action<int> work)
    {
        if (heights.Length >= ParallelPixels) AllCores.For(first, end, work);
        else
            for (var y = first; y < end; y++) work(y);
    }
}

using System.Numerics;
using Engine.Graphics;
using Engine.Numerics;

namespace Engine.Canvas;

/// <summary>Settings with which a graphic is drawn: the matrix from its units to pixels, and the fading and clipping by its groups.</summary>
public readonly record struct Pen(CanvasBatch Batch, Matrix3x2 Place, float Alpha, CanvasClip Clip)
{
    /// <summary>Thickness in pixels below which a line is set on whole pixels.</summary>
    private const float ThinLine = 4;

    /// <summary>Multiplies every colour.</summary>
    public Colour Tint { get; init; } = Colour.White;

    private static readonly int[] QuadIndices = [0, 1, 2, 0, 2, 3];

    public CanvasVertex Corner(Vector2 at, uint colour, Vector2 uv = default, Vector4 more = default) =>
        new(Vector2.Transform(at, Place), colour, uv, more);

    public uint Paint(Colour colour) => (colour * Tint).Faded(Alpha).Packed();

    /// <summary>
    /// Sets a thin line on whole pixels, unless it is turned. Its place would otherwise decide how many it covers, and of two equal lines side
    /// by side one could be twice as thick as the other.
    /// </summary>
    public (Vector2 Low, Vector2 Size) Sharpen(Vector2 low, Vector2 size)
    {
        if (Place is not { M12: 0, M21: 0, M11: > 0, M22: > 0 }) return (low, size);
        var (left, width) = OnPixels(low.X, size.X, Place.M11, Place.M31);
        var (bottom, height) = OnPixels(low.Y, size.Y, Place.M22, Place.M32);
        return (new(left, bottom), new(width, height));
    }

    /// <param name="uv">The part of the texture that is shown: left, low, right, top.</param>
    public void Quad(Vector2 low, Vector2 size, Vector4 uv, Colour colour, Material? material, Texture? texture)
    {
        var paint = Paint(colour);
        ReadOnlySpan<CanvasVertex> vertices =
        [
            Corner(low, paint, new(uv.X, uv.Y)), Corner(low + size with { X = 0 }, paint, new(uv.X, uv.W)),
            Corner(low + size, paint, new(uv.Z, uv.W)), Corner(low + size with { Y = 0 }, paint, new(uv.Z, uv.Y)),
        ];
        Batch.Add(vertices, QuadIndices, material, texture, Clip);
    }

    /// <summary>Draws a shape with any points and no texture; <paramref name="triangles"/> names three of the points for every triangle.</summary>
    public void Shape(ReadOnlySpan<(Vector2 At, Colour Colour)> points, ReadOnlySpan<int> triangles, Material? material)
    {
        Span<CanvasVertex> vertices = points.Length <= 1024 ? stackalloc CanvasVertex[points.Length] : new CanvasVertex[points.Length];
        for (var i = 0; i < points.Length; i++) vertices[i] = Corner(points[i].At, Paint(points[i].Colour), new(.5f));
        Batch.Add(vertices, triangles, material, Texture.White, Clip);
    }

    private static (float From, float Length) OnPixels(float from, float length, float scale, float origin)
    {
        var thickness = length * scale;
        if (thickness is <= 0 or >= ThinLine) return (from, length);
        // One and a half pixels become two, also where the scale isn't quite exact.
        var count = MathF.Max(1, MathF.Round(thickness + .01f));
        var first = MathF.Round(from * scale + origin + (thickness - count) / 2);
        return ((first - origin) / scale, count / scale);
    }
}

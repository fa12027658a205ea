using System.Runtime.InteropServices;
using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>A small motif drawn from triangles, so it is sharp at any size. Its edges fade out over one pixel.</summary>
public sealed partial class StoneBronzeOrnament : Graphic
{
    private readonly List<(Vector2 At, Colour Colour)> vertices = [];
    private readonly List<int> triangleIndices = [];

    /// <summary>The edges of all triangles: the last triangle that has one, and the colour of the one before, if two share it.</summary>
    private readonly Dictionary<(Vector2, Vector2), (int Last, Colour? Other)> edges = [];
    private Motif kind;
    private (Vector2 Low, Vector2 Size, Colour Colour, float PixelsPerUnit) builtFor;

    public enum Motif
    {
        Diamonds, Mountains, Medallion, PrizeVessel, Close,
    }

    public Motif Kind
    {
        get => kind;
        set
        {
            kind = value;
            builtFor = default;
            MarkChanged();
        }
    }

    protected override void Draw(in Pen pen, Vector2 low, Vector2 size)
    {
        if (size.X <= 0 || size.Y <= 0) return;
        var toScreen = Box.ToScreen;
        var pixelsPerUnit = new Vector2(toScreen.M21, toScreen.M22).Length();
        if (builtFor != (low, size, Colour, pixelsPerUnit)) Build(low, size, pixelsPerUnit);
        pen.Shape(CollectionsMarshal.AsSpan(vertices), CollectionsMarshal.AsSpan(triangleIndices), Material ?? DefaultMaterial);
    }

    private void Build(Vector2 low, Vector2 size, float pixelsPerUnit)
    {
        builtFor = (low, size, Colour, pixelsPerUnit);
        vertices.Clear();
        triangleIndices.Clear();
        switch (kind)
        {
            case Motif.Diamonds: DrawDiamonds(); break;
            case Motif.Mountains: DrawMountains(); break;
            case Motif.Medallion: DrawMedallion(); break;
            case Motif.PrizeVessel: DrawPrizeVessel(); break;
            case Motif.Close:
                Line(new(.08f), new(.92f), .12f);
                Line(new(.08f, .92f), new(.92f, .08f), .12f);
                break;
        }
        if (pixelsPerUnit > 0) SoftenEdges(1 / pixelsPerUnit);
    }

    /// <summary>
    /// Adds a strip along every edge, over which the colour fades, since the interface is drawn without multisampling. Edges within a surface
    /// of one colour get none.
    /// </summary>
    private void SoftenEdges(float width)
    {
        const float SameColour = .01f;
        int[] sharp = [.. triangleIndices];
        triangleIndices.Clear();
        edges.Clear();
        for (var i = 0; i < sharp.Length; i++)
        {
            var edge = EdgeFrom(i).Ends;
            edges[edge] = (i, edges.TryGetValue(edge, out var before) ? EdgeFrom(before.Last).Colour : null);
        }
        for (var i = 0; i < sharp.Length; i++)
        {
            if (i % 3 == 0) triangleIndices.AddRange([sharp[i], sharp[i + 1], sharp[i + 2]]);
            var (edge, colour) = EdgeFrom(i);
            var (last, other) = edges[edge];
            int from = sharp[i], to = sharp[Next(i)];
            var ((start, startColour), (end, endColour)) = (vertices[from], vertices[to]);
            if (last != i || start == end || other is { } known && ((Vector4)known - colour).LengthSquared() < SameColour) continue;
            var along = Vector2.Normalize(end - start);
            var outward = new Vector2(along.Y, -along.X) * width;
            if (Vector2.Dot(outward, vertices[sharp[Next(Next(i))]].At - start) > 0) outward = -outward;
            var first = vertices.Count;
            vertices.AddRange([(start + outward, startColour.Faded(0)), (end + outward, endColour.Faded(0))]);
            triangleIndices.AddRange([from, to, first + 1, from, first + 1, first]);
        }

        static int Next(int corner) => corner % 3 == 2 ? corner - 2 : corner + 1;

        // Two triangles may name the ends of their common edge in either order. The colour is that of the first end.
        ((Vector2, Vector2) Ends, Colour Colour) EdgeFrom(int corner)
        {
            var (a, b) = (vertices[sharp[corner]], vertices[sharp[Next(corner)]]);
            return a.At.X < b.At.X || a.At.X == b.At.X && a.At.Y < b.At.Y ? ((a.At, b.At), a.Colour) : ((b.At, a.At), b.Colour);
        }
    }

    /// <summary>Returns a point of the rectangle, given as shares of its sides.</summary>
    private Vector2 Point(Vector2 share) => builtFor.Low + share * builtFor.Size;

    /// <param name="thickness">As a share of the shorter side.</param>
    private void Line(Vector2 start, Vector2 end, float thickness, Colour? tint = null)
    {
        Vector2 from = Point(start), to = Point(end), direction = Vector2.Normalize(to - from);
        var halfWidth = new Vector2(-direction.Y, direction.X) * MathF.Min(builtFor.Size.X, builtFor.Size.Y) * thickness / 2;
        var colour = tint ?? Colour;
        Quad((from - halfWidth, colour), (from + halfWidth, colour), (to + halfWidth, colour), (to - halfWidth, colour));
    }

    private void Triangle(Vector2 a, Vector2 b, Vector2 c) => Facet((a, Colour), (b, Colour), (c, Colour));

    private void Facet((Vector2 Share, Colour Colour) a, (Vector2 Share, Colour Colour) b, (Vector2 Share, Colour Colour) c)
    {
        triangleIndices.AddRange([vertices.Count, vertices.Count + 1, vertices.Count + 2]);
        vertices.AddRange([(Point(a.Share), a.Colour), (Point(b.Share), b.Colour), (Point(c.Share), c.Colour)]);
    }

    private void Quad((Vector2, Colour) a, (Vector2, Colour) b, (Vector2, Colour) c, (Vector2, Colour) d)
    {
        var first = vertices.Count;
        vertices.AddRange([a, b, c, d]);
        triangleIndices.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }
}

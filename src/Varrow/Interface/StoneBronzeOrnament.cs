using System.Runtime.InteropServices;
using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>A small motif drawn from triangles, so it is sharp at any size.</summary>
public sealed partial class StoneBronzeOrnament : Graphic
{
    private readonly List<(Vector2 At, Colour Colour)> vertices = [];
    private readonly List<int> triangleIndices = [];
    private Motif kind;
    private (Vector2 Low, Vector2 Size, Colour Colour) builtFor;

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
        if (builtFor != (low, size, Colour)) Build(low, size);
        pen.Shape(CollectionsMarshal.AsSpan(vertices), CollectionsMarshal.AsSpan(triangleIndices), Material ?? DefaultMaterial);
    }

    private void Build(Vector2 low, Vector2 size)
    {
        builtFor = (low, size, Colour);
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

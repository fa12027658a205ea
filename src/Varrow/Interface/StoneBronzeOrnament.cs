using System.Runtime.InteropServices;
using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>A small motif drawn from triangles, so it is sharp at any size.</summary>
public sealed partial class StoneBronzeOrnament : Graphic
{
    private readonly List<(Vector2 At, Colour Colour)> corners = [];
    private readonly List<int> joints = [];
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
        pen.Shape(CollectionsMarshal.AsSpan(corners), CollectionsMarshal.AsSpan(joints), Material ?? DefaultMaterial);
    }

    private void Build(Vector2 low, Vector2 size)
    {
        builtFor = (low, size, Colour);
        corners.Clear();
        joints.Clear();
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
        Vector2 from = Point(start), to = Point(end), way = Vector2.Normalize(to - from);
        var aside = new Vector2(-way.Y, way.X) * MathF.Min(builtFor.Size.X, builtFor.Size.Y) * thickness / 2;
        var colour = tint ?? Colour;
        Quad((from - aside, colour), (from + aside, colour), (to + aside, colour), (to - aside, colour));
    }

    private void Triangle(Vector2 a, Vector2 b, Vector2 c) => Facet((a, Colour), (b, Colour), (c, Colour));

    private void Facet((Vector2 Share, Colour Colour) a, (Vector2 Share, Colour Colour) b, (Vector2 Share, Colour Colour) c)
    {
        joints.AddRange([corners.Count, corners.Count + 1, corners.Count + 2]);
        corners.AddRange([(Point(a.Share), a.Colour), (Point(b.Share), b.Colour), (Point(c.Share), c.Colour)]);
    }

    private void Quad((Vector2, Colour) a, (Vector2, Colour) b, (Vector2, Colour) c, (Vector2, Colour) d)
    {
        var first = corners.Count;
        corners.AddRange([a, b, c, d]);
        joints.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }
}

using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>A band through given points. Its width and colours run from the first point to the last.</summary>
public sealed class LineRenderer : BatchRenderer
{
    private Vector3[] points = new Vector3[2];
    private Ribbon.Knot[] knots = [];

    public int Count { get; private set; }

    /// <summary>Width in metres, over the line's whole length from 0 to 1.</summary>
    public Curve Width { get; set; } = Curve.One;

    public Gradient Colours { get; set; } = Gradient.White;

    /// <summary>Whether the last point is joined with the first.</summary>
    public bool Closed { get; set; }

    /// <summary>Whether the points are places in the world or move with the object.</summary>
    public bool InWorld { get; set; } = true;

    /// <summary>Number of corners that round off each end.</summary>
    public int Roundness { get; set; }

    /// <summary>Repetitions of the texture on a metre; 0 stretches it over the whole line.</summary>
    public float TilesPerMetre { get; set; }

    /// <summary>The direction that the band's flat side faces; when zero it turns to the eye.</summary>
    public Vector3 Plane { get; set; }

    public ReadOnlySpan<Vector3> Points => points.AsSpan(0, Count);

    public override Bounds Bounds
    {
        get
        {
            var bounds = Bounds.Of(Points).Grown(Math.Max(Width.At(0), Width.At(1)) / 2);
            return InWorld ? bounds : bounds.Transformed(Transform.ToWorld);
        }
    }

    public void SetPoints(ReadOnlySpan<Vector3> path)
    {
        if (path.Length > points.Length) points = new Vector3[path.Length];
        path.CopyTo(points);
        Count = path.Length;
    }

    public void SetPoint(int index, Vector3 point) => points.AsSpan(0, Count)[index] = point;

    protected internal override void Fill(Camera view, BatchBuffer corners)
    {
        if (knots.Length < Count) knots = new Ribbon.Knot[points.Length];
        var toWorld = Transform.ToWorld;
        var length = 0f;
        for (var i = 0; i < Count; i++)
        {
            var share = Count > 1 ? i / (Count - 1f) : 0;
            if (i > 0) length += Vector3.Distance(points[i - 1], points[i]);
            knots[i] = new(
                InWorld ? points[i] : Vector3.Transform(points[i], toWorld),
                Width.At(share), Colours.At(share), TilesPerMetre > 0 ? length * TilesPerMetre : share);
        }
        Ribbon.Fill(knots.AsSpan(0, Count), view, corners, Closed, Plane, Roundness);
    }
}

using System.Numerics;
using Engine.Numerics;

namespace Engine.Physics;

/// <summary>A triangle without thickness. Its front is the side to which <see cref="Face"/> points.</summary>
internal readonly record struct TriangleShape(Vector3 A, Vector3 B, Vector3 C) : IShape
{
    public Vector3 Face { get; } = Vector3.Cross(B - A, C - A).Unit();

    public Bounds Bounds => new(Vector3.Min(A, Vector3.Min(B, C)), Vector3.Max(A, Vector3.Max(B, C)));

    public Gap Near(Vector3 centre, Vector3 half)
    {
        float high = Height(centre + half), low = Height(centre - half);
        // The line runs through the triangle, from one side to the other.
        if (high * low < 0 && Covers(centre + half * ((high + low) / (low - high)))) return new(0, Face, centre);
        var best = Edge(A, B, centre, half);
        var second = Edge(B, C, centre, half);
        if (second.Distance < best.Distance) best = second;
        var third = Edge(C, A, centre, half);
        if (third.Distance < best.Distance) best = third;
        if (MathF.Abs(high) < best.Distance && Covers(centre + half)) best = Over(centre + half, high);
        if (MathF.Abs(low) < best.Distance && Covers(centre - half)) best = Over(centre - half, low);
        return best;
    }

    /// <summary>Returns how far in front of the triangle's plane a place lies.</summary>
    public float Height(Vector3 place) => Vector3.Dot(place - A, Face);

    /// <summary>
    /// Finds where a ray meets the front. Computed directly, since steps toward something without thickness could end a hair behind it.
    /// </summary>
    public bool Meets(Vector3 from, Vector3 direction, float length, out float distance)
    {
        distance = -Height(from) / Vector3.Dot(Face, direction);
        return distance >= 0 && distance < length && Covers(from + direction * distance);
    }

    /// <summary>Returns the gap between a line and an edge.</summary>
    private static Gap Edge(Vector3 from, Vector3 to, Vector3 centre, Vector3 half)
    {
        Vector3 middle = (from + to) / 2, reach = (to - from) / 2;
        var (probeShare, edgeShare) = Shapes.Nearest(centre - middle, half, reach);
        var point = middle + reach * edgeShare;
        var way = centre + half * probeShare - point;
        var distance = way.Length();
        return new(distance, distance > 0 ? way / distance : Vector3.UnitX, point);
    }

    /// <summary>Returns the gap to a place straight in front of the triangle or behind it.</summary>
    private Gap Over(Vector3 place, float height) => new(MathF.Abs(height), height < 0 ? -Face : Face, place - Face * height);

    /// <summary>Whether a place in the triangle's plane lies within its edges.</summary>
    private bool Covers(Vector3 place) => IsWithin(A, B, place) && IsWithin(B, C, place) && IsWithin(C, A, place);

    /// <summary>
    /// Whether a place lies on the inner side of an edge. On an edge that two triangles share it lies within both, though sums are
    /// rounded.
    /// </summary>
    private bool IsWithin(Vector3 from, Vector3 to, Vector3 place)
    {
        // Metres beyond an edge that still count as inside.
        const float Margin = 2e-4f;
        var side = Vector3.Dot(Vector3.Cross(to - from, place - from), Face);
        return side >= 0 || side * side < Margin * Margin * Vector3.DistanceSquared(from, to);
    }
}

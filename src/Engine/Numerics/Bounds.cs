using System.Numerics;

namespace Engine.Numerics;

/// <summary>A box whose sides run along the axes. The default one is empty and takes on the first thing that is added.</summary>
public readonly record struct Bounds
{
    private readonly bool filled;

    public Bounds(Vector3 low, Vector3 high) => (Low, High, filled) = (low, high, true);

    public Vector3 Low { get; }

    public Vector3 High { get; }

    public bool IsEmpty => !filled;

    public Vector3 Centre => (Low + High) / 2;

    public Vector3 Size => High - Low;

    public Vector3 Extents => (High - Low) / 2;

    public static Bounds Around(Vector3 centre, Vector3 size) => new(centre - size / 2, centre + size / 2);

    public static Bounds Of(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty) return default;
        Vector3 low = points[0], high = points[0];
        foreach (var point in points) (low, high) = (Vector3.Min(low, point), Vector3.Max(high, point));
        return new(low, high);
    }

    public Bounds With(Vector3 point) => filled ? new(Vector3.Min(Low, point), Vector3.Max(High, point)) : new(point, point);

    public Bounds With(Bounds other) =>
        !filled ? other : !other.filled ? this : new(Vector3.Min(Low, other.Low), Vector3.Max(High, other.High));

    public Bounds Grown(float margin) => filled ? new(Low - new Vector3(margin), High + new Vector3(margin)) : this;

    public bool Contains(Vector3 point) =>
        filled && Vector3.Clamp(point, Low, High) == point;

    public bool Overlaps(Bounds other) =>
        filled && other.filled
        && Low.X <= other.High.X && High.X >= other.Low.X
        && Low.Y <= other.High.Y && High.Y >= other.Low.Y
        && Low.Z <= other.High.Z && High.Z >= other.Low.Z;

    public Vector3 Closest(Vector3 point) => Vector3.Clamp(point, Low, High);

    public float Distance(Vector3 point) => Vector3.Distance(Closest(point), point);

    /// <summary>Finds where a ray first touches the box, as a distance along its direction; 0 from inside.</summary>
    public bool Hit(Vector3 origin, Vector3 direction, out float distance)
    {
        distance = 0;
        if (!filled) return false;
        float enter = 0, leave = float.PositiveInfinity;
        for (var axis = 0; axis < 3; axis++)
        {
            float from = origin[axis], way = direction[axis];
            if (way == 0)
            {
                if (from < Low[axis] || from > High[axis]) return false;
                continue;
            }
            float near = (Low[axis] - from) / way, far = (High[axis] - from) / way;
            if (near > far) (near, far) = (far, near);
            (enter, leave) = (MathF.Max(enter, near), MathF.Min(leave, far));
            if (enter > leave) return false;
        }
        distance = enter;
        return true;
    }

    /// <summary>Returns the box around this one after it was moved, turned or stretched.</summary>
    public Bounds Transformed(in Matrix4x4 placement)
    {
        if (!filled) return this;
        var centre = Vector3.Transform(Centre, placement);
        var reach = Extents;
        var x = Vector3.Abs(new Vector3(placement.M11, placement.M12, placement.M13)) * reach.X;
        var y = Vector3.Abs(new Vector3(placement.M21, placement.M22, placement.M23)) * reach.Y;
        var z = Vector3.Abs(new Vector3(placement.M31, placement.M32, placement.M33)) * reach.Z;
        return new(centre - x - y - z, centre + x + y + z);
    }
}

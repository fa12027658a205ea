using System.Numerics;
using Engine.Numerics;

namespace Engine.Graphics;

/// <summary>The space that a picture shows, as six planes that face inwards.</summary>
public readonly struct Frustum
{
    private readonly Vector4 left, right, low, high, near, far;

    public Frustum(in Matrix4x4 toPicture)
    {
        var columns = Matrix4x4.Transpose(toPicture);
        var (x, y, z, w) = (Row(columns, 0), Row(columns, 1), Row(columns, 2), Row(columns, 3));
        // A point is in the picture when x and y lie between -w and w, and z between 0 and w. Each of these six limits is a plane.
        (left, right, low, high, near, far) = (w + x, w - x, w + y, w - y, z, w - z);

        static Vector4 Row(in Matrix4x4 matrix, int row) => new(matrix[row, 0], matrix[row, 1], matrix[row, 2], matrix[row, 3]);
    }

    /// <summary>False only when a box lies wholly beyond one of the planes.</summary>
    public bool Touches(in Bounds box)
    {
        if (box.IsEmpty) return false;
        Vector3 centre = box.Centre, extents = box.Extents;
        return Inside(left) && Inside(right) && Inside(low) && Inside(high) && Inside(near) && Inside(far);

        bool Inside(Vector4 plane)
        {
            Vector3 normal = new(plane.X, plane.Y, plane.Z);
            return Vector3.Dot(normal, centre) + plane.W >= -Vector3.Dot(Vector3.Abs(normal), extents);
        }
    }
}

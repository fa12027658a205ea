using System.Numerics;

namespace Content.Props;

/// <summary>Short names for matrices that place a part in a whole. In a product, the first one is applied first.</summary>
internal static class Matrices
{
    public static Matrix4x4 Sized(float size) => Matrix4x4.CreateScale(size);

    public static Matrix4x4 Sized(float x, float y, float z) => Matrix4x4.CreateScale(x, y, z);

    /// <summary>Rotation about the x axis, in radians.</summary>
    public static Matrix4x4 Pitched(float angle) => Matrix4x4.CreateRotationX(angle);

    /// <summary>Rotation about the y axis, in radians.</summary>
    public static Matrix4x4 Turned(float angle) => Matrix4x4.CreateRotationY(angle);

    /// <summary>Rotation about the z axis, in radians.</summary>
    public static Matrix4x4 Rolled(float angle) => Matrix4x4.CreateRotationZ(angle);

    public static Matrix4x4 Moved(float x, float y, float z) => Matrix4x4.CreateTranslation(x, y, z);

    public static Matrix4x4 Moved(Vector3 by) => Matrix4x4.CreateTranslation(by);
}

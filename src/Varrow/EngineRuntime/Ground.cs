using SharedKernel.Geometry;

namespace Varrow.EngineRuntime;

/// <summary>Distances and directions along the ground, as fighters on foot see them. Heights are ignored.</summary>
public static class Ground
{
    public static Vector3 Flat(Vector3 vector) => vector with { Y = 0 };

    public static float DistanceSquared(Vector3 a, Vector3 b)
    {
        float x = a.X - b.X, z = a.Z - b.Z;
        return x * x + z * z;
    }

    public static float Distance(Vector3 a, Vector3 b) => MathF.Sqrt(DistanceSquared(a, b));

    /// <summary>Returns the direction from one point to another, of length 1; zero when one stands above the other.</summary>
    public static Vector3 Direction(Vector3 from, Vector3 to) => Flat(to - from).Unit();

    /// <summary>Returns the level direction of a vector, of length 1, or the other one if it points almost straight up or down.</summary>
    public static Vector3 Heading(Vector3 direction, Vector3 fallback) =>
        Flat(direction) is var flat && flat.LengthSquared() > .001f ? flat.Unit() : fallback;

    /// <summary>Returns the angle of a direction in degrees, from forward towards the right: above -180, up to 180.</summary>
    public static float Yaw(Vector3 direction) => MathF.Atan2(direction.X, direction.Z) * Angles.ToDegrees;

    /// <summary>Returns the direction at this many degrees from forward towards the right.</summary>
    public static Vector3 Toward(float yaw)
    {
        var (sin, cos) = MathF.SinCos(yaw * Angles.ToRadians);
        return new(sin, 0, cos);
    }

    /// <summary>Returns the same place in the type that the rules use.</summary>
    public static GroundTargetPoint ToTarget(this Vector3 point) => new(point.X, point.Y, point.Z);

    public static Vector3 ToVector(this GroundTargetPoint point) => new((float)point.X, (float)point.Y, (float)point.Z);
}

using SharedKernel.Geometry;

namespace Varrow.EngineRuntime;

/// <summary>Distances and directions as fighters on foot see them: along the ground, whatever the height.</summary>
public static class Ground
{
    public static Vector3 Flat(Vector3 vector) => vector with { Y = 0 };

    public static float DistanceSquared(Vector3 a, Vector3 b)
    {
        float x = a.X - b.X, z = a.Z - b.Z;
        return x * x + z * z;
    }

    public static float Distance(Vector3 a, Vector3 b) => MathF.Sqrt(DistanceSquared(a, b));

    /// <summary>The way from one point to another, of length 1; zero when one stands above the other.</summary>
    public static Vector3 Direction(Vector3 from, Vector3 to) => Flat(to - from).Unit();

    /// <summary>The level direction of a way, of length 1; the other one when it leads hardly anywhere but up or down.</summary>
    public static Vector3 Heading(Vector3 way, Vector3 otherwise) => Flat(way) is var flat && flat.LengthSquared() > .001f ? flat.Unit() : otherwise;

    /// <summary>How many degrees a way leads from forward towards the right: above -180, up to 180.</summary>
    public static float Yaw(Vector3 way) => MathF.Atan2(way.X, way.Z) * Angles.ToDegrees;

    /// <summary>The direction that lies so many degrees from forward towards the right.</summary>
    public static Vector3 Toward(float yaw)
    {
        var (sin, cos) = MathF.SinCos(yaw * Angles.ToRadians);
        return new(sin, 0, cos);
    }

    /// <summary>The same place in the words of the rules.</summary>
    public static GroundTargetPoint ToTarget(this Vector3 point) => new(point.X, point.Y, point.Z);

    public static Vector3 ToVector(this GroundTargetPoint point) => new((float)point.X, (float)point.Y, (float)point.Z);
}

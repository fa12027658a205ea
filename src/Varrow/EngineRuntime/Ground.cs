using SharedKernel.Geometry;

namespace Varrow.EngineRuntime;

/// <summary>Distances and directions as fighters on foot see them: along the ground, whatever the height.</summary>
public static class Ground
{
    /// <summary>Shorter than this, a way along a slope is no direction.</summary>
    private const float Nothing = 1e-6f;

    public static Vector3 Flat(Vector3 vector) => vector with { Y = 0 };

    public static float DistanceSquared(Vector3 a, Vector3 b)
    {
        float x = a.X - b.X, z = a.Z - b.Z;
        return x * x + z * z;
    }

    public static float Distance(Vector3 a, Vector3 b) => MathF.Sqrt(DistanceSquared(a, b));

    /// <summary>The way from one point to another, of length 1; zero when one stands above the other.</summary>
    public static Vector3 Direction(Vector3 from, Vector3 to) => Flat(to - from).Unit();

    /// <summary>Turns somebody to look along a slope, standing upright on it; false for a direction straight up or down.</summary>
    public static bool TryFacing(Vector3 direction, Vector3 normal, out Quaternion facing)
    {
        var upright = normal.Unit();
        var along = direction.Along(upright);
        var found = along.LengthSquared() >= Nothing;
        facing = found ? Turns.Look(along, upright == Vector3.Zero ? Vector3.UnitY : upright) : Quaternion.Identity;
        return found;
    }

    /// <summary>The same place in the words of the rules.</summary>
    public static GroundTargetPoint ToTarget(this Vector3 point) => new(point.X, point.Y, point.Z);

    public static Vector3 ToVector(this GroundTargetPoint point) => new((float)point.X, (float)point.Y, (float)point.Z);
}

using System.Numerics;

namespace Engine.Numerics;

/// <summary>
/// Calculates with rotations. In a product the right factor is applied first. Turning about up leads from forward to the right, about
/// right from forward down.
/// </summary>
public static class Rotations
{
    /// <summary>Dot product above which two rotations count as the same.</summary>
    private const float Same = .999999f;

    /// <summary>Returns a rotation by degrees about an axis, which may have any length.</summary>
    public static Quaternion About(Vector3 axis, float degrees) =>
        Quaternion.CreateFromAxisAngle(axis.Unit(), degrees * Angles.ToRadians);

    /// <summary>Returns a rotation by degrees about right, up and forward: the roll comes first, then the pitch, the yaw last.</summary>
    public static Quaternion Euler(float pitch, float yaw, float roll) =>
        Quaternion.CreateFromYawPitchRoll(yaw * Angles.ToRadians, pitch * Angles.ToRadians, roll * Angles.ToRadians);

    public static Quaternion Euler(Vector3 angles) => Euler(angles.X, angles.Y, angles.Z);

    /// <summary>Returns pitch, yaw and roll of a rotation, each from 0 up to 360.</summary>
    public static Vector3 Euler(this Quaternion turn)
    {
        Vector3 right = Vector3.Transform(Vector3.UnitX, turn), up = Vector3.Transform(Vector3.UnitY, turn),
            forward = Vector3.Transform(Vector3.UnitZ, turn);
        var flat = MathF.Sqrt(forward.X * forward.X + forward.Z * forward.Z);
        var pitch = MathF.Atan2(-forward.Y, flat);
        // Straight up or down yaw and roll are one and the same turn: all of it counts as yaw.
        var (yaw, roll) = flat > 1e-4f
            ? (MathF.Atan2(forward.X, forward.Z), MathF.Atan2(right.Y, up.Y))
            : (MathF.Atan2(-right.Z, right.X), 0);
        var angles = new Vector3(pitch, yaw, roll) * Angles.ToDegrees;
        return new(Angles.Positive(angles.X), Angles.Positive(angles.Y), Angles.Positive(angles.Z));
    }

    /// <summary>
    /// Returns the rotation that looks along a direction with the head toward up; the identity when the direction has no length.
    /// </summary>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        forward = forward.Unit();
        if (forward == Vector3.Zero) return Quaternion.Identity;
        var right = Vector3.Cross(up, forward).Unit();
        if (right == Vector3.Zero) return FromTo(Vector3.UnitZ, forward);
        var top = Vector3.Cross(forward, right);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(new(
            right.X, right.Y, right.Z, 0, top.X, top.Y, top.Z, 0, forward.X, forward.Y, forward.Z, 0, 0, 0, 0, 1)));
    }

    public static Quaternion Look(Vector3 forward) => Look(forward, Vector3.UnitY);

    /// <summary>Returns the shortest rotation from one direction to another; for opposite ones, some half turn.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        (from, to) = (from.Unit(), to.Unit());
        if (from == Vector3.Zero || to == Vector3.Zero) return Quaternion.Identity;
        var dot = Vector3.Dot(from, to);
        if (dot > -.99999f) return Quaternion.Normalize(new(Vector3.Cross(from, to), 1 + dot));
        var axis = Vector3.Cross(MathF.Abs(from.X) < .7f ? Vector3.UnitX : Vector3.UnitY, from).Unit();
        return new(axis, 0);
    }

    /// <summary>Returns the degrees between two rotations, 0 to 180.</summary>
    public static float Between(Quaternion a, Quaternion b)
    {
        var dot = MathF.Min(MathF.Abs(Quaternion.Dot(a, b)), 1);
        return dot > Same ? 0 : 2 * MathF.Acos(dot) * Angles.ToDegrees;
    }

    /// <summary>Turns to the goal by at most the given degrees, and lands on it exactly.</summary>
    public static Quaternion Toward(Quaternion from, Quaternion to, float degrees)
    {
        var way = Between(from, to);
        return way <= degrees ? to : Quaternion.Slerp(from, to, degrees / way);
    }
}

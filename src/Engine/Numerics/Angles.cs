using System.Numerics;

namespace Engine.Numerics;

/// <summary>Calculates with angles in degrees.</summary>
public static class Angles
{
    /// <summary>Factor that turns degrees into radians.</summary>
    public const float ToRadians = MathF.PI / 180;

    /// <summary>Factor that turns radians into degrees.</summary>
    public const float ToDegrees = 180 / MathF.PI;

    /// <summary>Returns the same angle from 0 up to 360.</summary>
    public static float Positive(float angle)
    {
        var rest = angle - MathF.Floor(angle / 360) * 360;
        return rest < 360 ? rest : 0;
    }

    /// <summary>Returns the shortest turn from one angle to another: more than -180, up to 180.</summary>
    public static float Shortest(float from, float to)
    {
        var way = Positive(to - from);
        return way > 180 ? way - 360 : way;
    }

    /// <summary>Moves the shortest way to the goal, by no more than the step, and lands on it exactly.</summary>
    public static float Toward(float from, float to, float step)
    {
        var way = Shortest(from, to);
        return MathF.Abs(way) <= step ? to : from + MathF.CopySign(step, way);
    }

    /// <summary>Returns the angle between two directions, 0 to 180; 0 when one of them has hardly any length.</summary>
    public static float Between(Vector3 a, Vector3 b)
    {
        var lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1, 1)) * ToDegrees;
    }

    /// <summary>Returns the angle between two directions, with the sign of the turn about the axis that leads from one to the other.</summary>
    public static float Signed(Vector3 from, Vector3 to, Vector3 axis) =>
        MathF.CopySign(Between(from, to), Vector3.Dot(axis, Vector3.Cross(from, to)));
}

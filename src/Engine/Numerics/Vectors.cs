using System.Globalization;
using System.Numerics;

namespace Engine.Numerics;

/// <summary>Calculates with directions and points.</summary>
public static class Vectors
{
    /// <summary>Length below which a direction counts as none.</summary>
    private const float Nothing = 1e-5f;

    /// <summary>Returns the same direction with length 1, or zero when there is hardly any length.</summary>
    public static Vector3 Unit(this Vector3 vector)
    {
        var length = vector.Length();
        return length > Nothing ? vector / length : Vector3.Zero;
    }

    public static Vector2 Unit(this Vector2 vector)
    {
        var length = vector.Length();
        return length > Nothing ? vector / length : Vector2.Zero;
    }

    /// <summary>Returns the same direction, no longer than the limit.</summary>
    public static Vector3 ClampLength(this Vector3 vector, float length)
    {
        var actual = vector.Length();
        return actual > length ? vector * (length / actual) : vector;
    }

    public static Vector2 ClampLength(this Vector2 vector, float length)
    {
        var actual = vector.Length();
        return actual > length ? vector * (length / actual) : vector;
    }

    /// <summary>Returns the part of a vector that lies in the plane across the normal, which has length 1.</summary>
    public static Vector3 Along(this Vector3 vector, Vector3 normal) => vector - normal * Vector3.Dot(vector, normal);

    /// <summary>Returns the numbers of a vector in brackets, with this many decimals.</summary>
    public static string Format(this Vector3 vector, int decimals = 2) => Format(decimals, vector.X, vector.Y, vector.Z);

    public static string Format(this Vector2 vector, int decimals = 2) => Format(decimals, vector.X, vector.Y);

    /// <summary>Whether two points or directions are the same but for rounding.</summary>
    public static bool Near(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < 1e-10f;

    /// <summary>Whether two colours, or other vectors of four, are the same but for rounding.</summary>
    public static bool Near(Vector4 a, Vector4 b) => Vector4.DistanceSquared(a, b) < 1e-10f;

    /// <summary>Turns from one direction to the other while the length changes evenly, for a share from 0 to 1.</summary>
    public static Vector3 Swing(Vector3 from, Vector3 to, float share)
    {
        share = Math.Clamp(share, 0, 1);
        float near = from.Length(), far = to.Length();
        if (near <= Nothing || far <= Nothing) return Vector3.Lerp(from, to, share);
        var turn = Quaternion.Slerp(Quaternion.Identity, Rotations.FromTo(from, to), share);
        return Vector3.Transform(from, turn) * (float.Lerp(near, far, share) / near);
    }

    /// <summary>Returns a point of the Bézier curve that leaves the start toward the first handle and reaches the end from the second.</summary>
    public static Vector3 Bezier(Vector3 start, Vector3 firstHandle, Vector3 secondHandle, Vector3 end, float share)
    {
        var rest = 1 - share;
        return start * (rest * rest * rest) + firstHandle * (3 * rest * rest * share)
            + secondHandle * (3 * rest * share * share) + end * (share * share * share);
    }

    private static string Format(int decimals, params ReadOnlySpan<float> numbers)
    {
        List<string> texts = [];
        foreach (var number in numbers) texts.Add(number.ToString($"F{decimals}", CultureInfo.InvariantCulture));
        return $"({string.Join(", ", texts)})";
    }
}

using System.Numerics;

namespace Engine.Physics;

/// <summary>Calculates with convex shapes.</summary>
internal static class Shapes
{
    /// <summary>Metres below which two surfaces touch, and no direction leads from one to the other any more.</summary>
    public const float Touching = 1e-4f;

    /// <summary>The share of its way by which a probe must come nearer, or it only brushes past.</summary>
    private const float Grazing = 1e-4f;

    /// <summary>
    /// Moves a probe until it touches. The distance to a convex shape never curves inward, so each step along its slope ends short of
    /// the surface, and a few of them arrive.
    /// </summary>
    /// <param name="probe">The probe, relative to the shape's place.</param>
    /// <param name="fromInside">Whether a shape that is already touched counts, as long as the way leads further into it.</param>
    public static bool Cast<T>(
        in T shape, in Probe probe, Vector3 direction, float length, bool fromInside, out float distance, out Gap gap)
        where T : struct, IShape
    {
        distance = 0;
        gap = shape.Near(probe.Centre, probe.Half);
        var distanceLeft = gap.Distance - probe.Radius;
        if (distanceLeft <= 0 && !fromInside) return false;
        for (var step = 0; step < 24; step++)
        {
            var closing = -Vector3.Dot(gap.Normal, direction);
            if (closing < Grazing) return false;
            if (distanceLeft <= Touching) return true;
            distance += distanceLeft / closing;
            if (distance > length) return false;
            gap = shape.Near(probe.Centre + direction * distance, probe.Half);
            distanceLeft = gap.Distance - probe.Radius;
        }
        // A probe that isn't quite there after all these steps counts as touching if it is very near.
        return distanceLeft <= Touching * 10;
    }

    /// <summary>
    /// Returns the nearest places of two lines, each as a share from -1 to 1 of the way from its middle to its end. Places are relative
    /// to the second line's middle.
    /// </summary>
    public static (float First, float Second) Nearest(Vector3 centre, Vector3 half, Vector3 other)
    {
        float firstSquared = half.LengthSquared(), secondSquared = other.LengthSquared();
        float firstDot = Vector3.Dot(half, centre), secondDot = Vector3.Dot(other, centre);
        if (secondSquared < 1e-12f) return (firstSquared < 1e-12f ? 0 : Math.Clamp(-firstDot / firstSquared, -1, 1), 0);
        if (firstSquared < 1e-12f) return (0, Math.Clamp(secondDot / secondSquared, -1, 1));
        var dot = Vector3.Dot(half, other);
        var determinant = firstSquared * secondSquared - dot * dot;
        // Lines that run side by side are equally near all along, so the middle of the first will do.
        var first = determinant > 1e-6f * firstSquared * secondSquared
            ? Math.Clamp((dot * secondDot - firstDot * secondSquared) / determinant, -1, 1)
            : 0;
        var second = (dot * first + secondDot) / secondSquared;
        if (MathF.Abs(second) <= 1) return (first, second);
        second = Math.Clamp(second, -1, 1);
        return (Math.Clamp((dot * second - firstDot) / firstSquared, -1, 1), second);
    }
}

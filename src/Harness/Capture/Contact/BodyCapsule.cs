using System.Numerics;

namespace Harness.Capture;

/// <summary>The capsule in which a body is solid. Gaps are metres from its surface, and negative inside.</summary>
public readonly record struct BodyCapsule(Vector3 Low, Vector3 High, float Radius)
{
    private const int Steps = 10;

    public static BodyCapsule Of(CharacterBody body)
    {
        var scale = body.Transform.Scale;
        var radius = body.Radius * MathF.Max(scale.X, scale.Z);
        var halfAxis = MathF.Max(scale.Y * body.Height / 2 - radius, 0) * Vector3.UnitY;
        var centre = body.Transform.PointToWorld(body.Centre);
        return new(centre - halfAxis, centre + halfAxis, radius);
    }

    public float Gap(Vector3 point)
    {
        var axis = High - Low;
        var along = axis.LengthSquared() > 1e-6f ? Math.Clamp(Vector3.Dot(point - Low, axis) / axis.LengthSquared(), 0, 1) : 0;
        return Vector3.Distance(point, Low + along * axis) - Radius;
    }

    /// <summary>Returns the smallest gap to any part of a blade.</summary>
    public float Gap(Vector3 hilt, Vector3 tip)
    {
        var smallest = float.PositiveInfinity;
        for (var i = 0; i <= Steps; i++) smallest = MathF.Min(smallest, Gap(Vector3.Lerp(hilt, tip, i / (float)Steps)));
        return smallest;
    }
}

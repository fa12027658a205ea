using System.Numerics;

namespace Engine.Physics;

/// <summary>Everything within a radius of a line: a capsule, or a sphere when the line has no length.</summary>
internal readonly record struct RoundShape(Vector3 Half, float Radius) : IShape
{
    public Gap Near(Vector3 centre, Vector3 half)
    {
        var (probeShare, ownShare) = Shapes.Nearest(centre, half, Half);
        var core = Half * ownShare;
        var way = centre + half * probeShare - core;
        var distance = way.Length();
        var normal = distance > 1e-6f ? way / distance : Vector3.UnitX;
        return new(distance - Radius, normal, core + normal * Radius);
    }
}

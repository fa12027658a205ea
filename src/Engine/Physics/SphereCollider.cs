using System.Numerics;

namespace Engine.Physics;

/// <summary>A ball. On an object that is stretched unevenly it stays round and takes the longest side.</summary>
public sealed class SphereCollider : RoundCollider
{
    private protected override RoundShape Measure(Transform at)
    {
        var scale = at.Scale;
        return new(Vector3.Zero, Radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)));
    }
}

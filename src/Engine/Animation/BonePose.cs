using System.Numerics;

namespace Engine.Animation;

/// <summary>A bone's position and rotation relative to its parent.</summary>
public readonly record struct BonePose(Vector3 Position, Quaternion Rotation)
{
    public static BonePose Between(in BonePose from, in BonePose to, float share) =>
        new(Vector3.Lerp(from.Position, to.Position, share), Quaternion.Lerp(from.Rotation, to.Rotation, share));
}

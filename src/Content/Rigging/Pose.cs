using System.Numerics;

namespace Content.Rigging;

/// <summary>Rotation of each bone relative to its parent, and how far the hips have moved from their rest place.</summary>
public sealed class Pose
{
    public Quaternion[] Rotations { get; } = [.. Enumerable.Repeat(Quaternion.Identity, Skeleton.Bones)];

    public Vector3 HipsShift { get; set; }
}

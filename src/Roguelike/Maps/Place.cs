namespace Roguelike.Maps;

/// <summary>A position and a rotation. Converts points of the world to the frame of reference that they span.</summary>
public readonly record struct Place(Vector3 Position, Quaternion Rotation)
{
    public static Place Origin => new(Vector3.Zero, Quaternion.Identity);

    public Vector3 ToLocal(Vector3 world) => Vector3.Transform(world - Position, Quaternion.Conjugate(Rotation));
}

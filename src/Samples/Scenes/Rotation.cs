namespace Samples.Scenes;

/// <summary>Turns its object around its own upright axis.</summary>
public sealed class Rotation : Component
{
    /// <summary>Degrees a second.</summary>
    public float Speed { get; set; }

    protected override void OnUpdate() => Transform.LocalRotation *= Rotations.About(Vector3.UnitY, Speed * Clock.Delta);
}

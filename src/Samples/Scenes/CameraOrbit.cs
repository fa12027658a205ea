namespace Samples.Scenes;

/// <summary>Circles around a target at a constant height, and looks at it.</summary>
public sealed class CameraOrbit : Component
{
    private float currentAngle;

    public Transform? Target { get; set; }

    /// <summary>Metres from the target, over the ground.</summary>
    public float Distance { get; set; } = 10;

    /// <summary>Radians a second. The default is one and a half rounds, which is fast.</summary>
    public float OrbitSpeed { get; set; } = 10;

    protected override void OnUpdate()
    {
        if (Target == null) return;
        currentAngle = (currentAngle + OrbitSpeed * Clock.Delta) % MathF.Tau;
        var (sin, cos) = MathF.SinCos(currentAngle);
        var position = Target.Position + new Vector3(cos, 0, sin) * Distance;
        Transform.Position = position with { Y = Transform.Position.Y };
        Transform.Rotation = Rotations.Look(Target.Position - Transform.Position);
    }
}

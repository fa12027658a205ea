namespace Engine.Physics;

/// <summary>A capsule that stands along the object's own up.</summary>
public sealed class CapsuleCollider : RoundCollider
{
    private float height = 2;

    /// <summary>Height from end to end, caps included.</summary>
    public float Height
    {
        get => height;
        set
        {
            height = value;
            MarkChanged();
        }
    }

    private protected override RoundShape Measure(Transform at)
    {
        var scale = at.Scale;
        var radius = Radius * MathF.Max(scale.X, scale.Z);
        return new(at.Up * MathF.Max(height * scale.Y / 2 - radius, 0), radius);
    }
}

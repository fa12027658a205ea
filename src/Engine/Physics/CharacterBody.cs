using System.Numerics;

namespace Engine.Physics;

/// <summary>
/// An upright capsule that walks: it slides along what is solid, climbs steps and slopes, and is solid itself. It stops others
/// and is stopped, but never pushes and is never pushed. Falling is the caller's business.
/// </summary>
[OnlyOne]
public sealed partial class CharacterBody : RoundCollider
{
    private float height = 2;

    /// <summary>From end to end, caps included; grows with the object.</summary>
    public float Height
    {
        get => height;
        set
        {
            height = value;
            Disturb();
        }
    }

    /// <summary>How deep something may press into it without being in its way.</summary>
    public float Skin { get; set; } = .01f;

    /// <summary>The highest edge that it steps onto.</summary>
    public float StepHeight { get; set; } = .3f;

    /// <summary>The steepest ground that carries it, in degrees.</summary>
    public float SteepestSlope { get; set; } = 50;

    /// <summary>Whether the last move ended on something.</summary>
    public bool IsGrounded { get; private set; }

    /// <summary>How fast the last move really was, in metres per second of game time.</summary>
    public Vector3 Velocity { get; private set; }

    protected override void OnEnable()
    {
        base.OnEnable();
        Space.Add(this);
    }

    protected override void OnDisable()
    {
        Space.Remove(this);
        base.OnDisable();
        (IsGrounded, Velocity) = (false, default);
    }

    // Upright whatever way the object leans: a body that bows to its foe keeps its place.
    private protected override RoundShape Measure(Transform at)
    {
        var scale = at.Scale;
        var radius = Radius * MathF.Max(scale.X, scale.Z);
        return new(Space.Up * MathF.Max(height * scale.Y / 2 - radius, 0), radius);
    }
}

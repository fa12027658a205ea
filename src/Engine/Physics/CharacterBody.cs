using System.Numerics;
using Engine.Numerics;

namespace Engine.Physics;

/// <summary>
/// An upright capsule that walks: it slides along solid things, climbs steps and slopes, and is solid itself. It stops others and is
/// stopped, but never pushes and is never pushed. Falling is up to the caller.
/// </summary>
[OnlyOne]
public sealed partial class CharacterBody : RoundCollider
{
    /// <summary>Height in metres of the highest edge that the body steps onto.</summary>
    private const float StepHeight = .3f;

    /// <summary>How far the steepest ground that carries the body faces up, 1 being level: it rises by 50 degrees.</summary>
    private static readonly float LeastLift = MathF.Cos(50 * Angles.ToRadians);

    private float height = 2;

    /// <summary>Height from end to end, caps included; grows with the object.</summary>
    public float Height
    {
        get => height;
        set
        {
            height = value;
            MarkChanged();
        }
    }

    /// <summary>Metres that something may press into the body without being in its way.</summary>
    public float Skin => .01f;

    /// <summary>Whether something carried the body at the end of the last move.</summary>
    public bool IsGrounded { get; private set; }

    /// <summary>The true velocity of the last move, in metres per second of game time.</summary>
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

    // The capsule stays upright whatever way the object leans, so that a body which bows to its foe keeps its place.
    private protected override RoundShape Measure(Transform at)
    {
        var scale = at.Scale;
        var radius = Radius * MathF.Max(scale.X, scale.Z);
        return new(Space.Up * MathF.Max(height * scale.Y / 2 - radius, 0), radius);
    }
}

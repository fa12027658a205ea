namespace Roguelike.Foes;

/// <summary>How bodies walk: along the ground at a given velocity, and down under gravity.</summary>
public struct BodyWalking
{
    private float fallSpeed;
    private Vector3 currentVelocity;
    private int lastStep;

    /// <summary>Metres a second by which the speed can change in each second.</summary>
    private const float Acceleration = 25;

    /// <summary>Squared length below which a direction doesn't turn a body.</summary>
    private const float MinTurnSquared = .01f;

    public static void Turn(Transform who, Vector3 direction, float degreesPerSecond)
    {
        direction.Y = 0;
        if (direction.LengthSquared() < MinTurnSquared) return;
        who.Rotation = Rotations.Toward(who.Rotation, Rotations.Look(direction), degreesPerSecond * Clock.Delta);
    }

    /// <summary>
    /// Walks like a body that no player controls: it takes time to reach its speed and to change its direction. If it changed at once,
    /// its feet would slide.
    /// </summary>
    public void WalkSmoothly(CharacterBody? body, Vector3 velocity)
    {
        // A body that didn't walk in the last frame starts from rest.
        if (Clock.Frame - lastStep > 1) currentVelocity = default;
        var change = velocity - currentVelocity;
        var maxChange = Acceleration * Clock.Delta;
        currentVelocity = change.Length() <= maxChange ? velocity : currentVelocity + change.Unit() * maxChange;
        lastStep = Clock.Frame;
        Walk(body, currentVelocity);
    }

    /// <summary>Walks for one frame at exactly this velocity.</summary>
    public void Walk(CharacterBody? body, Vector3 velocity)
    {
        if (body == null) return;
        // On the ground a slight fall keeps the body in touch with it, also downhill.
        fallSpeed = body.IsGrounded ? -1 : fallSpeed + PhysicsSpace.Main.Gravity.Y * Clock.Delta;
        body.Move((velocity + Vector3.UnitY * fallSpeed) * Clock.Delta);
    }
}

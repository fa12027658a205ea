namespace Roguelike.Foes;

/// <summary>How bodies walk: along the ground at a wished velocity, and down under gravity.</summary>
public struct Footing
{
    private float falling;
    private Vector3 pace;
    private int lastStep;

    /// <summary>Metres a second by which the speed can change in each second.</summary>
    private const float Spring = 25;

    /// <summary>Squared length below which a direction doesn't turn a body.</summary>
    private const float Hardly = .01f;

    public static void Turn(Transform who, Vector3 direction, float degreesPerSecond)
    {
        direction.Y = 0;
        if (direction.LengthSquared() < Hardly) return;
        who.Rotation = Rotations.Toward(who.Rotation, Rotations.Look(direction), degreesPerSecond * Clock.Delta);
    }

    /// <summary>
    /// Walks like a body that no player controls: it takes time to reach its speed and to change its direction. If it changed at once,
    /// its feet would slide.
    /// </summary>
    public void Stride(CharacterBody? body, Vector3 velocity)
    {
        if (Clock.Frame - lastStep > 1) pace = default;
        var (missing, most) = (velocity - pace, Spring * Clock.Delta);
        pace = missing.Length() <= most ? velocity : pace + missing.Unit() * most;
        lastStep = Clock.Frame;
        Walk(body, pace);
    }

    public void Walk(CharacterBody? body, Vector3 velocity)
    {
        if (body == null) return;
        falling = body.IsGrounded ? -1 : falling + PhysicsSpace.Main.Gravity.Y * Clock.Delta;
        body.Move((velocity + Vector3.UnitY * falling) * Clock.Delta);
    }
}

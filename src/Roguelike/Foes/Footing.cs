namespace Roguelike.Foes;

/// <summary>How everyone goes on foot: along the ground as he wishes, and down as fast as he falls.</summary>
public struct Footing
{
    private float falling;
    private Vector3 pace;
    private int lastStep;

    /// <summary>Metres a second that legs gain in a second.</summary>
    private const float Spring = 25;

    /// <summary>Shorter than this, by the square, a direction is no reason to turn.</summary>
    private const float Hardly = .01f;

    public static void Turn(Transform who, Vector3 direction, float degreesPerSecond)
    {
        direction.Y = 0;
        if (direction.LengthSquared() < Hardly) return;
        who.Rotation = Turns.Toward(who.Rotation, Turns.Look(direction), degreesPerSecond * Clock.Delta);
    }

    /// <summary>
    /// Walks like somebody whom no player's hand drives: he comes to his speed first, and has to give it up to go elsewhere. Legs that are
    /// at full speed at once, or the other way round, can only slide.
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
        falling = body.IsGrounded ? -1 : falling + Space.Main.Gravity.Y * Clock.Delta;
        body.Move((velocity + Vector3.UnitY * falling) * Clock.Delta);
    }
}

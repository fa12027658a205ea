namespace Roguelike.Foes;

/// <summary>How everyone goes on foot: along the ground as he wishes, and down as fast as he falls.</summary>
public struct Footing
{
    private float falling;

    /// <summary>Shorter than this, by the square, a direction is no reason to turn.</summary>
    private const float Hardly = .01f;

    public static void Turn(Transform who, Vector3 direction, float degreesPerSecond)
    {
        direction.Y = 0;
        if (direction.LengthSquared() < Hardly) return;
        who.Rotation = Turns.Toward(who.Rotation, Turns.Look(direction), degreesPerSecond * Clock.Delta);
    }

    public void Walk(CharacterBody? body, Vector3 velocity)
    {
        if (body == null) return;
        falling = body.IsGrounded ? -1 : falling + Space.Main.Gravity.Y * Clock.Delta;
        body.Move((velocity + Vector3.UnitY * falling) * Clock.Delta);
    }
}

namespace Roguelike.Feel;

/// <summary>Lets blows push a body along the ground, and remembers the last blow for the effects that depend on it.</summary>
[OnlyOne]
public sealed class KnockbackReceiver : Component
{
    private const float PushSeconds = .18f;

    private CharacterBody? mover;
    private Routine? active;

    /// <summary>Share of a push that moves the body; 0 for a body that can't be pushed.</summary>
    public float MassFactor { get; private set; } = 1;

    /// <summary>Game time of the last blow that pushed the body, even if it didn't move. At first it lies far back.</summary>
    public double LastHitTime { get; private set; } = -99;

    public Vector3 LastHitDirection { get; private set; }

    public void SetMassFactor(float value) => MassFactor = Math.Clamp(value, 0, 1);

    public void ApplyKnockback(Vector3 direction, float distance)
    {
        direction.Y = 0;
        if (direction.LengthSquared() <= .001f) return;
        direction = direction.Unit();
        (LastHitDirection, LastHitTime) = (direction, Clock.Now);
        if (!IsActiveAndEnabled || mover == null || !mover.Enabled || MassFactor <= 0) return;
        active?.Stop();
        active = Run(Push(direction * (distance * MassFactor / PushSeconds)));
    }

    protected override void OnCreate() => mover = Get<CharacterBody>();

    private IEnumerator<Wait> Push(Vector3 velocity)
    {
        for (var secondsLeft = PushSeconds; secondsLeft > 0 && mover != null && mover.Enabled;)
        {
            var step = MathF.Min(Clock.Delta, secondsLeft);
            mover.Move(velocity * step);
            secondsLeft -= step;
            yield return Wait.Frame;
        }
    }
}

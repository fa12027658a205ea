namespace Roguelike.Feel;

/// <summary>Lets blows push a body over the ground.</summary>
[OnlyOne]
public sealed partial class KnockbackReceiver : Component
{
    public float MassFactor { get; private set; } = 1;

    public float LastHitTime { get; private set; } = float.NegativeInfinity;

    public Vector3 LastHitDirection { get; private set; }

    public void ApplyKnockback(Vector3 direction, float distance) { }

    public void SetMassFactor(float value) => MassFactor = Math.Clamp(value, 0, 1);
}

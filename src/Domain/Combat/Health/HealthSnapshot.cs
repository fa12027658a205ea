namespace Domain.Combat.Health;

/// <summary>A fighter's current health and its maximum.</summary>
public readonly record struct HealthSnapshot
{
    public HealthSnapshot(float current, float maximum)
    {
        if (!float.IsFinite(current) || current < 0)
            throw new ArgumentOutOfRangeException(nameof(current), "Current health must be finite and non-negative.");
        if (!float.IsFinite(maximum) || maximum < 0)
            throw new ArgumentOutOfRangeException(nameof(maximum), "Maximum health must be finite and non-negative.");
        if (current > maximum)
            throw new ArgumentOutOfRangeException(nameof(current), "Current health cannot exceed maximum health.");
        (Current, Maximum) = (current, maximum);
    }

    public float Current { get; }

    public float Maximum { get; }

    public bool IsDead => Current <= 0 || Maximum <= 0;

    /// <summary>Share of the maximum that is left, from 0 to 1.</summary>
    public float Normalized => Maximum <= 0 ? 0 : Current / Maximum;

    public override int GetHashCode() => FieldHash.Of(Current.GetHashCode(), Maximum.GetHashCode());
}

/// <summary>Lets other code read a fighter's health and learn of every change.</summary>
public interface IHealthReadModelSource
{
    HealthSnapshot Snapshot { get; }

    event Action<HealthSnapshot>? Changed;
}

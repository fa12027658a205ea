namespace Domain.Combat.Health;

/// <summary>The result of an attempt to change a fighter's health.</summary>
public readonly record struct HealthChange
{
    private HealthChange(HealthChangeKind kind, HealthRejectionReason reason, HealthSnapshot before, HealthSnapshot after)
    {
        (Accepted, Kind, RejectionReason) = (kind != HealthChangeKind.Rejected, kind, reason);
        (Before, After, CurrentDelta) = (before, after, after.Current - before.Current);
    }

    public bool Accepted { get; }

    public HealthChangeKind Kind { get; }

    public HealthRejectionReason RejectionReason { get; }

    public HealthSnapshot Before { get; }

    public HealthSnapshot After { get; }

    public float CurrentDelta { get; }

    public bool IsInitialized => Kind != HealthChangeKind.Uninitialized;

    public override int GetHashCode() => FieldHash.Of(
        Accepted.GetHashCode(), (int)Kind, (int)RejectionReason,
        Before.GetHashCode(), After.GetHashCode(), CurrentDelta.GetHashCode());

    internal static HealthChange Refuse(HealthRejectionReason reason, HealthSnapshot state) =>
        reason is >= HealthRejectionReason.InvalidAmount and <= HealthRejectionReason.NoCapacity
            ? new(HealthChangeKind.Rejected, reason, state, state)
            : throw new ArgumentOutOfRangeException(nameof(reason), "A rejected health change requires a reason.");

    internal static HealthChange Accept(HealthChangeKind kind, HealthSnapshot before, HealthSnapshot after) =>
        kind is >= HealthChangeKind.Healed and <= HealthChangeKind.Reset
            ? new(kind, HealthRejectionReason.None, before, after)
            : throw new ArgumentOutOfRangeException(nameof(kind), "An accepted health change requires an accepted kind.");
}

public enum HealthChangeKind
{
    Uninitialized = 0,
    Rejected = 1,
    Healed = 2,
    Revived = 3,
    MaximumChanged = 4,
    Reset = 5,
}

public enum HealthRejectionReason
{
    None = 0,
    InvalidAmount = 1,
    TargetDead = 2,
    TargetAlive = 3,
    NoCapacity = 4,
}

using static Domain.Combat.Health.HealthChangeKind;
using static Domain.Combat.Health.HealthRejectionReason;

namespace Domain.Combat.Health;

/// <summary>The health of one fighter. A change that isn't possible is refused by its result and leaves the health as it was.</summary>
public sealed class Health
{
    private HealthSnapshot state;

    public Health(float maximum) => state = new(maximum, maximum);

    private Health(HealthSnapshot snapshot) => state = snapshot;

    public HealthSnapshot Snapshot => state;

    public static Health FromSnapshot(HealthSnapshot snapshot) => new(snapshot);

    public HealthChange Heal(float amount, HealingPolicy policy = HealingPolicy.AliveOnly)
    {
        if (policy is not (HealingPolicy.AliveOnly or HealingPolicy.AllowRevive))
            throw new ArgumentOutOfRangeException(nameof(policy));
        if (!IsAmount(amount)) return Refuse(InvalidAmount);
        if (policy == HealingPolicy.AliveOnly && state.IsDead) return Refuse(TargetDead);
        if (state.Maximum <= 0) return Refuse(NoCapacity);
        return SetHealth(state.Current <= 0 ? Revived : Healed, state.Current + amount, state.Maximum);
    }

    public HealthChange Revive(float currentHealth)
    {
        if (!state.IsDead) return Refuse(TargetAlive);
        if (!IsAmount(currentHealth)) return Refuse(InvalidAmount);
        if (state.Maximum <= 0) return Refuse(NoCapacity);
        return SetHealth(Revived, currentHealth, state.Maximum);
    }

    public HealthChange ChangeMaximum(float maximum, MaximumHealthPolicy policy)
    {
        if (policy is not (MaximumHealthPolicy.ClampCurrent or MaximumHealthPolicy.PreserveRatio))
            throw new ArgumentOutOfRangeException(nameof(policy));
        if (!float.IsFinite(maximum) || maximum < 0) return Refuse(InvalidAmount);
        var current = policy == MaximumHealthPolicy.PreserveRatio ? state.Normalized * maximum : state.Current;
        return SetHealth(MaximumChanged, current, maximum);
    }

    public HealthChange ResetToFull() => SetHealth(Reset, state.Maximum, state.Maximum);

    /// <summary>Takes off damage that has been resolved. Only <see cref="Damage.DamageService"/> may call it.</summary>
    internal HealthSnapshot CommitDamage(float appliedAmount)
    {
        if (!IsAmount(appliedAmount) || appliedAmount > state.Current)
            throw new InvalidOperationException("DamageService attempted an invalid health commit.");
        return state = new(state.Current - appliedAmount, state.Maximum);
    }

    private static bool IsAmount(float value) => float.IsFinite(value) && value > 0;

    private HealthChange Refuse(HealthRejectionReason reason) => HealthChange.Refuse(reason, state);

    private HealthChange SetHealth(HealthChangeKind kind, float current, float maximum)
    {
        var before = state;
        state = new(MathF.Min(current, maximum), maximum);
        return HealthChange.Accept(kind, before, state);
    }
}

/// <summary>Whether healing may revive the dead.</summary>
public enum HealingPolicy
{
    AliveOnly = 0,
    AllowRevive = 1,
}

/// <summary>How current health changes with its maximum.</summary>
public enum MaximumHealthPolicy
{
    ClampCurrent = 0,
    PreserveRatio = 1,
}

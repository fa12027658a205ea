using Domain.Combat.Health;

namespace Varrow.EngineRuntime;

/// <summary>Holds the one <see cref="Health"/> of a scene object.</summary>
[OnlyOne]
public sealed class HealthBindingComponent : Component
{
    private Health? health;

    public bool IsInitialized => health is not null;

    public Health State => health ?? throw new InvalidOperationException("HealthBindingComponent has not been initialized.");

    public HealthSnapshot Snapshot => State.Snapshot;

    /// <summary>Starts at full health. Does nothing when called again.</summary>
    public void Initialize(float maximum)
    {
        if (health is not null) return;
        if (!float.IsFinite(maximum) || maximum < 0) throw new ArgumentOutOfRangeException(nameof(maximum));
        health = new(maximum);
    }

    public HealthChange Heal(float amount, HealingPolicy policy) => State.Heal(amount, policy);

    public HealthChange ChangeMaximum(float maximum, MaximumHealthPolicy policy) => State.ChangeMaximum(maximum, policy);

    public HealthChange ResetToFull() => State.ResetToFull();

    public void ReplaceSnapshot(HealthSnapshot snapshot) => health = Health.FromSnapshot(snapshot);
}

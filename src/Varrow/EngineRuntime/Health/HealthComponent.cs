using Domain.Combat.Damage;
using Domain.Combat.Health;

namespace Varrow.EngineRuntime;

/// <summary>
/// The health of anything that can be hurt. Damage comes through the <see cref="DamageReceiverComponent"/>; here it is
/// announced. Whoever listens to a change sees a kill as an ordinary hit; death is told afterwards, by <see cref="OnDeath"/>.
/// </summary>
[OnlyOne]
public sealed class HealthComponent : Component, IHealthReadModelSource
{
    private Health? health;
    private float startingHealth = 100;
    private bool exposeAliveDuringNotification;

    public event Action<float>? OnHealthChanged;

    public event Action? OnDeath;

    public event Action<HealthSnapshot>? Changed;

    public float CurrentHealth => IsThere ? Snapshot.Current : 0;

    /// <summary>Before the object is created this is what it will start with.</summary>
    public float MaxHealth => health?.Snapshot.Maximum ?? startingHealth;

    /// <summary>The maximum to start with; templates set it.</summary>
    public float StartingHealth
    {
        set => startingHealth = value;
    }

    public float NormalizedHealth => IsThere ? Snapshot.Normalized : 0;

    public bool IsDead => !exposeAliveDuringNotification && IsThere && Snapshot.IsDead;

    public HealthSnapshot Snapshot => State.Snapshot;

    /// <summary>Full from the first look on.</summary>
    public Health State => health ??= new(float.IsFinite(startingHealth) ? MathF.Max(startingHealth, 0) : 0);

    /// <summary>Whoever is destroyed has no health and isn't dead either.</summary>
    private bool IsThere => health is not null && this != null;

    /// <summary>Adds health, also to the dead, who rise by it. Answers what was really added.</summary>
    public float Heal(float amount)
    {
        if (!float.IsFinite(amount) || amount <= 0) return 0;
        var change = State.Heal(amount, HealingPolicy.AllowRevive);
        Publish(change, publishNoCapacity: true);
        return change.CurrentDelta;
    }

    public void SetMaxHealth(float value, bool preserveHealthRatio)
    {
        if (!float.IsFinite(value)) return;
        var policy = preserveHealthRatio ? MaximumHealthPolicy.PreserveRatio : MaximumHealthPolicy.ClampCurrent;
        Publish(State.ChangeMaximum(MathF.Max(value, 0), policy));
    }

    public void SetCurrentAndMaxHealth(float current, float max)
    {
        if (!float.IsFinite(current) || !float.IsFinite(max)) return;
        var wasDead = Snapshot.IsDead;
        max = MathF.Max(max, 0);
        health = Health.FromSnapshot(new(Math.Clamp(current, 0, max), max));
        Announcement news = default;
        Notify(ref news, exposeAlive: false);
        if (!wasDead && Snapshot.IsDead) news.Tell(OnDeath);
        news.Finish();
    }

    public void ResetToFull() => Publish(State.ResetToFull());

    /// <summary>Takes over a state that the host has sent. Nobody dies of it here.</summary>
    public void ApplyReplicaSnapshot(HealthSnapshot snapshot)
    {
        health = Health.FromSnapshot(snapshot);
        Announcement news = default;
        news.Tell(Changed, snapshot);
        news.Finish();
    }

    /// <summary>Announces damage that has just been taken off this very health.</summary>
    public void PublishDamageResult(DamageResult result)
    {
        if (!result.IsInitialized) throw new InvalidOperationException("Cannot publish an uninitialized damage result.");
        if (result.Outcome is not (DamageOutcome.Applied or DamageOutcome.Lethal)) return;
        if (Snapshot.Current != result.HealthAfter)
            throw new InvalidOperationException("Damage result does not match the authoritative Health state.");
        var lethal = result.Outcome == DamageOutcome.Lethal;
        Announcement news = default;
        Notify(ref news, exposeAlive: lethal);
        if (lethal && Snapshot.IsDead) news.Tell(OnDeath);
        news.Finish();
    }

    protected override void OnCreate() => _ = State;

    private void Publish(HealthChange change, bool publishNoCapacity = false)
    {
        if (!change.IsInitialized) throw new InvalidOperationException("Cannot publish an uninitialized health change.");
        if (!change.Accepted && !(publishNoCapacity && change.RejectionReason == HealthRejectionReason.NoCapacity)) return;
        Announcement news = default;
        Notify(ref news, exposeAlive: false);
        news.Finish();
    }

    // A listener may heal and so start a notification inside this one, which keeps its own answer to "is it dead?".
    private void Notify(ref Announcement news, bool exposeAlive)
    {
        var before = exposeAliveDuringNotification;
        exposeAliveDuringNotification = exposeAlive;
        news.Tell(OnHealthChanged, CurrentHealth);
        news.Tell(Changed, Snapshot);
        exposeAliveDuringNotification = before;
    }
}

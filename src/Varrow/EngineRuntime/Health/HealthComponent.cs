using Domain.Combat.Damage;
using Domain.Combat.Health;

namespace Varrow.EngineRuntime;

/// <summary>
/// The health of any object that can be damaged. Damage comes through the <see cref="DamageReceiverComponent"/> and is announced here.
/// While a deadly change is announced, the object still counts as alive; <see cref="OnDeath"/> is raised afterwards.
/// </summary>
[OnlyOne]
[Requires(typeof(HealthBindingComponent))]
public sealed class HealthComponent : Component, IHealthReadModelSource
{
    private HealthBindingComponent? binding;
    private float maxHealth = 100;

    /// <summary>Whether the object counts as alive although its health is 0, since its death is still to be announced.</summary>
    private bool exposeAliveDuringNotification;

    public event Action<float>? OnHealthChanged;

    public event Action? OnDeath;

    public event Action<HealthSnapshot>? Changed;

    public float CurrentHealth => IsBound ? binding!.Snapshot.Current : 0;

    /// <summary>Maximum health. Before the object is created, this is the value that it will start with.</summary>
    public float MaxHealth => IsBound ? binding!.Snapshot.Maximum : maxHealth;

    /// <summary>Maximum health to start with, set by templates.</summary>
    public float StartingHealth
    {
        set => maxHealth = value;
    }

    public float NormalizedHealth => IsBound ? binding!.Snapshot.Normalized : 0;

    public bool IsDead => !exposeAliveDuringNotification && IsBound && binding!.Snapshot.IsDead;

    public HealthSnapshot Snapshot => Binding.Snapshot;

    public HealthBindingComponent Binding
    {
        get
        {
            var bound = ResolveBinding();
            if (bound.IsInitialized)
            {
                maxHealth = bound.Snapshot.Maximum;
                return bound;
            }
            maxHealth = float.IsFinite(maxHealth) ? MathF.Max(maxHealth, 0) : 0;
            bound.Initialize(maxHealth);
            return bound;
        }
    }

    /// <summary>Adds health, which also revives the dead. Returns the health that was really added.</summary>
    public float Heal(float amount)
    {
        if (!float.IsFinite(amount) || amount <= 0) return 0;
        var change = Binding.Heal(amount, HealingPolicy.AllowRevive);
        Publish(change, publishNoCapacity: true);
        return change.CurrentDelta;
    }

    public void SetMaxHealth(float value, bool preserveHealthRatio)
    {
        if (!float.IsFinite(value)) return;
        var policy = preserveHealthRatio ? MaximumHealthPolicy.PreserveRatio : MaximumHealthPolicy.ClampCurrent;
        var change = Binding.ChangeMaximum(MathF.Max(value, 0), policy);
        maxHealth = Binding.Snapshot.Maximum;
        Publish(change);
    }

    public void SetCurrentAndMaxHealth(float current, float max)
    {
        if (!float.IsFinite(current) || !float.IsFinite(max)) return;
        var wasDead = Binding.Snapshot.IsDead;
        max = MathF.Max(max, 0);
        Binding.ReplaceSnapshot(new(Math.Clamp(current, 0, max), max));
        maxHealth = max;
        ListenerCalls calls = default;
        Notify(ref calls, exposeAlive: false);
        if (!wasDead && Binding.Snapshot.IsDead) calls.Tell(OnDeath);
        calls.Finish();
    }

    /// <summary>Gives the object the health that it had earlier. What it lacks is no new wound to any <see cref="WoundWatch"/>.</summary>
    public void Restore(float current, float max)
    {
        // A changed maximum is never taken for a wound.
        var whole = MathF.Max(current, 1);
        SetCurrentAndMaxHealth(whole, whole);
        SetCurrentAndMaxHealth(current, max);
    }

    public void ResetToFull()
    {
        var change = Binding.ResetToFull();
        maxHealth = Binding.Snapshot.Maximum;
        Publish(change);
    }

    /// <summary>Sets a state that the host has sent. This never raises <see cref="OnDeath"/>.</summary>
    public void ApplyReplicaSnapshot(HealthSnapshot snapshot)
    {
        ResolveBinding().ReplaceSnapshot(snapshot);
        maxHealth = snapshot.Maximum;
        ListenerCalls calls = default;
        calls.Tell(Changed, snapshot);
        calls.Finish();
    }

    /// <summary>Announces damage that has just been taken off this health.</summary>
    public void PublishDamageResult(DamageResult result)
    {
        if (!result.IsInitialized) throw new InvalidOperationException("Cannot publish an uninitialized damage result.");
        if (result.Outcome is not (DamageOutcome.Applied or DamageOutcome.Lethal)) return;
        if (Binding.Snapshot.Current != result.HealthAfter)
            throw new InvalidOperationException("Damage result does not match the authoritative Health state.");
        var lethal = result.Outcome == DamageOutcome.Lethal;
        ListenerCalls calls = default;
        Notify(ref calls, exposeAlive: lethal);
        if (lethal && Binding.Snapshot.IsDead) calls.Tell(OnDeath);
        calls.Finish();
    }

    private bool IsBound => binding != null && binding.IsInitialized;

    protected override void OnCreate() => _ = Binding;

    private HealthBindingComponent ResolveBinding()
    {
        if (binding == null) binding = Add<HealthBindingComponent>();
        return binding;
    }

    /// <param name="publishNoCapacity">Whether listeners are also called when nothing was healed because the maximum is 0.</param>
    private void Publish(HealthChange change, bool publishNoCapacity = false)
    {
        if (!change.IsInitialized) throw new InvalidOperationException("Cannot publish an uninitialized health change.");
        if (!change.Accepted && !(publishNoCapacity && change.RejectionReason == HealthRejectionReason.NoCapacity)) return;
        ListenerCalls calls = default;
        Notify(ref calls, exposeAlive: false);
        calls.Finish();
    }

    // A listener may heal and so start a notification inside this one. Each of them keeps its own answer to whether the object is dead.
    private void Notify(ref ListenerCalls calls, bool exposeAlive)
    {
        var outerValue = exposeAliveDuringNotification;
        exposeAliveDuringNotification = exposeAlive;
        calls.Tell(OnHealthChanged, CurrentHealth);
        calls.Tell(Changed, Binding.Snapshot);
        exposeAliveDuringNotification = outerValue;
    }
}

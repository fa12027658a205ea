namespace Varrow.EngineRuntime;

/// <summary>Passes on the changes and the death of the health beside it.</summary>
[OnlyOne]
[Requires(typeof(HealthComponent))]
public sealed class HealthDeathObserverComponent : Component
{
    private HealthComponent? health;

    public event Action<float>? HealthChanged;

    public event Action? Died;

    public void EnsureBound()
    {
        if (health != null) return;
        health = Get<HealthComponent>();
        if (health == null) return;
        health.OnHealthChanged += RelayChange;
        health.OnDeath += RelayDeath;
    }

    protected override void OnCreate() => EnsureBound();

    protected override void OnDestroy()
    {
        if (health == null) return;
        health.OnHealthChanged -= RelayChange;
        health.OnDeath -= RelayDeath;
        health = null;
    }

    private void RelayChange(float current) => HealthChanged?.Invoke(current);

    private void RelayDeath() => Died?.Invoke();
}

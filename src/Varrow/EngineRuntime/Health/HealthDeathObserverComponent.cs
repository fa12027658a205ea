namespace Varrow.EngineRuntime;

/// <summary>Reports the death of the <see cref="HealthComponent"/> on the same object.</summary>
[OnlyOne]
[Requires(typeof(HealthComponent))]
public sealed class HealthDeathObserverComponent : Component
{
    private HealthComponent? health;

    public event Action? Died;

    public void EnsureBound()
    {
        if (health != null) return;
        health = Get<HealthComponent>();
        if (health == null) return;
        health.OnDeath += RelayDeath;
    }

    protected override void OnCreate() => EnsureBound();

    protected override void OnDestroy()
    {
        if (health == null) return;
        health.OnDeath -= RelayDeath;
        health = null;
    }

    private void RelayDeath() => Died?.Invoke();
}

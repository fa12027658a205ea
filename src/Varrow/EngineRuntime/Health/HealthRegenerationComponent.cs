using Domain.Combat.Health;

namespace Varrow.EngineRuntime;

/// <summary>Heals over time, on the clock of its own scene. It never wakes the dead.</summary>
[OnlyOne]
public sealed class HealthRegenerationComponent : Component, ISimulationBehaviour
{
    private Func<HealthSnapshot>? snapshot;
    private Action<double>? heal;
    private Func<bool>? hasAuthority;

    public float HealthPerSecond { get; set; } = 10000;

    public void Bind(Func<HealthSnapshot> snapshotSource, Action<double> healAction, Func<bool> authoritySource)
    {
        snapshot = snapshotSource ?? throw new ArgumentNullException(nameof(snapshotSource));
        heal = healAction ?? throw new ArgumentNullException(nameof(healAction));
        hasAuthority = authoritySource ?? throw new ArgumentNullException(nameof(authoritySource));
    }

    protected override void OnUpdate()
    {
        if (SceneSimulation.IsPaused(this) || snapshot is null || heal is null || hasAuthority is null || !hasAuthority()) return;
        var state = snapshot();
        var amount = HealthRegenerationPolicy.Calculate(
            state.Current, state.Maximum, HealthPerSecond, SceneSimulation.DeltaTime(this), !state.IsDead);
        if (amount > 0) heal(amount);
    }
}

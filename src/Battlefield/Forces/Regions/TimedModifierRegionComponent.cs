namespace Battlefield.Forces;

/// <summary>Ends the region beside it after a while.</summary>
[OnlyOne]
[Requires(typeof(ModifierRegionComponent))]
public sealed class TimedModifierRegionComponent : Component, ISimulationBehaviour
{
    private bool running;

    public float RemainingSeconds { get; private set; }

    /// <summary>Takes the place of removing the region's object.</summary>
    public Action? Expired { get; set; }

    public void Begin(float seconds) => (RemainingSeconds, running) = (seconds, true);

    protected override void OnUpdate()
    {
        if (!running) return;
        RemainingSeconds -= SceneSimulation.DeltaTime(this);
        if (RemainingSeconds > 0) return;
        running = false;
        Add<ModifierRegionComponent>().Enabled = false;
        if (Expired is not null) Expired();
        else Owner.Destroy();
    }
}

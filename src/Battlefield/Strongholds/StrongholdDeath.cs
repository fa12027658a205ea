namespace Battlefield.Strongholds;

/// <summary>Decides what the fall of a stronghold does.</summary>
[OnlyOne]
[Requires(typeof(HealthDeathObserverComponent))]
public sealed class StrongholdDeath : Component, ISimulationBehaviour
{
    protected override void OnEnable() => Get<HealthDeathObserverComponent>()!.Died += Fall;

    protected override void OnDisable() => Get<HealthDeathObserverComponent>()!.Died -= Fall;

    private void Fall() => Get<Stronghold>()!.ApplyDeathConsequences();
}

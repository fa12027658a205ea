using Battlefield.Forces;

namespace Battlefield.Economy;

/// <summary>A village whose houses are worth burning: whoever gets in sends gold home.</summary>
[OnlyOne]
[Requires(typeof(ObjectiveImpactReceiverComponent))]
public sealed class Plunder : Component, ISimulationBehaviour
{
    /// <summary>For each house.</summary>
    public int Gold { get; set; }

    protected override void OnCreate() => Get<ObjectiveImpactReceiverComponent>()!.Entered += Pay;

    protected override void OnDestroy() => Get<ObjectiveImpactReceiverComponent>()!.Entered -= Pay;

    private void Pay(CombatTargetComponent intruder)
    {
        if (intruder.Get<Warrior>().OrNull()?.OwnerVillage.OrNull()?.Purse.OrNull() is { } purse) purse.AddResources(Gold);
    }
}

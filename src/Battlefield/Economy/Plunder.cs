using Battlefield.Forces;

namespace Battlefield.Economy;

/// <summary>Makes a village's houses worth burning: each warrior who gets in earns gold for his own village.</summary>
[OnlyOne]
[Requires(typeof(ObjectiveImpactReceiverComponent))]
public sealed class Plunder : Component, ISimulationBehaviour
{
    /// <summary>Gold for each house.</summary>
    public int Gold { get; set; }

    protected override void OnCreate() => Get<ObjectiveImpactReceiverComponent>()!.Entered += Pay;

    protected override void OnDestroy() => Get<ObjectiveImpactReceiverComponent>()!.Entered -= Pay;

    private void Pay(CombatTargetComponent intruder)
    {
        if (intruder.Get<Warrior>().OrNull()?.OwnerVillage.OrNull()?.Purse.OrNull() is { } purse) purse.AddResources(Gold);
    }
}

using Battlefield.Economy;
using Battlefield.Forces;
using Domain.Economy.Production;
using Domain.Economy.Upgrades;

namespace Battlefield.Strongholds;

/// <summary>Income of a village from one tower while it stands. It grows with every builder inside, and with every other tower.</summary>
[OnlyOne]
[Requires(typeof(StrongholdLevel), typeof(Garrison))]
public sealed class TowerResourceProducer : Component, IResourceProducer, ISimulationBehaviour
{
    private Village? ownerVillage;
    private Earnings? coordinator;
    private bool isActiveRegistered;

    /// <summary>Gold per second without builders. Ten of them raise it to about ten.</summary>
    public float BaseGoldPerSecond { get; set; } = .5f;

    public int ContributorCount => Get<Garrison>()!.Inside.Builders;

    public int TowerLevel => Levels.CurrentLevel;

    public bool IsOperational => !Levels.IsRuin;

    public float CurrentProductionPerSecond => IsActiveAndEnabled && IsEarning
        ? ResourceProductionPolicy.CalculateRate(
            BaseGoldPerSecond, ContributorCount, ownerVillage!.GetMetaStatMultiplier(Strength.Income),
            Buffs != null ? Buffs[Strength.Income] : 1, coordinator != null ? coordinator.GetSynergyMultiplier() : 1)
        : 0;

    private StrongholdLevel Levels => Get<StrongholdLevel>()!;

    private bool IsEarning => IsOperational && Purse != null;

    private VillagePurse? Purse => ownerVillage != null ? ownerVillage.Purse : null;

    private VillageBuffs? Buffs => ownerVillage != null ? ownerVillage.VillageBuffs : null;

    public void SetOwnerVillage(Village? village)
    {
        if (village == ownerVillage) return;
        Register(false);
        ownerVillage = village;
        coordinator = village != null ? village.EconomyCoordinator : null;
    }

    protected override void OnUpdate()
    {
        Register(IsEarning);
        if (isActiveRegistered) Purse!.AddResources(CurrentProductionPerSecond * SceneSimulation.DeltaTime(this));
    }

    protected override void OnDisable() => Register(false);

    /// <summary>Registers whether the tower earns, since each tower that does makes the village's other towers earn more.</summary>
    private void Register(bool isActive)
    {
        if (isActive == isActiveRegistered) return;
        isActiveRegistered = isActive;
        if (coordinator != null) coordinator.SetProducerActive(this, isActive);
    }
}

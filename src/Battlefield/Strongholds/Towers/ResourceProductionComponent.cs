using Battlefield.Economy;
using Battlefield.Forces;
using Domain.Economy.Production;

namespace Battlefield.Strongholds;

/// <summary>A building that earns for its village while it works, and more the more builders are in it.</summary>
[OnlyOne]
[Requires(typeof(WarriorOccupancy))]
public class ResourceProductionComponent : Component, IResourceProducer
{
    private ResourceProductionCoordinator? coordinator;
    private bool isActiveRegistered;

    public float BaseGoldPerSecond { get; set; } = 2;

    public int ContributorCount => Add<WarriorOccupancy>().BuildersCount;

    public virtual int TowerLevel => 0;

    public virtual bool IsOperational
    {
        get
        {
            var objective = Get<CombatObjectiveComponent>();
            return objective == null || objective.IsAttackable;
        }
    }

    public float CurrentProductionPerSecond => IsEarning && IsActiveAndEnabled
        ? ResourceProductionPolicy.CalculateRate(
            BaseGoldPerSecond, ContributorCount, OwnerVillage!.GetMetaStatMultiplier("resourcePerSecond"),
            Buffs != null ? Buffs.GetCurrentIncomeMultiplier() : 1, coordinator != null ? coordinator.GetSynergyMultiplier() : 1)
        : 0;

    protected Village? OwnerVillage { get; private set; }

    private bool IsEarning => IsOperational && Purse != null;

    private VillageResourceManager? Purse => OwnerVillage != null ? OwnerVillage.ResourceManager : null;

    private BuffSystem? Buffs => OwnerVillage != null ? OwnerVillage.BuffSystem : null;

    public void SetOwnerVillage(Village? village)
    {
        if (village == OwnerVillage) return;
        Register(false);
        OwnerVillage = village;
        coordinator = village != null ? village.EconomyCoordinator : null;
    }

    protected override void OnUpdate()
    {
        Register(IsEarning);
        if (isActiveRegistered) Purse!.AddResources(CurrentProductionPerSecond * SceneSimulation.DeltaTime(this));
    }

    protected override void OnDisable() => Register(false);

    /// <summary>Whoever earns makes the village's other buildings earn more.</summary>
    private void Register(bool isActive)
    {
        if (isActive == isActiveRegistered) return;
        isActiveRegistered = isActive;
        if (coordinator != null) coordinator.SetProducerActive(this, isActive);
    }
}

using Battlefield.Economy;
using Battlefield.Forces;
using Domain.Strongholds.Ownership;
using SharedKernel.Teams;

namespace Battlefield.Strongholds;

/// <content>Whose it is. What belongs to nobody is neutral, standing or not.</content>
public sealed partial class Tower
{
    private VillageBuffs? buffs;

    public Village? OwnerVillage { get; private set; }

    public StrongholdOwnership Ownership { get; } = new(TeamId.Neutral);

    public CombatTeam OwnerTeam => TeamMembership.ToLegacy(Ownership.Membership.Team);

    public void SetOwnerVillage(Village? village)
    {
        if (village == OwnerVillage) return;
        OwnerVillage = village;
        if (village != null) Ownership.Assign(village.SceneId, village.TeamId);
        else Ownership.Clear(TeamId.Neutral);
        TakeOwnersPart();
    }

    /// <summary>Whether somebody may come in: anybody's people while it has no owner, then only its owner's.</summary>
    public bool IsOwnedBy(Warrior? warrior) => warrior == null || IsOwnedBy(warrior.Get<UnitOriginComponent>());

    public bool IsOwnedBy(UnitOriginComponent? origin) => Add<UnitOriginAcceptanceComponent>().Accepts(origin);

    public void ClaimFor(Warrior? warrior)
    {
        if (warrior != null) ClaimFor(warrior.Get<UnitOriginComponent>());
    }

    /// <summary>Gives a tower that belongs to nobody to the village whose people have come.</summary>
    public void ClaimFor(UnitOriginComponent? origin)
    {
        if (OwnerVillage == null && origin != null && origin.TryGetOrigin<Village>(out var village)) SetOwnerVillage(village);
    }

    /// <summary>Fights for the owner, is paid for by him, and is as strong as he has made his towers.</summary>
    private void TakeOwnersPart()
    {
        var doorkeeper = Add<UnitOriginAcceptanceComponent>();
        if (OwnerVillage != null) doorkeeper.AssignOwner(OwnerVillage.SceneId);
        else doorkeeper.ClearOwner();
        ApplyTeam();
        ListenTo(OwnerVillage != null ? OwnerVillage.VillageBuffs : null);
        Add<TowerResourceProducer>().SetOwnerVillage(OwnerVillage);
        ApplyUpgrades();
    }

    private void ApplyTeam()
    {
        var target = Objective.Target;
        target.SetTeam(Ownership.Membership.Team);
        if (target.AimPoint == Transform) target.SetAimPoint(Profile.ProjectileSpawnPoint);
        CombatAttackAttributionComponent.Ensure(Owner).Bind(this, OwnerVillage != null ? OwnerVillage.Purse : null);
    }

    private void ListenTo(VillageBuffs? next)
    {
        if (buffs != null) buffs.OnTowerBuffsChanged -= TakeBuffs;
        buffs = next;
        if (buffs != null) buffs.OnTowerBuffsChanged += TakeBuffs;
    }

    private void TakeBuffs()
    {
        ApplyUpgrades();
        Storeys.RefreshMaxHealth();
    }
}

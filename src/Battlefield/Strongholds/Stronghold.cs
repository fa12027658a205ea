using Battlefield.Forces;
using Domain.Combat.Health;
using Domain.Combat.Identity;

namespace Battlefield.Strongholds;

/// <summary>
/// A place that the warriors of a village hold, and that shoots for them until it falls. Towers and camps differ in four things: an
/// unclaimed tower is neutral, an unclaimed camp belongs to the foes; a full garrison raises a tower, but captures a camp; a tower's
/// door stays open, a camp's shuts once it is captured; a falling tower hurts all around it, a fallen camp goes back to the foes and
/// sleeps.
/// </summary>
[OnlyOne]
[Requires(
    typeof(HealthComponent), typeof(StrongholdLevel), typeof(Garrison), typeof(CombatTraitsComponent),
    typeof(ShotStats), typeof(UnitOriginAcceptanceComponent), typeof(WarriorDestination))]
public abstract class Stronghold : Component
{
    /// <summary>
    /// Metres from the middle at which its walls count as reached: a little more than to their sides, and less than to their corners.
    /// </summary>
    private const float WallDistance = 5;

    public Village? OwnerVillage { get; private set; }

    public CombatTeam OwnerTeam => OwnerVillage != null ? OwnerVillage.Team : UnownedTeam;

    public float Health => HealthComponent.CurrentHealth;

    public float MaxHealth => HealthComponent.MaxHealth;

    public TradeCounts Inside => Garrison.Inside;

    public StrongholdLevel Level => Get<StrongholdLevel>()!;

    /// <summary>Where warriors enter: the door, or the middle if there is none.</summary>
    public Transform EntrancePoint => Objective.ApproachPoint;

    protected abstract CombatTeam UnownedTeam { get; }

    protected Garrison Garrison => Get<Garrison>()!;

    protected HealthComponent HealthComponent => Get<HealthComponent>()!;

    protected WarriorDestination Destination => Get<WarriorDestination>()!;

    protected CombatObjectiveComponent Objective => Add<CombatObjectiveComponent>();

    protected ShotStats Shots => Get<ShotStats>()!;

    public void SetEntrancePoint(Transform point)
    {
        Objective.SetApproachPoint(point);
        Destination.SetEntrancePoint(point);
    }

    public void SetOwnerVillage(Village? village)
    {
        if (village == OwnerVillage) return;
        OwnerVillage = village;
        ApplyOwner();
    }

    /// <summary>Gives the stronghold to the village whose warriors have come, if no other village has claimed it before.</summary>
    public abstract void ClaimFor(UnitOriginComponent? origin);

    /// <summary>Called when the stronghold has fallen. Empties it, takes away its owner, and returns it to its lowest level.</summary>
    public virtual void ApplyDeathConsequences()
    {
        Garrison.Leave();
        SetOwnerVillage(null);
        SetLevel(0);
    }

    /// <summary>
    /// Takes over the state that the host of a battle has sent, on a machine that only watches. Another level restores full health, so
    /// it is applied before the health; and before the owner, since falling walls still belong to the old one.
    /// </summary>
    public virtual void Follow(int level, Village? owner, TradeCounts inside, HealthSnapshot health)
    {
        if (level != Level.CurrentLevel) SetLevel(level);
        SetOwnerVillage(owner);
        Garrison.Restore(inside);
        HealthComponent.ApplyReplicaSnapshot(health);
    }

    protected override void OnCreate()
    {
        Add<CombatTraitsComponent>().Add(CombatTraitId.Structure);
        Objective.Target.Radius = WallDistance;
        Garrison.Joined += OnUnitJoined;
        Garrison.Completed += OnGarrisonFull;
        Add<StrongholdDeath>();
        Add<RangedCombatBehaviour>();
        ApplyOwner();
    }

    protected abstract void OnUnitJoined(UnitContributionComponent unit);

    /// <summary>Called when the garrison is full.</summary>
    protected abstract void OnGarrisonFull();

    protected virtual void SetLevel(int level)
    {
        Level.SetLevel(level);
        Level.ApplyCurrentLevel();
    }

    /// <summary>
    /// Turns back the warriors of all villages but the first that came. The gate lets no others in, so they would stand before it for
    /// good.
    /// </summary>
    protected void TurnBackOthersThan(Village first)
    {
        List<Village> all = [];
        Owner.Scene.Find(all);
        foreach (var other in all)
            if (other != first) other.TurnBackFrom(Destination);
    }

    /// <summary>Adapts the stronghold to its owner: it lets in only his warriors, fights on his side, and earns him what it kills.</summary>
    protected virtual void ApplyOwner()
    {
        var doorkeeper = Get<UnitOriginAcceptanceComponent>()!;
        if (OwnerVillage != null) doorkeeper.AssignOwner(OwnerVillage.SceneId);
        else doorkeeper.ClearOwner();
        Objective.Target.SetTeam(OwnerTeam);
        CombatAttackAttributionComponent.Ensure(Owner).Bind(this, OwnerVillage != null ? OwnerVillage.Purse : null);
    }
}

/// <summary>Carries out what follows when a stronghold's health is used up.</summary>
[OnlyOne]
[Requires(typeof(HealthDeathObserverComponent))]
public sealed class StrongholdDeath : Component, ISimulationBehaviour
{
    protected override void OnEnable() => Get<HealthDeathObserverComponent>()!.Died += Fall;

    protected override void OnDisable() => Get<HealthDeathObserverComponent>()!.Died -= Fall;

    private void Fall() => Get<Stronghold>()!.ApplyDeathConsequences();
}

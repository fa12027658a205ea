using Battlefield.Forces;
using Domain.Combat.Health;
using Domain.Combat.Identity;

namespace Battlefield.Strongholds;

/// <summary>
/// A place that a village's people man and that shoots for them until it falls. A tower and a camp differ in four things: a tower that
/// nobody has claimed is neutral, a camp the foes'; a full garrison raises a tower, but takes a camp; a tower's door stays open, a camp's
/// shuts once it is taken; a falling tower buries those around it, a camp goes back to the foes and sleeps.
/// </summary>
[OnlyOne]
[Requires(
    typeof(HealthComponent), typeof(Storeys), typeof(Garrison), typeof(CombatTraitsComponent),
    typeof(ShotFigures), typeof(UnitOriginAcceptanceComponent), typeof(WarriorDestination))]
public abstract class Stronghold : Component
{
    /// <summary>How far its walls stand from its middle, a little more than their sides and less than their corners.</summary>
    private const float Walls = 5;

    public Village? OwnerVillage { get; private set; }

    public CombatTeam OwnerTeam => OwnerVillage != null ? OwnerVillage.Team : UnownedTeam;

    public float Health => HealthComponent.CurrentHealth;

    public float MaxHealth => HealthComponent.MaxHealth;

    public People Inside => Garrison.Inside;

    public Storeys Storeys => Get<Storeys>()!;

    /// <summary>Where people go in; without a door, to its middle.</summary>
    public Transform EntrancePoint => Objective.ApproachPoint;

    protected abstract CombatTeam UnownedTeam { get; }

    protected Garrison Garrison => Get<Garrison>()!;

    protected HealthComponent HealthComponent => Get<HealthComponent>()!;

    protected WarriorDestination Destination => Get<WarriorDestination>()!;

    protected CombatObjectiveComponent Objective => Add<CombatObjectiveComponent>();

    protected ShotFigures Shots => Get<ShotFigures>()!;

    public void SetEntrancePoint(Transform point)
    {
        Objective.SetApproachPoint(point);
        Destination.SetEntrancePoint(point);
    }

    public void SetOwnerVillage(Village? village)
    {
        if (village == OwnerVillage) return;
        OwnerVillage = village;
        TakeOwnersPart();
    }

    /// <summary>Gives it to the village whose people have come, if nobody was there before them.</summary>
    public abstract void ClaimFor(UnitOriginComponent? origin);

    /// <summary>Leaves it empty, as low as it began, and nobody's.</summary>
    public virtual void ApplyDeathConsequences()
    {
        Garrison.Leave();
        SetOwnerVillage(null);
        StandAt(0);
    }

    /// <summary>
    /// Takes over how it stands at the host of a battle that is only watched here. Another level comes with full health, so it goes
    /// before the wounds; and falling walls are still their old owner's.
    /// </summary>
    public virtual void Follow(int level, Village? owner, People inside, HealthSnapshot health)
    {
        if (level != Storeys.CurrentLevel) StandAt(level);
        SetOwnerVillage(owner);
        Garrison.Restore(inside);
        HealthComponent.ApplyReplicaSnapshot(health);
    }

    protected override void OnCreate()
    {
        Add<CombatTraitsComponent>().Add(CombatTraitId.Structure);
        Objective.Target.Radius = Walls;
        Garrison.Joined += Welcome;
        Garrison.Completed += BeFull;
        Add<StrongholdDeath>();
        Add<RangedCombatBehaviour>();
        TakeOwnersPart();
    }

    protected abstract void Welcome(UnitContributionComponent unit);

    /// <summary>All have come in for whom there was room.</summary>
    protected abstract void BeFull();

    protected virtual void StandAt(int level)
    {
        Storeys.SetLevel(level);
        Storeys.ApplyCurrentLevel();
    }

    /// <summary>Lets only its owner's people in, fights on his side, and earns him what it kills.</summary>
    protected virtual void TakeOwnersPart()
    {
        var doorkeeper = Get<UnitOriginAcceptanceComponent>()!;
        if (OwnerVillage != null) doorkeeper.AssignOwner(OwnerVillage.SceneId);
        else doorkeeper.ClearOwner();
        Objective.Target.SetTeam(OwnerTeam);
        CombatAttackAttributionComponent.Ensure(Owner).Bind(this, OwnerVillage != null ? OwnerVillage.Purse : null);
    }
}

/// <summary>Decides what the fall of a stronghold does.</summary>
[OnlyOne]
[Requires(typeof(HealthDeathObserverComponent))]
public sealed class StrongholdDeath : Component, ISimulationBehaviour
{
    protected override void OnEnable() => Get<HealthDeathObserverComponent>()!.Died += Fall;

    protected override void OnDisable() => Get<HealthDeathObserverComponent>()!.Died -= Fall;

    private void Fall() => Get<Stronghold>()!.ApplyDeathConsequences();
}

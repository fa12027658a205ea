using Domain.Combat.Identity;
using Domain.Combat.ModifierRegions;

namespace Battlefield.Forces;

/// <summary>One of a village's people: a builder, an archer or a swordsman. His <see cref="WarriorAI"/> decides what he does.</summary>
[OnlyOne]
[Requires(
    typeof(Fighter), typeof(UnitOriginComponent), typeof(UnitContributionComponent), typeof(ObjectiveImpactComponent),
    typeof(CombatAttackAttributionComponent), typeof(WarriorAI))]
public sealed partial class Warrior : Component
{
    private Fighter fighter = null!;
    private WarriorDestination? replicatedDestination;

    public WarriorType WarriorType { get; set; }

    /// <summary>Strengths without upgrades and buffs. Templates set them.</summary>
    public WarriorStats BaseStats { get; set; } = new();

    /// <summary>Strengths with upgrades and buffs.</summary>
    public WarriorStats Stats { get; private set; } = new();

    /// <summary>Missile that the warrior shoots; null if he strikes by hand.</summary>
    public Template? ProjectileTemplate { get; set; }

    public Fighter Fighter => fighter;

    public bool IsAlive => fighter.IsAlive;

    public bool IsDead => fighter.IsDead;

    public CombatTeam Team => fighter.Target.Membership.Value;

    public Village? OwnerVillage { get; private set; }

    public UnitOriginComponent Origin => Add<UnitOriginComponent>();

    /// <summary>Place that the warrior was sent to.</summary>
    public WarriorDestination? Destination =>
        replicatedDestination != null ? replicatedDestination : Add<WarriorAI>().TargetDestination;

    /// <summary>Metres that the warrior reaches now. At night, missiles don't reach as far.</summary>
    public float EffectiveAttackRange =>
        ProjectileTemplate is null ? Stats.AttackRange : SceneRangedRange.Apply(this, Stats.AttackRange, fortified: false);

    public float GetCurrentDamage(CombatTargetComponent? target = null) =>
        target != null && target.HasTrait(CombatTraitId.Structure) ? Stats.TowerAttackDamage : Stats.AttackDamage;

    public float GetCurrentMovementSpeed() =>
        Stats.MovementSpeed * ModifierRegionComponent.MultiplierFor(fighter.Target, RegionStat.MovementSpeed);

    public void SetTarget(WarriorDestination? destination) => Add<WarriorAI>().SetTarget(destination);

    /// <summary>Whether the warrior is only on his way, so that a recall can turn him round.</summary>
    public bool IsIdle()
    {
        var ai = Add<WarriorAI>();
        return ai.IsActiveAndEnabled && ai.IsIdle();
    }

    public void SetTeam(CombatTeam team) => fighter.Target.SetTeam(team);

    public void SetWarriorType(WarriorType type)
    {
        WarriorType = type;
        ConfigureContributionRole();
    }

    public void ConfigureContributionRole() => Add<UnitContributionComponent>().Configure(WarriorType.Role());

    /// <summary>Moves the warrior to another village. He gets its upgrades and buffs, and full health.</summary>
    public void SetOwnerVillage(Village? village)
    {
        if (OwnerVillage == village) return;
        MoveTo(village);
        ApplyMetaUpgrades();
    }

    public void TakeDamage(float damage) => fighter.Target.Receiver.ApplyDamage(new(damage));

    public void Die() => fighter.Die();

    /// <summary>Sets the trade and the village that the host has sent. The warrior's health and strengths stay as they are.</summary>
    public void ApplyReplicatedIdentity(WarriorType type, Village? village)
    {
        SetWarriorType(type);
        if (OwnerVillage != village) MoveTo(village);
    }

    public void ApplyReplicatedDestination(WarriorDestination? destination) => replicatedDestination = destination;

    protected override void OnCreate()
    {
        fighter = Add<Fighter>();
        fighter.Died += RaiseDeath;
        fighter.BlowLanded += RaiseBlow;
        ConfigureContributionRole();
        BindAttribution();
        ApplyMetaUpgrades();
    }

    protected override void OnDestroy()
    {
        if (OwnerVillage != null) OwnerVillage.UnregisterWarrior(this);
    }

    private void MoveTo(Village? village)
    {
        if (OwnerVillage != null) OwnerVillage.UnregisterWarrior(this);
        OwnerVillage = village;
        if (village != null)
        {
            Origin.Configure(village.Owner, village.SceneId);
            village.RegisterWarrior(this);
        }
        else Origin.Configure(null);
        BindAttribution();
    }

    private void BindAttribution() => CombatAttackAttributionComponent.Ensure(Owner)
        .Bind(this, OwnerVillage != null ? OwnerVillage.Purse : null);

    private void RaiseDeath() => GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.WarriorDied, Transform);

    private void RaiseBlow() => GameplayFeedbackEvents.Raise(
        ProjectileTemplate is null ? GameplayFeedbackEventType.SwordAttack : GameplayFeedbackEventType.ArcherAttack, Transform);
}

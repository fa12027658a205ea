using Domain.Combat.Attacks;
using Domain.Combat.Identity;

namespace Battlefield.Forces;

/// <content>How a foe fights the units within his reach.</content>
public sealed partial class Enemy
{
    /// <summary>Seconds between two searches while no enemy is near.</summary>
    private const double LookInterval = .1;

    private static readonly Func<CombatTargetComponent, bool> IsUnit = static target => target.HasTrait(CombatTraitId.Unit);

    private readonly HostileUnitSensor unitSensor;
    private readonly Func<CombatTargetComponent, bool> isOutOfShot, cannotStrike;
    private double nextAttackTime;
    private bool isShooting;

    public Enemy()
    {
        unitSensor = new(this);
        isOutOfShot = target => target.RangedDistanceFrom(Transform.Position) > EffectiveAttackRange;
        cannotStrike = target => !CanStrike(target.Objective);
    }

    private CombatTargetComponent? FindUnit() => unitSensor.Find(
        Transform.Position, EffectiveAttackRange, fighter.Target.Team, SceneSimulation.Time(this), LookInterval);

    private void Fight(CombatTargetComponent unit)
    {
        (Walker.Stopped, Walker.LookTarget) = (true, unit.Position);
        if (!TryBeginAttack()) return;
        var delivery = ChooseDelivery(DamageToWarriors, Style.HasAoEAttack, Ground.Distance(Transform.Position, unit.Position));
        if (delivery == AttackDelivery.Projectile) Shoot(unit, DamageToWarriors, isOutOfShot);
        else if (delivery == AttackDelivery.Direct) scheduledCombat.AttackDirect(unit, DamageToWarriors, fighter.BlowMoment);
        else
        {
            AttackArc arc = new(Style.AttackRange, Style.ArcAngle, Style.MaxTargetsInArc);
            scheduledCombat.AttackArc(unit, DamageToWarriors, fighter.BlowMoment, arc, targetFilter: IsUnit);
        }
        RaiseAttackSound(delivery);
    }

    private bool TryBeginAttack()
    {
        var now = SceneSimulation.Time(this);
        if (now < nextAttackTime) return false;
        nextAttackTime = now + AttackPeriod;
        fighter.BeginBlow();
        return true;
    }

    private AttackDelivery ChooseDelivery(float damage, bool sweeps, float distance) => AttackDecisionPolicy.Decide(
        new(damage, damage, Style.MeleeRange, ProjectileTemplate is not null, sweeps), distance).Delivery;

    private void Shoot(CombatTargetComponent target, float damage, Func<CombatTargetComponent, bool> isVoid) =>
        scheduledCombat.AttackProjectile(
            target, damage, fighter.BlowMoment, ProjectileTemplate!, ProjectileSpawnPosition, ProjectileSource.Enemy, isVoid);

    /// <summary>Raises the sound event of an attack. A blade is heard while it swings, a bow only when it is released.</summary>
    private void RaiseAttackSound(AttackDelivery delivery)
    {
        isShooting = delivery == AttackDelivery.Projectile;
        if (!isShooting) GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.SwordAttack, Transform);
    }

    /// <summary>
    /// Raises the sound event of a foe whom another machine controls. How he strikes isn't known here, so a foe who can shoot is taken
    /// to do so.
    /// </summary>
    private void RaiseRemoteAttack()
    {
        if (!Enabled) RaiseAttackSound(ProjectileTemplate is null ? AttackDelivery.Direct : AttackDelivery.Projectile);
    }

    private void RaiseShot()
    {
        if (isShooting) GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.ArcherAttack, Transform);
    }
}

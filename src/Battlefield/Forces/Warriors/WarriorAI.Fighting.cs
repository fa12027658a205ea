using Domain.Combat.Attacks;

namespace Battlefield.Forces;

/// <content>How a warrior attacks, and from which distance.</content>
public sealed partial class WarriorAI
{
    /// <summary>Metres that an enemy must have moved before the warrior looks for a new way to him.</summary>
    private const float RepathDistance = .15f;

    private readonly Func<CombatTargetComponent, bool> isOutOfShot, isValid;
    private readonly Func<CombatTargetComponent, float> damageTo;
    private readonly StepToWalls stepToWalls = new();
    private ScheduledCombatBehaviour? scheduledCombat;
    private double nextAttackTime;

    public WarriorAI()
    {
        isOutOfShot = target => DistanceTo(target) > warrior.EffectiveAttackRange;
        isValid = IsValid;
        damageTo = target => warrior.GetCurrentDamage(target);
    }

    public ScheduledCombatBehaviour ScheduledCombat =>
        scheduledCombat != null ? scheduledCombat : scheduledCombat = Add<ScheduledCombatBehaviour>();

    private bool Shoots => warrior.ProjectileTemplate is not null;

    /// <summary>
    /// Returns the metres to a target. Shots are measured to the middle of a building, which an archer at its door doesn't reach at night,
    /// so one who is near enough to strike its walls counts as within range.
    /// </summary>
    private float DistanceTo(CombatTargetComponent target)
    {
        var objective = target.Objective;
        var toWalls = objective != null
            ? objective.DistanceFrom(Transform.Position)
            : Ground.Distance(Transform.Position, target.ApproachPoint.Position);
        if (!Shoots) return toWalls;
        var toMiddle = target.RangedDistanceFrom(Transform.Position);
        return objective != null && toWalls <= warrior.Stats.MeleeRange ? MathF.Min(toMiddle, warrior.EffectiveAttackRange) : toMiddle;
    }

    private void Engage(CombatTargetComponent target)
    {
        var (stats, goal) = (warrior.Stats, target.ApproachPoint.Position);
        var decision = WarriorEngagementPolicy.Decide(DistanceTo(target), stats.RetreatDistance, warrior.EffectiveAttackRange);
        var approaches = decision.Spacing == WarriorSpacingIntent.Approach;
        var walls = Shoots ? null : target.Objective.OrNull();
        // He backs away from men who come too near, but not from walls that he strikes.
        var retreats = decision.Spacing == WarriorSpacingIntent.Retreat && walls is null;
        if (approaches) stepToWalls.Reset();
        else if (walls is not null && stepToWalls.Continue(fighter, walls, stats.AttackRange)) return;
        Walker.Stopped = !approaches && !retreats;
        Walker.LookTarget = approaches ? null : target.Position;
        if (approaches)
        {
            fighter.Rest();
            SendTo(goal, RepathDistance);
        }
        else if (retreats)
            Walker.Velocity = Ground.Direction(goal, Transform.Position) * Walker.Speed;
        var now = SceneSimulation.Time(this);
        if (!decision.ShouldAttack || now < nextAttackTime) return;
        nextAttackTime = now + stats.AttackSpeed;
        Attack(target, stats);
    }

    private void Attack(CombatTargetComponent target, WarriorStats stats)
    {
        var (delivery, damage) = AttackDecisionPolicy.Decide(
            new(warrior.GetCurrentDamage(target), stats.MeleeDamage, stats.MeleeRange, Shoots, warrior.WarriorType == WarriorType.Swordsman),
            Ground.Distance(Transform.Position, target.ApproachPoint.Position));
        var delay = fighter.BlowMoment;
        fighter.BeginBlow();
        switch (delivery)
        {
            case AttackDelivery.Projectile:
                ScheduledCombat.AttackProjectile(
                    target, (float)damage, delay, warrior.ProjectileTemplate!, fighter.Target.AimPoint.Position, ProjectileSource.Warrior,
                    isOutOfShot);
                break;
            case AttackDelivery.MeleeArc:
                AttackArc arc = new(stats.AttackRange, stats.ArcAngle, stats.MaxTargetsInArc);
                ScheduledCombat.AttackArc(
                    target, warrior.GetCurrentDamage(target), delay, arc, targetFilter: isValid, damageResolver: damageTo);
                break;
            default:
                ScheduledCombat.AttackDirect(target, (float)damage, delay);
                break;
        }
    }
}

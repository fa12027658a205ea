using Domain.Combat.Attacks;

namespace Battlefield.Forces;

/// <content>How a foe deals with buildings on his way.</content>
public sealed partial class Enemy
{
    /// <summary>Seconds between two searches for a building within reach.</summary>
    private const float SiegeInterval = .2f;

    /// <summary>A foe turns to another building only if the way there is at most this share of the way to his current target.</summary>
    private const float ClearlyNearer = .8f;

    private readonly StepToWalls stepToWalls = new();
    private CombatObjectiveComponent? currentTarget;
    private double nextSiegeScan;

    /// <summary>Makes the foe notice a building. He attacks it if it is clearly nearer than his current target.</summary>
    public void NotifyTargetInRange(CombatObjectiveComponent? objective)
    {
        if (DamageToTowers <= 0 || objective == currentTarget || !IsWorthwhile(objective)) return;
        var here = Transform.Position;
        if (IsWorthwhile(currentTarget)
            && Ground.Distance(here, objective!.ApproachPoint.Position)
            >= ClearlyNearer * Ground.Distance(here, currentTarget!.ApproachPoint.Position)) return;
        currentTarget = objective;
        MarchTo(objective!.ApproachPoint.Position);
    }

    private void ConsiderObjective(CombatTargetComponent target) => NotifyTargetInRange(target.Objective);

    /// <summary>Whether the foe would besiege a building. He doesn't besiege the village that he marches on, since he means to get in.</summary>
    private bool IsWorthwhile(CombatObjectiveComponent? objective) =>
        objective != null && objective.IsAttackable && objective.Target.IsHostileTo(fighter.Target.Team)
        && (TargetVillage == null || objective.Owner != TargetVillage.Owner);

    /// <summary>Strikes the building that the foe besieges. Returns false if there is none within his reach.</summary>
    private bool TryBesiege()
    {
        if (DamageToTowers <= 0) return false;
        FindSiegeTarget();
        if (currentTarget == null) return false;
        if (!IsWorthwhile(currentTarget))
        {
            currentTarget = null;
            MarchTo(villagePlace);
            return false;
        }
        if (!CanStrike(currentTarget))
        {
            stepToWalls.Reset();
            return false;
        }
        if (ProjectileTemplate is null && stepToWalls.Continue(fighter, currentTarget, EffectiveAttackRange)) return true;
        // He looks at the building and not at its door, which may be to his side.
        (Walker.Stopped, Walker.LookTarget) = (true, currentTarget.Target.Position);
        if (!TryBeginAttack()) return true;
        var delivery = ChooseDelivery(DamageToTowers, sweeps: false, currentTarget.DistanceFrom(Transform.Position));
        if (delivery == AttackDelivery.Projectile) Shoot(currentTarget.Target, DamageToTowers, cannotStrike);
        else scheduledCombat.AttackDirect(currentTarget.Target, DamageToTowers, fighter.BlowMoment, cannotStrike);
        RaiseAttackSound(delivery);
        return true;
    }

    private bool CanStrike(CombatObjectiveComponent? objective)
    {
        if (!IsWorthwhile(objective)) return false;
        var distance = ProjectileTemplate is null
            ? objective!.DistanceFrom(Transform.Position)
            : objective!.Target.RangedDistanceFrom(Transform.Position);
        return distance <= EffectiveAttackRange;
    }

    private void FindSiegeTarget()
    {
        var now = SceneSimulation.Time(this);
        if (now < nextSiegeScan || fighter.Arena == null) return;
        nextSiegeScan = now + SiegeInterval;
        var (nearest, least) = ((CombatObjectiveComponent?)null, EffectiveAttackRange);
        foreach (var structure in fighter.Arena.Structures)
        {
            var objective = structure.Objective;
            if (!IsWorthwhile(objective)) continue;
            var distance = objective!.DistanceFrom(Transform.Position);
            if (distance <= least) (nearest, least) = (objective, distance);
        }
        NotifyTargetInRange(nearest);
    }
}

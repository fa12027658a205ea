namespace Battlefield.Forces;

/// <content>How a warrior finds an enemy to fight.</content>
public sealed partial class WarriorAI
{
    /// <summary>Seconds between two searches for an enemy, and between two checks whether the present one can be reached.</summary>
    private const float LookInterval = .1f, ReachCheckInterval = .5f;

    /// <summary>Share of his speed below which a warrior counts as stuck, behind comrades or a wall.</summary>
    private const float StuckSpeedShare = .3f;

    /// <summary>Seconds for which a warrior ignores an enemy whom he couldn't reach.</summary>
    private const float IgnoreSeconds = 3;

    /// <summary>Share of a warrior's speed at which an enemy who walks away from him can't be caught.</summary>
    private const float EscapeSpeedShare = .9f;

    private static readonly List<CombatTargetComponent> Seen = [];

    private CombatTargetComponent? ignoredFoe;
    private double nextLook, ignoresUntil, marchesUntil;
    private bool hadFoe;

    public CombatTargetComponent? CurrentTarget { get; private set; }

    /// <summary>
    /// Whether the warrior has an enemy to fight. If he can't reach one, he takes another, which spreads warriors along a front, or
    /// walks on.
    /// </summary>
    private bool TryFindFoe()
    {
        var now = SceneSimulation.Time(this);
        var hasFoe = IsValid(CurrentTarget);
        if (hasFoe != hadFoe) nextLook = now;
        if (now >= nextLook)
        {
            // The intervals differ, so that an army doesn't search in one frame.
            var variation = .8f + .05f * (fighter.Number % 8);
            if (hasFoe && IsStuck()) (ignoredFoe, ignoresUntil, hasFoe) = (CurrentTarget, now + IgnoreSeconds, false);
            if (now >= ignoresUntil) ignoredFoe = null;
            if (hasFoe && IsLedAway(CurrentTarget!)) (marchesUntil, hasFoe) = (now + IgnoreSeconds, false);
            if (!hasFoe) Choose(NearestFoe());
            nextLook = now + variation * (hasFoe ? ReachCheckInterval : LookInterval);
        }
        return hadFoe = CurrentTarget != null;
    }

    private bool IsStuck() =>
        !Shoots && fighter.Speed < StuckSpeedShare * Walker.Speed && DistanceTo(CurrentTarget!) > warrior.EffectiveAttackRange;

    /// <summary>
    /// Whether a warrior who was sent somewhere runs after an enemy who backs away as fast. Two archers could lead an army off like
    /// that, so it marches on and strikes only those within reach.
    /// </summary>
    private bool IsLedAway(CombatTargetComponent target) =>
        !Shoots && TargetDestination != null && DistanceTo(target) > warrior.EffectiveAttackRange
        && target.Get<Walker>() is { Stopped: false } foe
        && Vector3.Dot(foe.Velocity, Ground.Direction(Transform.Position, target.Position)) > EscapeSpeedShare * Walker.Speed;

    /// <summary>Returns the nearest enemy. Of two at the same distance, the one that the field lists first is chosen.</summary>
    private CombatTargetComponent? NearestFoe()
    {
        if (fighter.Arena == null) return null;
        fighter.Arena.FindOthers(Walker, warrior.Stats.DetectionRange, Seen);
        var marches = SceneSimulation.Time(this) < marchesUntil;
        var (nearest, least) = ((CombatTargetComponent?)null, float.PositiveInfinity);
        foreach (var target in Seen)
        {
            var distance = Ground.DistanceSquared(Transform.Position, target.Position);
            if (distance < least && target != ignoredFoe && IsValid(target)
                && !(marches && DistanceTo(target) > warrior.EffectiveAttackRange)) (nearest, least) = (target, distance);
        }
        Seen.Clear();
        return nearest;
    }

    /// <summary>Whether the warrior may fight a target. Some strongholds are only attacked by warriors who were sent there.</summary>
    private bool IsValid(CombatTargetComponent? target)
    {
        if (target == null || !fighter.Target.IsHostileTo(target.Team) || !target.IsAlive || target.Owner == Owner) return false;
        var objective = target.Objective;
        if (objective == null) return !IsWalkingAway(target);
        return objective.IsAttackable
            && (!objective.RequiresExplicitOrder || TargetDestination != null && TargetDestination.Owner == target.Owner);
    }

    /// <summary>
    /// Whether an enemy walks off out of range of an archer who is to storm a camp. The archer would follow him all the way home
    /// without another shot, and the camp would never be taken.
    /// </summary>
    private bool IsWalkingAway(CombatTargetComponent target) =>
        Shoots && TargetDestination != null && TargetDestination.Get<CombatObjectiveComponent>() is { RequiresExplicitOrder: true }
        && isOutOfShot(target)
        && target.Get<Walker>() is { Stopped: false } foe && Vector3.Dot(foe.Velocity, target.Position - Transform.Position) > 0;

    private void Choose(CombatTargetComponent? target)
    {
        if (CurrentTarget != target) sentTo = null;
        CurrentTarget = target;
    }
}

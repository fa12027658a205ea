namespace Battlefield.Forces;

/// <content>How he finds somebody to fight.</content>
public sealed partial class WarriorAI
{
    /// <summary>Seconds between two looks around, and until somebody who can't get at his foe thinks again.</summary>
    private const float LookInterval = .1f, SecondThought = .5f;

    /// <summary>Who comes on by less than this share of his speed is stuck, behind comrades or a wall.</summary>
    private const float Stuck = .3f;

    /// <summary>So many seconds he takes no notice of a foe whom he couldn't get at.</summary>
    private const float Grudge = 3;

    private static readonly List<CombatTargetComponent> Seen = [];

    private CombatTargetComponent? outOfReach;
    private double nextLook, grudgeEnds;
    private bool hadFoe;

    public CombatTargetComponent? CurrentTarget { get; private set; }

    /// <summary>
    /// Keeps his foe while he can get at him. Whoever can't takes another, which spreads men along a front, or goes on his way.
    /// </summary>
    private bool FindsFoe()
    {
        var now = SceneSimulation.Time(this);
        var hasFoe = IsValid(CurrentTarget);
        if (hasFoe != hadFoe) nextLook = now;
        if (now >= nextLook)
        {
            // Not all at the same pace, so that an army doesn't look around in one frame.
            var pace = .8f + .05f * (fighter.Number % 8);
            if (hasFoe && IsStuck()) (outOfReach, grudgeEnds, hasFoe) = (CurrentTarget, now + Grudge, false);
            if (now >= grudgeEnds) outOfReach = null;
            if (!hasFoe) Choose(NearestFoe());
            nextLook = now + pace * (hasFoe ? SecondThought : LookInterval);
        }
        return hadFoe = CurrentTarget != null;
    }

    private bool IsStuck() =>
        !Shoots && fighter.Speed < Stuck * Walker.Speed && DistanceTo(CurrentTarget!) > warrior.EffectiveAttackRange;

    /// <summary>Of two at the same distance it is the one that the field names first.</summary>
    private CombatTargetComponent? NearestFoe()
    {
        if (fighter.Arena == null) return null;
        fighter.Arena.FindOthers(Walker, warrior.Stats.DetectionRange, Seen);
        var (nearest, least) = ((CombatTargetComponent?)null, float.PositiveInfinity);
        foreach (var target in Seen)
        {
            var distance = Ground.DistanceSquared(Transform.Position, target.Position);
            if (distance < least && target != outOfReach && IsValid(target)) (nearest, least) = (target, distance);
        }
        Seen.Clear();
        return nearest;
    }

    /// <summary>A stronghold that only falls to orders is left alone by whoever has others.</summary>
    private bool IsValid(CombatTargetComponent? target)
    {
        if (target == null || !fighter.Target.IsHostileTo(target.Team) || !target.IsAlive || target.Owner == Owner) return false;
        var objective = target.Objective;
        if (objective == null) return !GetsAway(target);
        return objective.IsAttackable
            && (!objective.RequiresExplicitOrder || TargetDestination != null && TargetDestination.Owner == target.Owner);
    }

    /// <summary>
    /// Whether an archer who is to storm a camp lets somebody go who walks off out of bowshot. He would follow him all the way home without
    /// another shot, and the camp would never be taken.
    /// </summary>
    private bool GetsAway(CombatTargetComponent target) =>
        Shoots && TargetDestination != null && TargetDestination.Get<CombatObjectiveComponent>() is { RequiresExplicitOrder: true }
        && isOutOfShot(target)
        && target.Get<Walker>() is { Stopped: false } foe && Vector3.Dot(foe.Velocity, target.Position - Transform.Position) > 0;

    private void Choose(CombatTargetComponent? target)
    {
        if (CurrentTarget != target) sentTo = null;
        CurrentTarget = target;
    }
}

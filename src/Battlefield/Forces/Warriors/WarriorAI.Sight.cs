namespace Battlefield.Forces;

/// <content>How he finds somebody to fight.</content>
public sealed partial class WarriorAI
{
    /// <summary>Seconds between two looks around while he has nobody to fight, and while his foe is still out of reach.</summary>
    private const float LookInterval = .1f, SecondThought = .5f;

    /// <summary>So much further he goes for each comrade who has the nearer foe already: a front spreads instead of knotting.</summary>
    private const float Detour = 1.2f;

    private static readonly List<CombatTargetComponent> Seen = [];

    private Fighter? opponent;
    private float nextLook;
    private bool hadFoe;

    public CombatTargetComponent? CurrentTarget { get; private set; }

    private bool FindsFoe()
    {
        var now = SceneSimulation.Time(this);
        var hasFoe = IsValid(CurrentTarget);
        if (!hasFoe && hadFoe)
        {
            Forget();
            (hadFoe, nextLook) = (false, now);
        }
        if (now < nextLook) return hasFoe;
        // Not all at the same pace, so that an army doesn't look around in one frame.
        nextLook = now + (hasFoe ? SecondThought : LookInterval) * (.8f + .05f * (Id % 8));
        if (!hasFoe || !Shoots && DistanceTo(CurrentTarget!) > warrior.EffectiveAttackRange) Choose(BestFoe());
        return hadFoe = CurrentTarget != null;
    }

    /// <summary>The nearest, unless others have him already. Of equals the one that the field names first.</summary>
    private CombatTargetComponent? BestFoe()
    {
        if (fighter.Arena == null) return null;
        fighter.Arena.Find(Transform.Position, warrior.Stats.DetectionRange, Seen);
        var (best, least) = ((CombatTargetComponent?)null, float.PositiveInfinity);
        foreach (var target in Seen)
        {
            if (!IsValid(target)) continue;
            var effort = Ground.Distance(Transform.Position, target.Position) + (Shoots ? 0 : Detour * PursuersOf(target));
            if (effort < least) (best, least) = (target, effort);
        }
        return best;
    }

    /// <summary>A stronghold that only falls to orders is left alone by whoever has others.</summary>
    private bool IsValid(CombatTargetComponent? target)
    {
        if (target == null || !fighter.Target.IsHostileTo(target.Team) || !target.IsAlive || target.Owner == Owner) return false;
        var objective = target.Objective;
        return objective == null || objective.IsAttackable
            && (!objective.RequiresExplicitOrder || TargetDestination != null && TargetDestination.Owner == target.Owner);
    }

    private int PursuersOf(CombatTargetComponent target)
    {
        var other = target.Get<Fighter>();
        return other == null ? 0 : other.Pursuers - (other == opponent ? 1 : 0);
    }

    private void Choose(CombatTargetComponent? target)
    {
        if (CurrentTarget == target) return;
        Forget();
        CurrentTarget = target;
        opponent = target == null || Shoots ? null : target.Get<Fighter>();
        if (opponent != null) opponent.Pursuers++;
    }

    private void Forget()
    {
        if (opponent != null) opponent.Pursuers--;
        (opponent, CurrentTarget, sentTo) = (null, null, null);
    }
}

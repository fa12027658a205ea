namespace Battlefield.Forces;

/// <summary>A stronghold that is damaged by every enemy who gets in.</summary>
[OnlyOne]
[Requires(typeof(CombatTargetComponent))]
public sealed class ObjectiveImpactReceiverComponent : Component, ISimulationBehaviour
{
    /// <summary>Metres from the walls within which an enemy counts as inside if he can't come any nearer.</summary>
    private const float EntryDistance = 5;

    private readonly List<CombatTargetComponent> near = [];
    private CombatTargetComponent? target;

    /// <summary>Metres from the walls within which every enemy counts as inside.</summary>
    public float Reach { get; set; } = 2.5f;

    private CombatTargetComponent Target => target != null ? target : target = Add<CombatTargetComponent>();

    protected override void OnUpdate()
    {
        if (SceneSimulation.IsPaused(this)) return;
        var arena = BattleArena.Of(this);
        if (arena == null) return;
        arena.FindUnits(Target.Position, Target.Radius + EntryDistance, near);
        foreach (var unit in near)
        {
            // Warriors come home from a fallen village. Foes still get in, or they would stand before it for the rest of a match.
            if (!Target.IsAlive && unit.Get<Warrior>() != null) continue;
            var intruder = unit.Get<ObjectiveImpactComponent>();
            if (intruder == null || !unit.IsAlive || !Target.IsHostileTo(intruder.Membership.Team)) continue;
            if (!HasGotIn(unit) || !intruder.TryConsumeImpact()) continue;
            Target.Receiver.ApplyDamage(new(intruder.Damage));
            intruder.Owner.Destroy();
        }
    }

    private bool HasGotIn(CombatTargetComponent unit)
    {
        var walker = unit.Get<Walker>();
        return Ground.Distance(unit.Position, Target.Position) <= Target.Radius + Reach || walker != null && walker.HasArrived;
    }
}

/// <summary>The damage that a unit does to a hostile stronghold when it gets in. The unit is gone after that.</summary>
[OnlyOne]
[Requires(typeof(TeamMembership))]
public sealed class ObjectiveImpactComponent : Component
{
    private TeamMembership? membership;
    private bool isConsumed;

    public float Damage { get; private set; }

    public TeamMembership Membership =>
        membership != null ? membership : membership = TeamMembership.Ensure(Owner, CombatTeam.Team1);

    public void Configure(float value) => Damage = value;

    /// <summary>Returns true only once, so that no unit gets into two strongholds.</summary>
    public bool TryConsumeImpact()
    {
        var isFirst = !isConsumed;
        isConsumed = true;
        return isFirst;
    }

    protected override void OnEnable() => isConsumed = false;
}

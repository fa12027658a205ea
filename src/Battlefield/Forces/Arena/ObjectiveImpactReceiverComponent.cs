namespace Battlefield.Forces;

/// <summary>A stronghold that is hurt by every enemy who gets in.</summary>
[OnlyOne]
[Requires(typeof(CombatTargetComponent))]
public sealed class ObjectiveImpactReceiverComponent : Component, ISimulationBehaviour
{
    private readonly List<CombatTargetComponent> near = [];
    private CombatTargetComponent? target;

    /// <summary>Who is so near to its walls has got in.</summary>
    public float Reach { get; set; } = 2.5f;

    private CombatTargetComponent Target => target != null ? target : target = Add<CombatTargetComponent>();

    protected override void OnUpdate()
    {
        if (SceneSimulation.IsPaused(this)) return;
        var arena = BattleArena.Of(this);
        if (arena == null) return;
        arena.FindUnits(Target.Position, Target.Radius + Reach, near);
        foreach (var unit in near)
        {
            var intruder = unit.Get<ObjectiveImpactComponent>();
            if (intruder == null || !unit.IsAlive || !Target.IsHostileTo(intruder.Membership.Team)) continue;
            if (!intruder.TryConsumeImpact()) continue;
            Target.Receiver.ApplyDamage(new(intruder.Damage));
            intruder.Owner.Destroy();
        }
    }
}

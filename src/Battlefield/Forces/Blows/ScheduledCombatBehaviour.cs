using Domain.Combat.Damage;
using Domain.Combat.Identity;

namespace Battlefield.Forces;

/// <summary>
/// Attacks that land a moment after they were begun: blows, sweeps and shots. If the attacker dies or leaves the field first, they are
/// dropped.
/// </summary>
[OnlyOne]
[Requires(typeof(CombatTargetComponent), typeof(CombatAttackAttributionComponent))]
public sealed class ScheduledCombatBehaviour : Component
{
    private static readonly List<CombatTargetComponent> Near = [];

    private readonly List<Blow> pending = [];
    private CombatTargetComponent? self;
    private CombatAttackAttributionComponent? attribution;

    private CombatTargetComponent Self => self != null ? self : self = Add<CombatTargetComponent>();

    private CombatAttackAttributionComponent Attribution =>
        attribution != null ? attribution : attribution = CombatAttackAttributionComponent.Ensure(Owner);

    /// <param name="isVoid">Called when the blow is due. If it returns true, the blow misses.</param>
    public void AttackDirect(
        CombatTargetComponent target, float damage, float delay, Func<CombatTargetComponent, bool>? isVoid = null) =>
        pending.Add(new(target, damage, DueIn(delay)) { IsVoid = isVoid });

    public void AttackProjectile(
        CombatTargetComponent target,
        float damage,
        float delay,
        Template projectile,
        Vector3 spawnPosition,
        ProjectileSource source,
        Func<CombatTargetComponent, bool>? isVoid = null) =>
        pending.Add(new(target, damage, DueIn(delay))
        {
            IsVoid = isVoid, Projectile = projectile, SpawnPosition = spawnPosition, Source = source,
        });

    /// <summary>Begins a sweep towards a target. The target isn't hit before others in the arc.</summary>
    /// <param name="targetFilter">Returns false for a target that the sweep spares.</param>
    /// <param name="damageResolver">Returns the damage to each target, if it isn't the same for all.</param>
    public void AttackArc(
        CombatTargetComponent primaryTarget,
        float damage,
        float delay,
        AttackArc arc,
        Func<CombatTargetComponent, bool>? isVoid = null,
        Func<CombatTargetComponent, bool>? targetFilter = null,
        Func<CombatTargetComponent, float>? damageResolver = null) =>
        pending.Add(new(primaryTarget, damage, DueIn(delay))
        {
            IsVoid = isVoid, Arc = arc, TargetFilter = targetFilter, DamageResolver = damageResolver,
        });

    public bool IsValidTarget(CombatTargetComponent? target) =>
        target != null && target != Self && target.IsAlive && target.IsHostileTo(Attribution.Team);

    public DamageRequest CreateDamageRequest(float amount, bool canEvade, AttackId? attackId = null) =>
        Attribution.CreateRequest(amount, canEvade, attackId ?? Attribution.NextAttackId());

    public ICombatDeathFactSink? ResolveDeathSink() => Attribution.DeathSink;

    protected override void OnUpdate()
    {
        if (pending.Count == 0 || SceneSimulation.IsPaused(this)) return;
        if (!Self.IsAlive) pending.Clear();
        var now = SceneSimulation.Time(this);
        for (var i = 0; i < pending.Count; i++)
        {
            var blow = pending[i];
            if (now < blow.Due) continue;
            pending.RemoveAt(i--);
            if (IsValidTarget(blow.Target) && blow.IsVoid?.Invoke(blow.Target) != true) Land(blow);
        }
    }

    protected override void OnDisable() => pending.Clear();

    private double DueIn(float delay) => SceneSimulation.Time(this) + delay;

    private void Land(in Blow blow)
    {
        if (blow.Arc is { } arc) Sweep(blow, arc);
        else if (blow.Projectile is { } projectile) Shoot(blow, projectile);
        else blow.Target.Receiver.ApplyDamage(CreateDamageRequest(blow.Damage, canEvade: false), ResolveDeathSink());
    }

    private void Shoot(in Blow blow, Template projectile)
    {
        var (target, damage, source) = (blow.Target.Receiver, blow.Damage, blow.Source);
        var made = SimulationSpawnComponent.Ensure(Owner).Spawn(projectile, blow.SpawnPosition, Transform.Rotation);
        var shot = made.Get<Projectile>();
        if (shot != null) shot.Initialize(damage, target, source, ResolveDeathSink(), CreateDamageRequest(damage, canEvade: true));
    }

    private void Sweep(in Blow blow, AttackArc arc)
    {
        var arena = BattleArena.Of(this);
        if (arena == null) return;
        var (here, hitsLeft) = (Transform.Position, arc.MaxTargets);
        var facing = Ground.Direction(here, blow.Target.AimPoint.Position);
        var attack = Attribution.NextAttackId();
        arena.Find(here, arc.Range, Near);
        foreach (var candidate in Near)
        {
            if (hitsLeft <= 0) break;
            if (!IsValidTarget(candidate) || blow.TargetFilter?.Invoke(candidate) == false) continue;
            if (Angles.Between(facing, Ground.Direction(here, candidate.AimPoint.Position)) > arc.Angle / 2) continue;
            hitsLeft--;
            var damage = blow.DamageResolver?.Invoke(candidate) ?? blow.Damage;
            candidate.Receiver.ApplyDamage(CreateDamageRequest(damage, canEvade: false, attack), ResolveDeathSink());
        }
        Near.Clear();
    }

    private readonly record struct Blow(CombatTargetComponent Target, float Damage, double Due)
    {
        public Func<CombatTargetComponent, bool>? IsVoid { get; init; }

        public AttackArc? Arc { get; init; }

        public Func<CombatTargetComponent, bool>? TargetFilter { get; init; }

        public Func<CombatTargetComponent, float>? DamageResolver { get; init; }

        public Template? Projectile { get; init; }

        public Vector3 SpawnPosition { get; init; }

        public ProjectileSource Source { get; init; }
    }
}

/// <summary>Metres that a sweep reaches, its width in degrees, and the most targets that it hits.</summary>
public readonly record struct AttackArc(float Range, float Angle, int MaxTargets);

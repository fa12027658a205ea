using Domain.Combat.Damage;

namespace Battlefield.Forces;

/// <summary>A building that armies can attack: whether that is possible now, where to approach the building, and how far away it is.</summary>
[OnlyOne]
[Requires(typeof(CombatTargetComponent))]
public sealed class CombatObjectiveComponent : Component, ISimulationBehaviour
{
    /// <summary>Seconds between two calls that make units nearby notice the building.</summary>
    private const float NotifyInterval = .1f;

    private readonly List<CombatTargetComponent> near = [];
    private CombatTargetComponent? target;
    private ShotStats? combatProfile;
    private bool attackable = true;
    private float fallbackDetectionRange = 25;
    private double nextObservation;

    public CombatTargetComponent Target => target != null ? target : target = Add<CombatTargetComponent>();

    public DamageReceiverComponent Receiver => Target.Receiver;

    /// <summary>Whether units attack the building only if they were ordered to.</summary>
    public bool RequiresExplicitOrder { get; private set; }

    public Transform ApproachPoint => Target.ApproachPoint;

    public bool IsAvailableTarget =>
        attackable && Owner.Active && Target.IsAlive && (Profile == null || Profile.CombatEnabled);

    public bool IsAttackable => IsActiveAndEnabled && IsAvailableTarget;

    /// <summary>Metres from which armies notice the building.</summary>
    public float DetectionRange => Profile != null ? Profile.DetectionRange : fallbackDetectionRange;

    private ShotStats? Profile =>
        combatProfile != null ? combatProfile : combatProfile = Get<ShotStats>();

    public void SetApproachPoint(Transform? point) => Target.SetApproachPoint(point);

    public void Configure(
        Transform? authoredApproachPoint,
        bool initiallyAttackable,
        float authoredFallbackDetectionRange = 25,
        bool requiresExplicitOrder = false)
    {
        SetApproachPoint(authoredApproachPoint);
        SetAttackable(initiallyAttackable);
        RequiresExplicitOrder = requiresExplicitOrder;
        fallbackDetectionRange = MathF.Max(authoredFallbackDetectionRange, 0);
    }

    /// <summary>Sets whether the building can be attacked. While it can't, it takes no damage either.</summary>
    public void SetAttackable(bool value)
    {
        if (attackable != value) nextObservation = 0;
        attackable = value;
        Receiver.SetDamageEnabled(value);
    }

    /// <summary>Returns the distance along the ground to the building's walls, or to its approach point if it has no radius.</summary>
    public float DistanceFrom(Vector3 position) => Target.Radius > 0
        ? MathF.Max(Ground.Distance(position, Target.Position) - Target.Radius, 0)
        : Ground.Distance(position, ApproachPoint.Position);

    public DamageResult ApplyDamage(float damage) =>
        IsAttackable ? Receiver.ApplyDamage(new(damage)) : DamageResult.MissingTarget(new(damage));

    protected override void OnCreate()
    {
        var arena = BattleArena.Of(this);
        if (arena != null) arena.Enter(Target);
    }

    /// <summary>Makes all units nearby notice the building, whatever side they are on.</summary>
    protected override void OnUpdate()
    {
        if (SceneSimulation.IsPaused(this) || SceneSimulation.Time(this) < nextObservation || !IsAvailableTarget) return;
        nextObservation = SceneSimulation.Time(this) + NotifyInterval;
        var arena = BattleArena.Of(this);
        if (arena == null) return;
        arena.FindUnits(Target.Position, DetectionRange, near);
        foreach (var unit in near)
        {
            var attention = unit.Get<CombatAttentionReceiverComponent>();
            if (attention != null) attention.Observe(Target);
        }
    }

    protected override void OnDestroy()
    {
        var arena = BattleArena.Of(this);
        if (arena != null) arena.Leave(Target);
    }
}

public static class TargetObjectives
{
    extension(CombatTargetComponent target)
    {
        /// <summary>The objective that the target belongs to; null for a unit.</summary>
        public CombatObjectiveComponent? Objective => target.Get<CombatObjectiveComponent>();
    }
}

/// <summary>Tells a unit of the objectives that it passes.</summary>
[OnlyOne]
public sealed class CombatAttentionReceiverComponent : Component
{
    public event Action<CombatTargetComponent>? TargetObserved;

    public void Observe(CombatTargetComponent? target)
    {
        if (target != null) TargetObserved?.Invoke(target);
    }
}

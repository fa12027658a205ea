using Domain.Combat.Damage;

namespace Battlefield.Forces;

/// <summary>A building that armies march against: whether it can be attacked now, where to go, and how far that is.</summary>
[OnlyOne]
[Requires(typeof(CombatTargetComponent))]
public sealed class CombatObjectiveComponent : Component, ISimulationBehaviour
{
    /// <summary>Seconds between two calls to those nearby.</summary>
    private const float CallInterval = .1f;

    private readonly List<CombatTargetComponent> near = [];
    private CombatTargetComponent? target;
    private ShotFigures? combatProfile;
    private bool attackable = true;
    private float fallbackDetectionRange = 25;
    private double nextObservation;

    public CombatTargetComponent Target => target != null ? target : target = Add<CombatTargetComponent>();

    public DamageReceiverComponent Receiver => Target.Receiver;

    /// <summary>Whether only those attack it who were sent to it.</summary>
    public bool RequiresExplicitOrder { get; private set; }

    public Transform ApproachPoint => Target.ApproachPoint;

    public bool IsAvailableTarget =>
        attackable && Owner.Active && Target.IsAlive && (Profile == null || Profile.CombatEnabled);

    public bool IsAttackable => IsActiveAndEnabled && IsAvailableTarget;

    /// <summary>From how far away armies notice it.</summary>
    public float DetectionRange => Profile != null ? Profile.DetectionRange : fallbackDetectionRange;

    private ShotFigures? Profile =>
        combatProfile != null ? combatProfile : combatProfile = Get<ShotFigures>();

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

    /// <summary>What can't be attacked takes no damage either.</summary>
    public void SetAttackable(bool value)
    {
        if (attackable != value) nextObservation = 0;
        attackable = value;
        Receiver.SetDamageEnabled(value);
    }

    /// <summary>The way along the ground to its walls, or to its approach point when it has none.</summary>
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

    /// <summary>Draws the attention of everybody nearby, whatever side they are on.</summary>
    protected override void OnUpdate()
    {
        if (SceneSimulation.IsPaused(this) || SceneSimulation.Time(this) < nextObservation || !IsAvailableTarget) return;
        nextObservation = SceneSimulation.Time(this) + CallInterval;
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
        /// <summary>What makes a target an objective; nothing for those who walk.</summary>
        public CombatObjectiveComponent? Objective => target.Get<CombatObjectiveComponent>();
    }
}

/// <summary>Hears of the objectives that somebody passes.</summary>
[OnlyOne]
public sealed class CombatAttentionReceiverComponent : Component
{
    public event Action<CombatTargetComponent>? TargetObserved;

    public void Observe(CombatTargetComponent? target)
    {
        if (target != null) TargetObserved?.Invoke(target);
    }
}

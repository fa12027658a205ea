using Domain.Combat.Identity;
using Domain.Combat.ModifierRegions;
using Domain.Forces;

namespace Battlefield.Forces;

/// <summary>
/// A foe. He marches on a village, or guards his post if he has none. On the way he fights units within his reach, and besieges
/// buildings.
/// </summary>
[OnlyOne]
[Requires(
    typeof(Fighter), typeof(FoeStrength), typeof(ObjectiveImpactComponent), typeof(CombatAttackAttributionComponent),
    typeof(ScheduledCombatBehaviour), typeof(CombatAttentionReceiverComponent))]
public sealed partial class Enemy : Component, ISimulationBehaviour
{
    /// <summary>Strength of a foe that hasn't been given any.</summary>
    private static readonly ForceStats Ordinary = new(
        maximumHealth: 100, attackDamage: 10, unitDamage: 10, structureDamage: 10, villageDamage: .1f, movementSpeed: 5, attackPeriod: 1, armor: 0,
        evasion: 0);

    private Fighter fighter = null!;
    private FoeStrength forceStats = null!;
    private ScheduledCombatBehaviour scheduledCombat = null!;
    private Vector3? destination;
    private Vector3 villagePlace, lastPosition;

    public event Action<Enemy>? OnEnemyDeath;

    /// <summary>How this kind of foe fights. Templates set it.</summary>
    public EnemyStyle Style { get; set; } = new();

    /// <summary>Missile that the foe shoots; null if he strikes by hand.</summary>
    public Template? ProjectileTemplate { get; set; }

    /// <summary>Point where the foe's shots begin; if null, the point on him that others aim at.</summary>
    public Transform? ProjectileSpawnPoint { get; set; }

    public Fighter Fighter => fighter;

    public ForceStats Stats => forceStats.Current;

    public Village? TargetVillage { get; private set; }

    /// <summary>Whether the foe stays at his post.</summary>
    public bool IsStationaryGuard => TargetVillage == null;

    public bool IsDead => fighter.IsDead;

    public bool IsAttacking => fighter.IsAttacking;

    public float AttackPeriod => fighter.AttackPeriod;

    public float DamageToWarriors => Stats.UnitDamage;

    public float DamageToTowers => Stats.StructureDamage;

    public float DamageToVillage => Stats.VillageDamage;

    public Vector3 ProjectileSpawnPosition =>
        ProjectileSpawnPoint != null ? ProjectileSpawnPoint.Position : fighter.Target.AimPoint.Position;

    /// <summary>Metres that the foe reaches now. At night, missiles don't reach as far.</summary>
    public float EffectiveAttackRange =>
        ProjectileTemplate is null ? Style.AttackRange : SceneRangedRange.Apply(this, Style.AttackRange, fortified: false);

    private Walker Walker => fighter.Walker;

    /// <summary>Sends the foe against a village, or lets him stay where he is if that is null.</summary>
    /// <param name="approach">Point at which he gets into the village; if null, its gate.</param>
    public void SetTargetVillage(Village? village, Vector3? approach = null)
    {
        TargetVillage = village;
        destination = null;
        if (village == null) return;
        var scatter = Chance.InDisc() * 2;
        villagePlace = approach ?? PlaceOf(village);
        MarchTo(villagePlace + new Vector3(scatter.X, 0, scatter.Y));
    }

    public void SetAttributes(ForceStats stats) => forceStats.Configure(stats);

    /// <summary>Takes the foe's strength from another component from now on.</summary>
    public void BindForceStats(FoeStrength binding)
    {
        forceStats.Changed -= ApplyStats;
        forceStats = binding;
        forceStats.Changed += ApplyStats;
        if (binding.IsConfigured) ApplyStats(binding.Current);
        else binding.Configure(Ordinary);
    }

    public void TakeDamage(float damage) => fighter.Target.Receiver.ApplyDamage(new(damage));

    protected override void OnCreate()
    {
        (fighter, scheduledCombat) = (Add<Fighter>(), Add<ScheduledCombatBehaviour>());
        fighter.Target.SetTeam(CombatTeam.Enemy);
        (fighter.BlowShare, fighter.Walker.Radius) = (Style.AttackAnimationDelay, Style.Radius);
        fighter.Died += HandleDeath;
        fighter.BlowBegun += RaiseRemoteAttack;
        fighter.BlowLanded += RaiseShot;
        Add<CombatAttentionReceiverComponent>().TargetObserved += ConsiderObjective;
        forceStats = Add<FoeStrength>();
        BindForceStats(forceStats);
    }

    protected override void OnEnable() => fighter.EnterArena();

    protected override void OnUpdate()
    {
        if (fighter.IsDead || !Walker.IsOnGround || SceneSimulation.IsPaused(this)) return;
        Walker.Speed = CalculateSpeed();
        var unit = DamageToWarriors > 0 ? FindUnit() : null;
        if (unit != null) Fight(unit);
        else if (IsStationaryGuard) StandGuard();
        else if (!TryBesiege()) March();
    }

    protected override void OnDisable() => Walker.Leave();

    protected override void OnDestroy()
    {
        forceStats.Changed -= ApplyStats;
        fighter.Died -= HandleDeath;
        fighter.BlowBegun -= RaiseRemoteAttack;
    }

    private static Vector3 PlaceOf(Village village)
    {
        var target = village.Get<CombatTargetComponent>();
        return target != null ? target.ApproachPoint.Position : village.Transform.Position;
    }

    private void ApplyStats(ForceStats stats)
    {
        fighter.Target.Receiver.ConfigureProtection(stats.Armor, stats.Evasion);
        fighter.AttackPeriod = stats.AttackPeriod;
        Add<ObjectiveImpactComponent>().Configure(stats.VillageDamage);
        if (fighter.Health.MaxHealth == stats.MaximumHealth) return;
        fighter.Health.SetMaxHealth(stats.MaximumHealth, preserveHealthRatio: false);
        fighter.Health.ResetToFull();
    }

    private void MarchTo(Vector3 point)
    {
        if (destination == point) return;
        destination = point;
        Walker.SendTo(point);
    }

    private void March()
    {
        (Walker.Stopped, Walker.LookTarget) = (false, null);
        fighter.Rest();
        // The order may have come before the foe stood on the ground.
        if (!Walker.HasGoal && destination is { } goal) Walker.SendTo(goal);
    }

    private void StandGuard()
    {
        (Walker.Stopped, Walker.LookTarget) = (true, null);
        fighter.Rest();
    }

    /// <summary>Returns the foe's speed, which is lower uphill and in regions that slow him down.</summary>
    private float CalculateSpeed()
    {
        const float Steepest = 35, LeastStep = .01f;
        var speed = Stats.MovementSpeed * ModifierRegionComponent.MultiplierFor(fighter.Target, RegionStat.MovementSpeed);
        var moved = Transform.Position - lastPosition;
        lastPosition += moved;
        var length = moved.Length();
        if (length < LeastStep || moved.Y <= 0) return speed;
        var slope = MathF.Min(MathF.Asin(MathF.Min(moved.Y / length, 1)) * Angles.ToDegrees / Steepest, 1);
        return speed * float.Lerp(1, Style.UphillSpeedMultiplier, slope);
    }

    private void HandleDeath()
    {
        GameplayFeedbackEvents.Raise(
            GameplayFeedbackEventType.EnemyDied, Transform, isBoss: fighter.Target.HasTrait(CombatTraitId.Boss));
        OnEnemyDeath?.Invoke(this);
        if (Enabled) SceneSimulation.DestroyAfter(this, Owner, Style.DeathAnimationDelay);
    }
}

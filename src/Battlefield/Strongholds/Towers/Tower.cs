using Battlefield.Forces;
using Domain.Combat.Identity;

namespace Battlefield.Strongholds;

/// <summary>
/// A stronghold that a village's people raise, man and mend. Builders make it earn, archers make it shoot, swordsmen protect it;
/// whoever comes first claims it. Those who show it read its state and listen to its events.
/// </summary>
[OnlyOne]
[Requires(
    typeof(HealthComponent), typeof(Storeys), typeof(Garrison), typeof(CombatTraitsComponent),
    typeof(ShotFigures), typeof(UnitOriginAcceptanceComponent), typeof(WarriorDestination))]
public sealed partial class Tower : Component, IAttackRangeSource
{
    /// <summary>How far its walls stand from its middle, a little more than their sides and less than their corners.</summary>
    private const float Walls = 5;

    private HealthComponent? healthComponent;
    private WoundWatch wounds;

    /// <summary>Told with what a wound took.</summary>
    public event Action<Tower, float>? Damaged;

    /// <summary>The walls fall. Level, garrison and owner are still those of the standing tower.</summary>
    public event Action<Tower>? Destroyed;

    /// <summary>What its fall costs everybody near it, as a share of its full health.</summary>
    public float DestructionDamageMultiplier { get; set; } = 1;

    public float DestructionDamageRadius { get; set; } = 5;

    public float Health => HealthComponent.CurrentHealth;

    public float MaxHealth => HealthComponent.MaxHealth;

    public bool IsRuin => Storeys.IsRuin;

    public Storeys Storeys => Add<Storeys>();

    /// <summary>Where people go in.</summary>
    public Transform EntrancePoint => Objective.ApproachPoint;

    /// <summary>How far its fall reaches.</summary>
    public float BlastRadius => DestructionDamageRadius * Storeys.CurrentLevelData.DestructionRadiusMultiplier;

    private HealthComponent HealthComponent => healthComponent != null ? healthComponent : healthComponent = Get<HealthComponent>()!;

    private CombatObjectiveComponent Objective => Add<CombatObjectiveComponent>();

    public void SetEntrancePoint(Transform? point)
    {
        if (point == null) return;
        Objective.SetApproachPoint(point);
        Get<WarriorDestination>()!.SetEntrancePoint(point);
    }

    public void TakeDamage(float amount) => Objective.Receiver.ApplyDamage(new(amount));

    /// <summary>Mends a share of the whole tower; false when there was nothing to mend.</summary>
    public bool TryRepair(float maxHealthFraction) => Health < MaxHealth && HealthComponent.Heal(MaxHealth * maxHealthFraction) > 0;

    protected override void OnCreate()
    {
        Add<CombatTraitsComponent>().Add(CombatTraitId.Structure);
        Objective.Target.Radius = Walls;
        wounds = new(HealthComponent);
        HealthComponent.OnHealthChanged += TellWound;
        Garrison.Joined += Welcome;
        Garrison.Completed += Rise;
        Storeys.LevelChanged += Refresh;
        Get<WarriorDestination>()!.UnitAcceptor = Add<TowerWarriorAcceptor>();
        Add<TowerDeathSimulation>();
        Add<TowerResourceProducer>();
        Add<RangedCombatBehaviour>();
        TakeOwnersPart();
    }

    protected override void OnStart() => Storeys.ApplyCurrentLevel();

    protected override void OnDestroy()
    {
        HealthComponent.OnHealthChanged -= TellWound;
        Garrison.Joined -= Welcome;
        Garrison.Completed -= Rise;
        Storeys.LevelChanged -= Refresh;
        ListenTo(null);
    }

    private void TellWound(float current)
    {
        var loss = wounds.Look(HealthComponent);
        if (loss <= 0) return;
        Damaged?.Invoke(this, loss);
        GameplayFeedbackEvents.Raise(
            GameplayFeedbackEventType.TowerDamaged, Transform, amount: loss, normalizedValue: HealthComponent.NormalizedHealth);
    }
}

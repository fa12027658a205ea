using Battlefield.Economy;
using Battlefield.Forces;
using Domain.Combat.Health;

namespace Battlefield.Strongholds;

/// <summary>
/// A stronghold that the warriors of a village raise, hold and repair. Builders make it earn, archers make it shoot, swordsmen protect
/// it; the first village that sends any claims it. The code that shows it reads its state and listens to its events.
/// </summary>
public sealed partial class Tower : Stronghold, IAttackRangeSource
{
    private VillageBuffs? buffs;
    private WoundWatch wounds;

    /// <summary>Raised when the tower has been damaged, with the health that it has lost.</summary>
    public event Action<Tower, float>? Damaged;

    public bool IsRuin => Level.IsRuin;

    protected override CombatTeam UnownedTeam => CombatTeam.Neutral;

    /// <summary>Returns the ruin nearest to a village that the village may raise, or null if there is none.</summary>
    public static Tower? FindNearestRuin(Village village)
    {
        List<Tower> all = [];
        village.Owner.Scene.Find(all);
        return all.Where(tower => tower.IsRuin && (tower.OwnerVillage == null || tower.OwnerVillage == village))
            .MinBy(tower => Vector3.Distance(tower.Transform.Position, village.Transform.Position));
    }

    public override void ClaimFor(UnitOriginComponent? origin)
    {
        if (OwnerVillage != null || origin == null || !origin.TryGetOrigin<Village>(out var village)) return;
        // Rivals can storm a tower that stands, but not a ruin.
        if (IsRuin) TurnBackOthersThan(village!);
        SetOwnerVillage(village);
    }

    public void TakeDamage(float amount) => Objective.Receiver.ApplyDamage(new(amount));

    /// <summary>Repairs a share of the tower's full health. Returns false if there was no damage.</summary>
    public bool TryRepair(float maxHealthFraction) => Health < MaxHealth && HealthComponent.Heal(MaxHealth * maxHealthFraction) > 0;

    /// <summary>
    /// Also reports the tower's fall and its damage. A change of level changes the health as well, which isn't reported as damage.
    /// </summary>
    public override void Follow(int level, Village? owner, TradeCounts inside, HealthSnapshot health)
    {
        var isKnown = level == Level.CurrentLevel;
        if (level == 0 && !IsRuin) RaiseFall();
        base.Follow(level, owner, inside, health);
        if (isKnown) RaiseDamage(Health);
        else wounds.Look(HealthComponent);
    }

    protected override void OnCreate()
    {
        wounds = new(HealthComponent);
        HealthComponent.OnHealthChanged += RaiseDamage;
        Level.LevelChanged += Refresh;
        Destination.UnitAcceptor = Add<TowerWarriorAcceptor>();
        base.OnCreate();
    }

    protected override void OnStart() => Level.ApplyCurrentLevel();

    protected override void OnDestroy() => BindBuffs(null);

    protected override void OnUnitJoined(UnitContributionComponent unit)
    {
        ClaimFor(unit.Get<UnitOriginComponent>());
        Refresh();
    }

    protected override void OnGarrisonFull()
    {
        if (Level.Upgrade()) Level.ApplyCurrentLevel();
    }

    /// <summary>Also gives the tower the upgrades that its owner has for towers, and lets it earn for him.</summary>
    protected override void ApplyOwner()
    {
        base.ApplyOwner();
        if (Objective.Target.AimPoint == Transform) Objective.Target.SetAimPoint(Shots.ProjectileSpawnPoint);
        BindBuffs(OwnerVillage != null ? OwnerVillage.VillageBuffs : null);
        Add<TowerResourceProducer>().SetOwnerVillage(OwnerVillage);
        ApplyUpgrades();
    }

    private void BindBuffs(VillageBuffs? next)
    {
        if (buffs != null) buffs.OnTowerBuffsChanged -= ApplyBuffs;
        buffs = next;
        if (buffs != null) buffs.OnTowerBuffsChanged += ApplyBuffs;
    }

    private void ApplyBuffs()
    {
        ApplyUpgrades();
        Level.RefreshMaxHealth();
    }

    private void RaiseDamage(float current)
    {
        var loss = wounds.Look(HealthComponent);
        if (loss <= 0) return;
        Damaged?.Invoke(this, loss);
        GameplayFeedbackEvents.Raise(
            GameplayFeedbackEventType.TowerDamaged, Transform, amount: loss, normalizedValue: HealthComponent.NormalizedHealth);
    }
}

using Battlefield.Economy;
using Battlefield.Forces;
using Domain.Economy.Upgrades;
using Domain.Strongholds.Towers;

namespace Battlefield.Strongholds;

/// <content>How a tower fights.</content>
public sealed partial class Tower
{
    private TowerBaseStats baseStats = TowerBaseStats.Standard;
    private TowerStats stats;

    /// <summary>The tower's own values, which lasting upgrades and buffs multiply.</summary>
    public TowerBaseStats BaseStats { get; set; } = TowerBaseStats.Standard;

    public float BaseAttackRange => baseStats.Range;

    /// <summary>Returns the current range of arrows in metres, which is shorter at night.</summary>
    public float GetAttackRange() => SceneRangedRange.Apply(this, stats.AttackRange, fortified: true);

    public float GetArtilleryBaseRange() => stats.ArtilleryBaseRange;

    /// <summary>Takes over the range from the host, who knows all lasting upgrades.</summary>
    public void ApplyReplicatedRange(float baseRange)
    {
        baseStats = baseStats with { Range = baseRange };
        Refresh();
    }

    private void ApplyUpgrades()
    {
        IMetaStatSource lasting = OwnerVillage.OrNull() ?? (IMetaStatSource)PlayerRecord.Instance;
        var (damage, range, speed, health) = buffs != null
            ? (buffs[Strength.TowerDamage], buffs[Strength.TowerRange],
                buffs[Strength.TowerAttackSpeed], buffs[Strength.TowerHealth])
            : (1, 1, 1, 1);
        health *= lasting.GetMetaStatMultiplier(Strength.TowerHealth);
        baseStats = BaseStats with
        {
            Damage = BaseStats.Damage * damage * lasting.GetMetaStatMultiplier(Strength.TowerDamage),
            Range = BaseStats.Range * range
                * TowerRangePolicy.ClampMetaMultiplier(lasting.GetMetaStatMultiplier(Strength.TowerRange)),
            AttackPeriod = BaseStats.AttackPeriod / (speed * lasting.GetMetaStatMultiplier(Strength.TowerAttackSpeed)),
        };
        Level.ApplyHealthMultiplier(health);
        Log.Info(
            $"Tower stats updated from buffs: Damage={baseStats.Damage}, Range={baseStats.Range}, "
            + $"AttackSpeed={baseStats.AttackPeriod}, HealthMultiplier={health}", this);
        Refresh();
    }

    /// <summary>Calculates the tower's strength anew. Called after any change of level, garrison, owner or upgrades.</summary>
    private void Refresh()
    {
        var inside = Inside;
        stats = new(baseStats, Level.CurrentLevelData, inside.Archers, inside.Swordsmen);
        Shots.SetCombatValues(stats.Damage, stats.AttackRange, stats.DetectionRange, stats.AttackPeriod, inside.Archers);
        Shots.SetExecutionPolicy(!IsRuin, ProjectileSource.Tower);
        Objective.Receiver.ConfigureProtection(stats.ArmorReduction, evasion: 0);
    }
}

using Battlefield.Economy;
using Battlefield.Forces;
using Domain.Economy.Upgrades;
using Domain.Strongholds.Towers;

namespace Battlefield.Strongholds;

/// <content>How a tower fights.</content>
public sealed partial class Tower
{
    private TowerFigures figures = TowerFigures.Standard;
    private TowerStats stats;

    /// <summary>The tower's own values, which lasting upgrades and buffs multiply.</summary>
    public TowerFigures AuthoredFigures { get; set; } = TowerFigures.Standard;

    public float BaseAttackRange => figures.Range;

    /// <summary>Returns the current range of arrows in metres, which is shorter at night.</summary>
    public float GetAttackRange() => SceneRangedRange.Apply(this, stats.AttackRange, fortified: true);

    public float GetArtilleryBaseRange() => stats.ArtilleryBaseRange;

    /// <summary>Takes over the range from the host, who knows all lasting upgrades.</summary>
    public void FollowRange(float baseRange)
    {
        figures = figures with { Range = baseRange };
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
        figures = AuthoredFigures with
        {
            Damage = AuthoredFigures.Damage * damage * lasting.GetMetaStatMultiplier(Strength.TowerDamage),
            Range = AuthoredFigures.Range * range
                * TowerRangePolicy.ClampMetaMultiplier(lasting.GetMetaStatMultiplier(Strength.TowerRange)),
            AttackPeriod = AuthoredFigures.AttackPeriod / (speed * lasting.GetMetaStatMultiplier(Strength.TowerAttackSpeed)),
        };
        Storeys.ApplyHealthMultiplier(health);
        Log.Info(
            $"Tower stats updated from buffs: Damage={figures.Damage}, Range={figures.Range}, "
            + $"AttackSpeed={figures.AttackPeriod}, HealthMultiplier={health}", this);
        Refresh();
    }

    /// <summary>Calculates the tower's strength anew. Called after any change of level, garrison, owner or upgrades.</summary>
    private void Refresh()
    {
        var inside = Inside;
        stats = new(figures, Storeys.CurrentLevelData, inside.Archers, inside.Swordsmen);
        Shots.SetCombatValues(stats.Damage, stats.AttackRange, stats.DetectionRange, stats.AttackPeriod, inside.Archers);
        Shots.SetExecutionPolicy(!IsRuin, ProjectileSource.Tower);
        Objective.Receiver.ConfigureProtection(stats.ArmorReduction, evasion: 0);
    }
}

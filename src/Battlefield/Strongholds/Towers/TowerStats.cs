using Domain.Strongholds.Towers;

namespace Battlefield.Strongholds;

/// <summary>Values of a tower without a level and without warriors inside.</summary>
/// <param name="AttackPeriod">Seconds from one volley to the next.</param>
public readonly record struct TowerBaseStats(
    float Damage, float Range, float DetectionRange, float AttackPeriod, float RangeBonusPerArcher)
{
    public static readonly TowerBaseStats Standard = new(
        TowerProgressionCatalog.BaseAttackDamage, TowerProgressionCatalog.BaseAttackRange,
        TowerProgressionCatalog.BaseDetectionRange, TowerProgressionCatalog.BaseAttackPeriod,
        TowerProgressionCatalog.ArcherRangeBonusPerArcher);
}

/// <summary>Values of a tower as it stands now: its own, raised by its level and by the warriors inside.</summary>
public readonly record struct TowerStats
{
    /// <summary>Shares by which each archer inside raises the tower's damage and the speed of its volleys.</summary>
    private const float DamagePerArcher = .25f, SpeedPerArcher = .02f;

    /// <summary>Armor of the first step, and factor from each step to the one after it.</summary>
    private const float FirstArmorStep = .1f, ArmorStepFactor = .95f;

    public TowerStats(TowerBaseStats baseStats, TowerLevelDefinition level, int archers, int swordsmen)
    {
        var attack = TowerRangePolicy.ArcherAttackMultiplier(level.Level.Value, archers, baseStats.RangeBonusPerArcher);
        Damage = baseStats.Damage * (1 + DamagePerArcher * archers);
        AttackPeriod = baseStats.AttackPeriod / (1 + SpeedPerArcher * archers);
        AttackRange = TowerRangePolicy.ArrowRange(baseStats.Range, level.AttackRangeMultiplier, attack);
        ArtilleryBaseRange = TowerRangePolicy.ArtilleryBaseRange(baseStats.Range, level.ArtilleryRangeMultiplier, attack);
        DetectionRange = baseStats.DetectionRange * level.DetectionRangeMultiplier
            * TowerRangePolicy.ArcherMultiplier(archers, baseStats.RangeBonusPerArcher);
        ArmorReduction = ArmorOf(swordsmen);
    }

    public float Damage { get; }

    /// <summary>Seconds from one volley to the next.</summary>
    public float AttackPeriod { get; }

    /// <summary>Range of arrows by day, in metres.</summary>
    public float AttackRange { get; }

    /// <summary>Range in metres that the weapons on the deck multiply with their own factors.</summary>
    public float ArtilleryBaseRange { get; }

    public float DetectionRange { get; }

    /// <summary>Share of all damage that the swordsmen absorb.</summary>
    public float ArmorReduction { get; }

    /// <summary>Returns the armor that swordsmen add. Each step needs one swordsman more than the step before, and adds a little less.</summary>
    private static float ArmorOf(int swordsmen)
    {
        var (armor, step) = (0f, FirstArmorStep);
        for (var stepCost = 1; swordsmen >= stepCost && armor < TowerProgressionCatalog.MaximumSwordsmanArmorReduction; stepCost++)
        {
            swordsmen -= stepCost;
            armor += step;
            step *= ArmorStepFactor;
        }
        return MathF.Min(armor, TowerProgressionCatalog.MaximumSwordsmanArmorReduction);
    }
}

using Domain.Strongholds.Towers;

namespace Battlefield.Strongholds;

/// <summary>What a tower could do without a level and without anybody inside.</summary>
/// <param name="AttackPeriod">Seconds from one volley to the next.</param>
public readonly record struct TowerFigures(
    float Damage, float Range, float DetectionRange, float AttackPeriod, float RangeBonusPerArcher)
{
    public static readonly TowerFigures Standard = new(
        TowerProgressionCatalog.BaseAttackDamage, TowerProgressionCatalog.BaseAttackRange,
        TowerProgressionCatalog.BaseDetectionRange, TowerProgressionCatalog.BaseAttackPeriod,
        TowerProgressionCatalog.ArcherRangeBonusPerArcher);
}

/// <summary>What a tower can do now: its own figures, raised by its level and by the people inside.</summary>
public readonly record struct TowerStats
{
    private const float DamagePerArcher = .25f, SpeedPerArcher = .02f;
    private const float FirstArmorStep = .1f, NextArmorStep = .95f;

    public TowerStats(TowerFigures figures, TowerLevelDefinition level, int archers, int swordsmen)
    {
        var attack = TowerRangePolicy.ArcherAttackMultiplier(level.Level.Value, archers, figures.RangeBonusPerArcher);
        Damage = figures.Damage * (1 + DamagePerArcher * archers);
        AttackPeriod = figures.AttackPeriod / (1 + SpeedPerArcher * archers);
        AttackRange = TowerRangePolicy.ArrowRange(figures.Range, level.AttackRangeMultiplier, attack);
        ArtilleryBaseRange = TowerRangePolicy.ArtilleryBaseRange(figures.Range, level.ArtilleryRangeMultiplier, attack);
        DetectionRange = figures.DetectionRange * level.DetectionRangeMultiplier
            * TowerRangePolicy.ArcherMultiplier(archers, figures.RangeBonusPerArcher);
        ArmorReduction = ArmorOf(swordsmen);
    }

    public float Damage { get; }

    /// <summary>Seconds from one volley to the next.</summary>
    public float AttackPeriod { get; }

    /// <summary>How far arrows fly by day.</summary>
    public float AttackRange { get; }

    /// <summary>What the tower's weapons multiply.</summary>
    public float ArtilleryBaseRange { get; }

    public float DetectionRange { get; }

    /// <summary>The share of every blow that the swordsmen take off.</summary>
    public float ArmorReduction { get; }

    /// <summary>Each step asks for one swordsman more than the last one and adds a little less.</summary>
    private static float ArmorOf(int swordsmen)
    {
        var (armor, next) = (0f, FirstArmorStep);
        for (var price = 1; swordsmen >= price && armor < TowerProgressionCatalog.MaximumSwordsmanArmorReduction; price++)
        {
            swordsmen -= price;
            armor += next;
            next *= NextArmorStep;
        }
        return MathF.Min(armor, TowerProgressionCatalog.MaximumSwordsmanArmorReduction);
    }
}

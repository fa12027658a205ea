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

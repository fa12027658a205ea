namespace Domain.Strongholds.Towers;

/// <summary>Calculates the range of towers, and limits what extends it.</summary>
public static class TowerRangePolicy
{
    /// <summary>Metres that no level and no number of archers extends.</summary>
    public const float MaximumArrowRange = 38, MaximumArtilleryBaseRange = 38;

    public const float MaximumBuffMultiplier = 1.25f;
    public const float MaximumMetaMultiplier = 1.2f;
    public const float MetaIncreasePerLevel = .002f;

    private const int FirstLevelWithArchers = 2;

    public static float ArcherMultiplier(int archers, float bonusPerArcher) =>
        1 + Math.Max(0, archers) * Math.Clamp(bonusPerArcher, 0, TowerProgressionCatalog.ArcherRangeBonusPerArcher);

    /// <summary>Returns the factor by which archers extend the range of arrows, from the second level on.</summary>
    public static float ArcherAttackMultiplier(int level, int archers, float bonusPerArcher) =>
        level >= FirstLevelWithArchers ? ArcherMultiplier(archers, bonusPerArcher) : 1;

    public static float ArrowRange(float baseRange, float levelMultiplier, float archerMultiplier) =>
        Math.Clamp(baseRange * levelMultiplier * archerMultiplier, 0, MaximumArrowRange);

    public static float ArtilleryBaseRange(float baseRange, float levelMultiplier, float archerMultiplier) =>
        Math.Clamp(baseRange * levelMultiplier * archerMultiplier, 0, MaximumArtilleryBaseRange);

    public static float ClampBuffMultiplier(float multiplier) => Math.Clamp(multiplier, 0, MaximumBuffMultiplier);

    public static float ClampMetaMultiplier(float multiplier) => Math.Clamp(multiplier, 1, MaximumMetaMultiplier);
}

namespace Domain.Economy.Upgrades;

/// <summary>What the next level of an upgrade costs, who pays for it and what it gives.</summary>
public static class UpgradeProgressionPolicy
{
    /// <summary>One conquest point pays for one level of anything.</summary>
    public const int ConquestCost = 1;

    /// <summary>Conquest points are spared as long as meta points suffice.</summary>
    public static UpgradePayment SelectPayment(float metaPoints, int conquestPoints, int metaCost) =>
        metaPoints >= metaCost ? UpgradePayment.Meta
        : conquestPoints >= ConquestCost ? UpgradePayment.Conquest
        : UpgradePayment.Unavailable;

    public static float CalculateMultiplier(int level, float increasePerLevel) => 1 + level * increasePerLevel;

    /// <summary>The price of the level after this one; it stops at the largest number that there is.</summary>
    public static int CalculateCost(int level, int costPerLevel) => (int)Math.Min(costPerLevel * (level + 1L), int.MaxValue);
}

/// <summary>Which points pay for an upgrade.</summary>
public enum UpgradePayment
{
    Unavailable = 0,
    Meta = 1,
    Conquest = 2,
}

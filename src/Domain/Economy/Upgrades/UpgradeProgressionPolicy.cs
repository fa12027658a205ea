namespace Domain.Economy.Upgrades;

/// <summary>Price and effect of an upgrade's next level, and the points that pay for it.</summary>
public static class UpgradeProgressionPolicy
{
    /// <summary>Conquest points that one level of any upgrade costs.</summary>
    public const int ConquestCost = 1;

    /// <summary>Chooses the points that pay. Conquest points are saved as long as there are enough meta points.</summary>
    public static UpgradePayment SelectPayment(float metaPoints, int conquestPoints, int metaCost) =>
        metaPoints >= metaCost ? UpgradePayment.Meta
        : conquestPoints >= ConquestCost ? UpgradePayment.Conquest
        : UpgradePayment.Unavailable;

    public static float CalculateMultiplier(int level, float increasePerLevel) => 1 + level * increasePerLevel;

    /// <summary>Returns the price of the level after this one, up to the largest number that an int can hold.</summary>
    public static int CalculateCost(int level, int costPerLevel) => (int)Math.Min(costPerLevel * (level + 1L), int.MaxValue);
}

/// <summary>The kind of points that pays for an upgrade.</summary>
public enum UpgradePayment
{
    Unavailable = 0,
    Meta = 1,
    Conquest = 2,
}

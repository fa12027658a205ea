using Domain.Economy.Production;

namespace Battlefield.Forces;

/// <summary>Calculates the prices of a village's warriors. Each warrior of a trade makes further ones dearer.</summary>
[OnlyOne]
public sealed class WarriorPrices : Component
{
    /// <summary>Share by which each warrior of a trade makes the next one dearer.</summary>
    public float PriceScalingFactor { get; set; } = .1f;

    public int GetWarriorCount(WarriorType type)
    {
        var village = Get<Village>();
        if (village == null) return 0;
        var count = 0;
        foreach (var warrior in village.OwnedWarriors)
            if (warrior != null && warrior.WarriorType == type) count++;
        return count;
    }

    public int GetTotalScaledPriceForMultipleWarriors(WarriorType type, int basePrice, int amount) =>
        ProgressivePricePolicy.CalculateBatchPrice(basePrice, PriceScalingFactor, GetWarriorCount(type), amount);

    /// <summary>Returns the prices of 0, 1, 2 … warriors together, up to the given number.</summary>
    public int[] GetBatchPrices(WarriorType type, int basePrice, int maximumAmount)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(maximumAmount);
        var owned = GetWarriorCount(type);
        return
        [
            .. Enumerable.Range(0, maximumAmount + 1)
                .Select(amount => ProgressivePricePolicy.CalculateBatchPrice(basePrice, PriceScalingFactor, owned, amount)),
        ];
    }
}

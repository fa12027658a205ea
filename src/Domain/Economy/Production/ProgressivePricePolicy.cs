namespace Domain.Economy.Production;

/// <summary>Calculates prices that rise with every piece already owned.</summary>
public static class ProgressivePricePolicy
{
    public static float Multiplier(float scalingFactor, int ownedCount) => (float)Math.Pow(1 + scalingFactor, ownedCount);

    /// <summary>Returns the price of several pieces at once. Only the sum is rounded.</summary>
    public static int CalculateBatchPrice(int basePrice, float scalingFactor, int ownedCount, int amount)
    {
        var sum = 0f;
        for (var i = 0; i < amount; i++) sum += Multiplier(scalingFactor, ownedCount + i) * basePrice;
        return RoundToEven(sum);
    }

    public static int RoundToEven(float value) => (int)Math.Round((double)value, MidpointRounding.ToEven);
}

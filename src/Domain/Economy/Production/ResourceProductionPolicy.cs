namespace Domain.Economy.Production;

/// <summary>How much a building makes in a second.</summary>
public static class ResourceProductionPolicy
{
    public const float AdditionalContributorBonus = .25f;

    private static readonly float[] FirstBonuses = [10, 5, 2, 1, .5f];

    /// <summary>What the contributor at this place adds. The first ones count most.</summary>
    public static float InitialContributorBonus(int index) =>
        (uint)index < FirstBonuses.Length ? FirstBonuses[index] : AdditionalContributorBonus;

    public static float ContributorEfficiencyMultiplier(int contributors)
    {
        var multiplier = 1f;
        for (var i = 0; i < contributors; i++) multiplier += InitialContributorBonus(i);
        return multiplier;
    }

    public static float CalculateRate(
        float baseRate, int contributors, float progressionMultiplier, float buffMultiplier, float synergyMultiplier) =>
        baseRate * progressionMultiplier * buffMultiplier * synergyMultiplier * ContributorEfficiencyMultiplier(contributors);

    /// <summary>What producers of the same kind gain from one another. A maximum of zero or less is none.</summary>
    public static float CalculateSynergyMultiplier(int activeProducerCount, float growthBase, float maxMultiplier)
    {
        var multiplier = (float)Math.Pow(Math.Max(1, growthBase), Math.Max(1, activeProducerCount) - 1);
        return maxMultiplier > 0 ? Math.Min(multiplier, maxMultiplier) : multiplier;
    }
}

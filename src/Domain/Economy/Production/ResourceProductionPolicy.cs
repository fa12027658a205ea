namespace Domain.Economy.Production;

/// <summary>Calculates how much a building produces per second.</summary>
public static class ResourceProductionPolicy
{
    public const float AdditionalContributorBonus = .25f;

    private static readonly float[] FirstBonuses = [10, 5, 2, 1, .5f];

    /// <summary>Returns the bonus of the contributor at this index. The first ones add most.</summary>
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

    /// <summary>Returns the factor that producers of one kind gain from one another. A maximum of 0 or less means no limit.</summary>
    public static float CalculateSynergyMultiplier(int activeProducerCount, float growthBase, float maxMultiplier)
    {
        var multiplier = (float)Math.Pow(Math.Max(1, growthBase), Math.Max(1, activeProducerCount) - 1);
        return maxMultiplier > 0 ? Math.Min(multiplier, maxMultiplier) : multiplier;
    }
}

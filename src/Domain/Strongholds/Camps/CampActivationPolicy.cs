namespace Domain.Strongholds.Camps;

/// <summary>A camp lets a village be until its towers are high enough, unless it was provoked.</summary>
public static class CampActivationPolicy
{
    public static CampActivationDecision Decide(int requiredTowerLevels, int availableTowerLevels, bool isProvoked)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(requiredTowerLevels);
        var available = Math.Max(0, availableTowerLevels);
        return isProvoked || available >= requiredTowerLevels
            ? CampActivationDecision.Ready
            : new(false, (double)available / requiredTowerLevels);
    }
}

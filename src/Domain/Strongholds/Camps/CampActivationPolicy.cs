namespace Domain.Strongholds.Camps;

/// <summary>
/// Decides when a camp may attack a village: once the village's towers are high enough, or at once if it has provoked the camp.
/// </summary>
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

/// <summary>Whether a camp may send its waves to a village, and how near it is to that, from 0 to 1.</summary>
public readonly record struct CampActivationDecision
{
    public CampActivationDecision(bool mayBeginWaves, double progress) =>
        (MayBeginWaves, Progress) = (mayBeginWaves, Math.Clamp(progress, 0, 1));

    public static CampActivationDecision Ready => new(true, 1);

    public bool MayBeginWaves { get; }

    public double Progress { get; }
}

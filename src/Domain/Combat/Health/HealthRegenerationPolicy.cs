namespace Domain.Combat.Health;

/// <summary>How much health comes back by itself in a step of time.</summary>
public static class HealthRegenerationPolicy
{
    public static double Calculate(
        double currentHealth, double maximumHealth, double ratePerSecond, double deltaSeconds, bool isAlive)
    {
        if (!double.IsFinite(currentHealth) || currentHealth < 0) throw new ArgumentOutOfRangeException(nameof(currentHealth));
        if (!double.IsFinite(maximumHealth) || maximumHealth < 0) throw new ArgumentOutOfRangeException(nameof(maximumHealth));
        if (!double.IsFinite(ratePerSecond)) throw new ArgumentOutOfRangeException(nameof(ratePerSecond));
        if (!double.IsFinite(deltaSeconds)) throw new ArgumentOutOfRangeException(nameof(deltaSeconds));

        if (!isAlive || currentHealth >= maximumHealth) return 0;
        return Math.Min(maximumHealth - currentHealth, Math.Max(0, ratePerSecond) * Math.Max(0, deltaSeconds));
    }
}

namespace Domain.Combat.Artillery;

/// <summary>The times at which the shells of a barrage fall.</summary>
public sealed class ArtilleryBarrageSchedule
{
    private ArtilleryBarrageSchedule(IReadOnlyList<ArtilleryShotSchedule> shots, double cleanupAfterSeconds) =>
        (Shots, CleanupAfterSeconds) = (shots, cleanupAfterSeconds);

    public IReadOnlyList<ArtilleryShotSchedule> Shots { get; }

    /// <summary>Seconds from the beginning of the strike until its remains are cleared away.</summary>
    public double CleanupAfterSeconds { get; }

    /// <summary>Spreads the shells evenly over the barrage: the first falls at once, the last at the end.</summary>
    public static ArtilleryBarrageSchedule Create(
        int projectileCount, double barrageDurationSeconds, double cleanupDelaySeconds)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(projectileCount, 1);
        Require.NotNegative(barrageDurationSeconds);
        Require.NotNegative(cleanupDelaySeconds);
        var gaps = Math.Max(1, projectileCount - 1);
        return new(
            [
                .. Enumerable.Range(0, projectileCount)
                    .Select(i => new ArtilleryShotSchedule(i, i * barrageDurationSeconds / gaps)),
            ],
            barrageDurationSeconds + cleanupDelaySeconds);
    }
}

/// <summary>The time at which one shell falls, counted from the beginning of its barrage.</summary>
public readonly record struct ArtilleryShotSchedule(int Index, double ExecuteAfterSeconds);

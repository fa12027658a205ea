namespace Domain.Combat.Artillery;

/// <summary>When the shells of a barrage fall.</summary>
public sealed class ArtilleryBarrageSchedule
{
    private ArtilleryBarrageSchedule(IReadOnlyList<ArtilleryShotSchedule> shots, double cleanupAfterSeconds) =>
        (Shots, CleanupAfterSeconds) = (shots, cleanupAfterSeconds);

    public IReadOnlyList<ArtilleryShotSchedule> Shots { get; }

    /// <summary>When what is left of the strike is cleared away.</summary>
    public double CleanupAfterSeconds { get; }

    /// <summary>Spreads the shells evenly: the first falls at once, the last at the end.</summary>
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

/// <summary>When one shell of a barrage falls, counted from its beginning.</summary>
public readonly record struct ArtilleryShotSchedule(int Index, double ExecuteAfterSeconds);

using SharedKernel.Time;

namespace Domain.Match.DayNight;

/// <summary>Day and night over a match: from its beginning, round and round, until it is over.</summary>
public sealed class DayNightCycle : IDayNightReadModel
{
    public const double CycleSeconds = 360;
    public const double DuskAtSeconds = 180;
    public const double NightAtSeconds = 186;
    public const double DawnAtSeconds = 354;

    /// <summary>How long dusk takes, and dawn.</summary>
    public const double TransitionSeconds = 6;

    private readonly IClock clock;
    private double? startedAt;
    private DayNightSnapshot? completed;

    public DayNightCycle(IClock clock)
    {
        ArgumentNullException.ThrowIfNull(clock);
        this.clock = clock;
    }

    public bool IsRunning => startedAt is not null && completed is null;

    public void Begin()
    {
        if (completed is null) startedAt ??= clock.NowSeconds;
    }

    public DayNightSnapshot Read() =>
        completed ?? new(startedAt is { } start ? Math.Max(0, clock.NowSeconds - start) : 0);

    /// <summary>Stops the time of day for good.</summary>
    public void Complete() => completed ??= Read();
}

public enum DayNightStage
{
    Day = 0,
    Dusk = 1,
    Night = 2,
    Dawn = 3,
}

/// <summary>What time of day it is.</summary>
public readonly record struct DayNightSnapshot
{
    public DayNightSnapshot(double elapsedSeconds)
    {
        Require.NotNegative(elapsedSeconds);
        var time = elapsedSeconds % DayNightCycle.CycleSeconds;
        (Stage, var end) = time switch
        {
            < DayNightCycle.DuskAtSeconds => (DayNightStage.Day, DayNightCycle.DuskAtSeconds),
            < DayNightCycle.NightAtSeconds => (DayNightStage.Dusk, DayNightCycle.NightAtSeconds),
            < DayNightCycle.DawnAtSeconds => (DayNightStage.Night, DayNightCycle.DawnAtSeconds),
            _ => (DayNightStage.Dawn, DayNightCycle.CycleSeconds),
        };
        ElapsedSeconds = elapsedSeconds;
        CycleIndex = (long)(elapsedSeconds / DayNightCycle.CycleSeconds);
        NormalizedPhase = time / DayNightCycle.CycleSeconds;
        SecondsUntilNextStage = end - time;
    }

    public double ElapsedSeconds { get; }

    /// <summary>The days that have gone by.</summary>
    public long CycleIndex { get; }

    /// <summary>How much of this day and night has gone by, from 0 to below 1.</summary>
    public double NormalizedPhase { get; }

    public DayNightStage Stage { get; }

    public double SecondsUntilNextStage { get; }
}

/// <summary>Tells the time of day of a match, wherever its clock runs.</summary>
public interface IDayNightReadModel
{
    DayNightSnapshot Read();
}

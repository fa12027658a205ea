using SharedKernel.Time;

namespace Domain.Match.DayNight;

/// <summary>The cycle of day and night in a match, from its beginning to its end.</summary>
public sealed class DayNightCycle : IDayNightReadModel
{
    public const double CycleSeconds = 360;
    public const double DuskAtSeconds = 180;
    public const double NightAtSeconds = DuskAtSeconds + TransitionSeconds;
    public const double DawnAtSeconds = CycleSeconds - TransitionSeconds;

    /// <summary>Seconds that dusk takes, and dawn.</summary>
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

    /// <summary>Stops the cycle for good, at the present time of day.</summary>
    public void Complete() => completed ??= Read();
}

public enum DayNightStage
{
    Day = 0,
    Dusk = 1,
    Night = 2,
    Dawn = 3,
}

/// <summary>The time of day in a match.</summary>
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

    /// <summary>Number of full cycles that have passed.</summary>
    public long CycleIndex { get; }

    /// <summary>Share of the present cycle that has passed, from 0 to below 1.</summary>
    public double NormalizedPhase { get; }

    public DayNightStage Stage { get; }

    public double SecondsUntilNextStage { get; }
}

/// <summary>Tells the time of day in a match, on whichever machine its clock runs.</summary>
public interface IDayNightReadModel
{
    DayNightSnapshot Read();
}

namespace Domain.Match.DayNight;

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

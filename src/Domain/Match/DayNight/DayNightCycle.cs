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

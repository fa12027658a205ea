namespace Domain.Forces;

/// <summary>
/// Decides when a camp's next wave comes. The first one comes after a grace period, the others at regular intervals. While the camp is
/// alarmed they come faster, and go on after all the waves that were written for it. Times are seconds on the caller's clock.
/// </summary>
public sealed class WaveSchedule
{
    public const double MinimumIntervalSeconds = .01;

    private readonly double gracePeriodSeconds;
    private readonly double spawnIntervalSeconds;
    private readonly double alarmIntervalMultiplier;
    private readonly int alarmWaveIndexOffset;
    private double nextWaveAt;
    private IWavePressure? pressure;

    /// <summary>Factor of the pressure when the present wait was scheduled. It stays the same until the next wave.</summary>
    private double retainedPressure = 1;

    public WaveSchedule(
        int totalWaves,
        double gracePeriodSeconds,
        double spawnIntervalSeconds,
        double alarmIntervalMultiplier,
        int alarmWaveIndexOffset)
    {
        if (!IsShare(alarmIntervalMultiplier))
            throw new ArgumentOutOfRangeException(nameof(alarmIntervalMultiplier), "The alarm multiplier must be in (0, 1].");
        TotalWaves = totalWaves;
        this.gracePeriodSeconds = gracePeriodSeconds;
        this.spawnIntervalSeconds = spawnIntervalSeconds;
        this.alarmIntervalMultiplier = alarmIntervalMultiplier;
        this.alarmWaveIndexOffset = alarmWaveIndexOffset;
    }

    /// <summary>Number of waves written for the camp. An alarmed schedule goes beyond them.</summary>
    public int TotalWaves { get; }

    /// <summary>Number of waves started since the schedule last began.</summary>
    public int CurrentWave { get; private set; }

    public bool IsAlarmed { get; private set; }

    public bool HasBegun { get; private set; }

    /// <summary>Seconds that the whole wait for the next wave takes.</summary>
    public double CurrentIntervalSeconds { get; private set; }

    /// <summary>Furthest written wave that ever started. A pause doesn't reset it.</summary>
    public int FurthestWaveStarted { get; private set; }

    public bool HasEverBegun { get; private set; }

    public bool HasUpcomingWave => !IsLastWave || (TotalWaves > 0 && IsAlarmed);

    /// <summary>Whether every written wave has started.</summary>
    public bool IsLastWave => CurrentWave >= TotalWaves;

    /// <summary>Index of the wave whose foes come next. While the camp is alarmed it lies further ahead.</summary>
    public int EffectiveWaveIndex
    {
        get
        {
            var ahead = Math.Max(IsAlarmed ? alarmWaveIndexOffset : 0, IsLastWave ? 1 : 0);
            return (int)Math.Min(int.MaxValue, (long)CurrentWave + ahead);
        }
    }

    // Pressure and alarm don't add up: the stronger one counts.
    private double SpawnInterval => Math.Max(
        MinimumIntervalSeconds, Math.Min(retainedPressure, IsAlarmed ? alarmIntervalMultiplier : 1) * spawnIntervalSeconds);

    /// <summary>Sets or clears the pressure, which takes effect when the next wave is scheduled.</summary>
    public void BindPressure(IWavePressure? value) => pressure = value;

    public void Begin(double currentTime)
    {
        if (HasBegun) return;
        HasBegun = HasEverBegun = true;
        retainedPressure = 1;
        Wait(currentTime, gracePeriodSeconds);
    }

    /// <summary>Stops the waves. After that, they begin again from the first one.</summary>
    public void Pause()
    {
        IsAlarmed = HasBegun = false;
        CurrentWave = 0;
    }

    public bool IsWaveDue(double currentTime) => HasBegun && HasUpcomingWave && currentTime >= nextWaveAt;

    /// <summary>Counts a wave as started. Returns false when there is none left.</summary>
    public bool RecordWaveStarted()
    {
        if (!HasUpcomingWave) return false;
        if (CurrentWave < int.MaxValue) CurrentWave++;
        FurthestWaveStarted = Math.Max(FurthestWaveStarted, Math.Min(TotalWaves, CurrentWave));
        return true;
    }

    public void ScheduleNextWave(double currentTime)
    {
        var multiplier = pressure?.IntervalMultiplier ?? 1;
        if (!IsShare(multiplier)) throw new ArgumentOutOfRangeException(nameof(pressure), "Wave pressure must be in (0, 1].");
        retainedPressure = multiplier;
        Wait(currentTime, SpawnInterval);
    }

    /// <summary>Switches the alarm on or off. The share of the wait that has already passed is kept.</summary>
    public void SetAlarmMode(bool alarmed, double currentTime)
    {
        if (alarmed == IsAlarmed) return;
        IsAlarmed = alarmed;
        if (!HasBegun) return;
        if (IsLastWave)
        {
            if (HasUpcomingWave) ScheduleNextWave(currentTime);
        }
        else if (CurrentIntervalSeconds > 0)
        {
            var startedAt = nextWaveAt - CurrentIntervalSeconds;
            var progress = Math.Clamp((currentTime - startedAt) / CurrentIntervalSeconds, 0, 1);
            CurrentIntervalSeconds = SpawnInterval;
            nextWaveAt = currentTime + CurrentIntervalSeconds * (1 - progress);
        }
    }

    public double TimeUntilNextWave(double currentTime) => HasUpcomingWave ? Math.Max(0, nextWaveAt - currentTime) : 0;

    private static bool IsShare(double multiplier) => multiplier is > 0 and <= 1;

    private void Wait(double currentTime, double interval) =>
        (nextWaveAt, CurrentIntervalSeconds) = (currentTime + interval, interval);
}

/// <summary>Makes waves come faster, as the night does.</summary>
public interface IWavePressure
{
    /// <summary>Factor on the time between waves: above 0, and 1 without any pressure.</summary>
    double IntervalMultiplier { get; }
}

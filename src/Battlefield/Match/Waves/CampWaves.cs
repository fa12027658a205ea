using Domain.Economy.Rewards;
using Domain.Forces;

namespace Battlefield.Match.Waves;

/// <summary>
/// The waves of one camp: which comes next, which foes are in it, which of them still wait to leave, and how many waves have been
/// beaten. Times are seconds on the battle's clock.
/// </summary>
public sealed class CampWaves(SpawnerSettings settings)
{
    /// <summary>Number of foes that leave the camp at once.</summary>
    private const int GroupSize = 5;

    /// <summary>A boss climbs over the camp's palisade.</summary>
    private static readonly Vector3 BossPosition = new(0, 3, 0);

    private readonly CompletedWaveTracker tracker = new();
    private readonly Queue<SpawnInfo> queue = [];
    private double nextRelease;
    private int lastTrackedWave, scheduleRun, remaining;
    private float? dormantProgress;

    public WaveSchedule Schedule { get; } = new(
        settings.Waves[^1].Index, settings.GracePeriod, settings.SpawnInterval,
        settings.AlarmSpawnIntervalMultiplier, settings.AlarmWaveIndexOffset);

    public bool HasEnded { get; private set; }

    public int CompletedWaves => tracker.Completed;

    /// <summary>Number of waves that count. A camp that needn't be beaten has none until it is woken.</summary>
    public int TotalWaves => settings.OptionalUntilActivated && !Schedule.HasEverBegun ? 0 : Schedule.TotalWaves;

    /// <summary>Whether no foes wait to leave, and none of those who left is alive.</summary>
    public bool IsIdle => queue.Count == 0 && remaining < 1;

    /// <summary>Whether the camp has been provoked to send waves without end.</summary>
    public bool IsEndless => Schedule.IsAlarmed && !settings.StopsAfterLastWave;

    public bool HasUpcomingWave => Schedule.HasUpcomingWave && (!Schedule.IsLastWave || IsEndless);

    public bool IsComplete => IsIdle && (IsAsleep || !HasUpcomingWave);

    private bool IsAsleep => settings.OptionalUntilActivated && !Schedule.HasBegun;

    public void Begin(double now)
    {
        if (HasEnded || Schedule.HasBegun) return;
        nextRelease = now;
        dormantProgress = null;
        Schedule.Begin(now);
    }

    /// <summary>Calls off all foes that haven't left. Foes in the field fight on, but no wave waits for their end any more.</summary>
    public void Pause()
    {
        tracker.AbandonIncomplete();
        queue.Clear();
        remaining = 0;
        scheduleRun++;
        dormantProgress = null;
        Schedule.Pause();
    }

    public void End() => HasEnded = true;

    /// <summary>Sets how near a sleeping camp is to waking, from 0 to 1.</summary>
    public void SetDormantProgress(float progress) => dormantProgress = Math.Clamp(progress, 0, 1);

    /// <summary>Returns how far the camp is on its way to the next wave or to waking, from 0 to 1; null when neither will come.</summary>
    public float? Progress(double now)
    {
        if (HasEnded) return null;
        if (!Schedule.HasBegun) return dormantProgress;
        if (!HasUpcomingWave) return null;
        var wait = Schedule.CurrentIntervalSeconds;
        return wait > 0 ? (float)(1 - Math.Clamp(Schedule.TimeUntilNextWave(now) / wait, 0, 1)) : 1;
    }

    /// <summary>Starts the next wave, and returns null if there is none.</summary>
    public WaveStart? StartNext()
    {
        if (IsAsleep || !HasUpcomingWave) return null;
        var strength = Schedule.EffectiveWaveIndex;
        var wave = WaveConfigScaling.Evaluate(settings.Waves, strength);
        var isBoss = wave.BringsBoss(strength, settings.MinWaveForBoss);
        var enemies = isBoss ? wave.Boss!.Count : wave.TotalEnemies;
        var tracked = Track(enemies);
        if (isBoss) CallBoss(wave.Boss!, tracked, EndlessBossRewardPolicy.Points(strength, Schedule.TotalWaves));
        else CallFoes(wave.EnemyTypes, tracked);
        remaining += enemies;
        Schedule.RecordWaveStarted();
        return new(Schedule.CurrentWave, strength, enemies, isBoss);
    }

    /// <summary>Lets the next few foes leave when it is time.</summary>
    public void Release(double now, Action<SpawnInfo> leave)
    {
        if (HasEnded || !Schedule.HasBegun || queue.Count == 0 || now < nextRelease) return;
        nextRelease = now + settings.SpawnSpread;
        for (var left = GroupSize; left > 0 && queue.TryDequeue(out var next); left--) leave(next);
    }

    public void Defeated(SpawnInfo foe)
    {
        if (foe.Run != scheduleRun) return;
        remaining--;
        if (!HasEnded) tracker.Defeated(foe.Wave);
    }

    /// <summary>Counts a wave and returns its number, or 0 for the endless waves that an alarmed camp sends beyond its written ones.</summary>
    private int Track(int enemies)
    {
        if (Schedule.IsLastWave) return 0;
        tracker.Begin(++lastTrackedWave, enemies);
        return lastTrackedWave;
    }

    private void CallBoss(EnemyTypeConfig boss, int wave, int points)
    {
        for (var i = 0; i < boss.Count; i++) queue.Enqueue(new(BossPosition, boss, wave, points, scheduleRun));
    }

    private void CallFoes(IReadOnlyList<EnemyTypeConfig> groups, int wave)
    {
        foreach (var slot in WaveFormation.Create([.. groups.Select(static group => group.Count)]))
        {
            Vector3 position = new(settings.Offset.X * slot.Row, 0, settings.Offset.Y * slot.Column);
            queue.Enqueue(new(position, groups[slot.GroupIndex], wave, 1, scheduleRun));
        }
    }
}

/// <summary>A foe who waits for his turn to leave the camp.</summary>
/// <param name="Position">Place where he appears, relative to the camp.</param>
/// <param name="Wave">Number of the wave for which he counts; 0 for none.</param>
/// <param name="LootMetaPoints">Meta points that the loot of a boss is worth.</param>
/// <param name="Run">Which run of the schedule has sent him; a pause ends a run.</param>
public readonly record struct SpawnInfo(Vector3 Position, EnemyTypeConfig EnemyType, int Wave, int LootMetaPoints, int Run);

/// <summary>A wave that has just been started.</summary>
/// <param name="Number">Its place in the schedule, counted from 1.</param>
/// <param name="Strength">Number of the wave for which its foes were written. An alarm sends stronger ones.</param>
public readonly record struct WaveStart(int Number, int Strength, int Enemies, bool IsBoss);

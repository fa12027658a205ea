using Domain.Economy.Rewards;
using Domain.Forces;

namespace Battlefield.Match.Waves;

/// <summary>
/// The waves of one camp: which comes next, who is in it, who still waits to leave, and how many have been beaten. Times are
/// seconds on the battle's clock.
/// </summary>
public sealed class CampWaves(SpawnerSettings settings)
{
    /// <summary>How many leave the camp at once.</summary>
    private const int Handful = 5;

    /// <summary>A boss comes over the palisade.</summary>
    private static readonly Vector3 BossPosition = new(0, 3, 0);

    private readonly CompletedWaveTracker tracker = new();
    private readonly Queue<SpawnInfo> queue = [];
    private double nextRelease;
    private int lastTrackedWave, run, remaining;
    private float? dormantProgress;

    public WaveSchedule Schedule { get; } = new(
        settings.Waves[^1].Index, settings.GracePeriod, settings.SpawnInterval,
        settings.AlarmSpawnIntervalMultiplier, settings.AlarmWaveIndexOffset);

    public bool HasEnded { get; private set; }

    public int CompletedWaves => tracker.Completed;

    /// <summary>The waves of a camp that need not be beaten count only once something has woken it.</summary>
    public int TotalWaves => settings.OptionalUntilActivated && !Schedule.HasEverBegun ? 0 : Schedule.TotalWaves;

    /// <summary>Nobody waits to leave, and of those who left nobody lives.</summary>
    public bool IsIdle => queue.Count == 0 && remaining < 1;

    public bool IsComplete => IsIdle && (IsAsleep || !Schedule.HasUpcomingWave);

    private bool IsAsleep => settings.OptionalUntilActivated && !Schedule.HasBegun;

    public void Begin(double now)
    {
        if (HasEnded || Schedule.HasBegun) return;
        nextRelease = now;
        dormantProgress = null;
        Schedule.Begin(now);
    }

    /// <summary>Calls off everyone who hasn't left. Foes in the field fight on, but no wave waits for their end any more.</summary>
    public void Pause()
    {
        tracker.AbandonIncomplete();
        queue.Clear();
        remaining = 0;
        run++;
        dormantProgress = null;
        Schedule.Pause();
    }

    public void End() => HasEnded = true;

    /// <summary>How near a sleeping camp is to waking.</summary>
    public void SetDormantProgress(float progress) => dormantProgress = Math.Clamp(progress, 0, 1);

    /// <summary>How far the camp is on its way to the next wave or to waking, from 0 to 1; null when nothing comes.</summary>
    public float? Progress(double now)
    {
        if (HasEnded) return null;
        if (!Schedule.HasBegun) return dormantProgress;
        if (!Schedule.HasUpcomingWave) return null;
        var wait = Schedule.CurrentIntervalSeconds;
        return wait > 0 ? (float)(1 - Math.Clamp(Schedule.TimeUntilNextWave(now) / wait, 0, 1)) : 1;
    }

    /// <summary>Calls up the next wave; null when there is none.</summary>
    public WaveStart? StartNext()
    {
        if (IsAsleep || !Schedule.HasUpcomingWave) return null;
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

    /// <summary>Lets the next handful leave when it is time.</summary>
    public void Release(double now, Action<SpawnInfo> leave)
    {
        if (HasEnded || !Schedule.HasBegun || queue.Count == 0 || now < nextRelease) return;
        nextRelease = now + settings.SpawnSpread;
        for (var left = Handful; left > 0 && queue.TryDequeue(out var next); left--) leave(next);
    }

    public void Defeated(SpawnInfo foe)
    {
        if (foe.Run != run) return;
        remaining--;
        if (!HasEnded) tracker.Defeated(foe.Wave);
    }

    /// <summary>What an alarmed camp sends beyond its written waves is endless and isn't counted as waves.</summary>
    private int Track(int enemies)
    {
        if (Schedule.IsLastWave) return 0;
        tracker.Begin(++lastTrackedWave, enemies);
        return lastTrackedWave;
    }

    private void CallBoss(EnemyTypeConfig boss, int wave, int points)
    {
        for (var i = 0; i < boss.Count; i++) queue.Enqueue(new(BossPosition, boss, wave, points, run));
    }

    private void CallFoes(IReadOnlyList<EnemyTypeConfig> groups, int wave)
    {
        foreach (var slot in WaveFormation.Create([.. groups.Select(static group => group.Count)]))
        {
            Vector3 position = new(settings.Offset.X * slot.Row, 0, settings.Offset.Y * slot.Column);
            queue.Enqueue(new(position, groups[slot.GroupIndex], wave, 1, run));
        }
    }
}

/// <summary>One foe who waits for his turn to leave the camp.</summary>
/// <param name="Position">Seen from the camp.</param>
/// <param name="Wave">The wave that he counts for, 0 for none.</param>
/// <param name="LootMetaPoints">What the loot of a boss is worth.</param>
/// <param name="Run">Which run of the schedule sent him; a pause ends a run.</param>
public readonly record struct SpawnInfo(Vector3 Position, EnemyTypeConfig EnemyType, int Wave, int LootMetaPoints, int Run);

/// <summary>A wave that has just been called up.</summary>
/// <param name="Number">Its place in the schedule, from 1 on.</param>
/// <param name="Strength">The number that its foes were written for; an alarm sends stronger ones.</param>
public readonly record struct WaveStart(int Number, int Strength, int Enemies, bool IsBoss);

using Battlefield.Forces;
using Battlefield.Strongholds;
using Domain.Forces;

namespace Battlefield.Match.Waves;

/// <summary>Sends the foes of one camp against a village, wave after wave.</summary>
[OnlyOne]
public sealed class EnemySpawner : Component, ISimulationBehaviour
{
    /// <summary>Metres above the ground at which foes appear, so that their feet aren't in it.</summary>
    private const float Lift = .1f;

    private readonly Dictionary<Enemy, SpawnInfo> foesInField = new(ReferenceEqualityComparer.Instance);
    private readonly Action<SpawnInfo> spawnFoe;
    private CampWaves? waves;
    private Village? targetVillage;
    private float? replicatedProgress;

    public EnemySpawner() => spawnFoe = SpawnFoe;

    /// <summary>Raised once, with whether the player has won, and with 0 in place of his meta points.</summary>
    public event Action<bool, int>? OnGameCompleted;

    /// <summary>Raised when a wave begins, with its place in the schedule and whether it is a boss.</summary>
    public event Action<EnemySpawner, int, bool>? OnWaveStarted;

    /// <summary>What the camp sends and when. Set by the scene.</summary>
    public SpawnerSettings? Settings { get; set; }

    /// <summary>Templates for each kind of foe. Set by the scene.</summary>
    public IReadOnlyDictionary<RaiderKind, Template> Foes { get; set; } = new Dictionary<RaiderKind, Template>();

    /// <summary>The gate at which foes appear; if it isn't set, they appear at the spawner.</summary>
    public Transform? Gate { get; set; }

    /// <summary>Returns the place at which foes from here enter a village. If it isn't set, they use the village's gate.</summary>
    public Func<Village, Vector3>? Approach { get; set; }

    public WaveSchedule Schedule => Waves.Schedule;

    public int CurrentWave => Schedule.CurrentWave;

    public int FurthestWaveStarted => Schedule.FurthestWaveStarted;

    public int TotalWaves => Waves.TotalWaves;

    public int CompletedWaves => Waves.CompletedWaves;

    public bool IsLastWave => Schedule.IsLastWave;

    public bool HasUpcomingWave => Waves.HasUpcomingWave;

    public bool IsScheduleBegun => Schedule.HasBegun;

    public bool IsAlarmed => Schedule.IsAlarmed;

    /// <summary>Whether the camp has been provoked to send waves without end.</summary>
    public bool IsEndless => Waves.IsEndless;

    public bool IsIdle => Waves.IsIdle;

    public bool IsComplete => Waves.IsComplete;

    /// <summary>Whether a battle can be won without beating this camp, as long as it hasn't been woken.</summary>
    public bool IsOptional => Plan.OptionalUntilActivated;

    public double CurrentWaveIntervalSeconds => Schedule.CurrentIntervalSeconds;

    public double TimeUntilNextWave => Schedule.TimeUntilNextWave(Now);

    /// <summary>How far the camp is on its way to the next wave or to waking, from 0 to 1; null when there is nothing to show.</summary>
    public float? SpawnProgress => IsActiveAndEnabled ? Waves.Progress(Now) : replicatedProgress;

    private SpawnerSettings Plan => Settings ?? throw new InvalidOperationException($"The spawner \"{Name}\" has no settings.");

    private CampWaves Waves => waves ??= new(Plan);

    private double Now => SceneSimulation.Time(this);

    public void BindWavePressure(IWavePressure? pressure) => Schedule.BindPressure(pressure);

    public void SetTargetVillage(Village? village) => targetVillage = village;

    /// <summary>Sets the progress on machines that don't simulate the battle.</summary>
    public void ApplyReplicatedProgress(float? progress) => replicatedProgress = progress;

    public void SetDormantProgress(float progress) => Waves.SetDormantProgress(progress);

    public void SetAlarmMode(bool alarmed) => Schedule.SetAlarmMode(alarmed, Now);

    public void BeginWaveSchedule() => Waves.Begin(Now);

    /// <summary>Stops the waves until they begin anew, from the first one. Foes in the field fight on.</summary>
    public void PauseWaveSchedule() => Waves.Pause();

    public void TickWaveSchedule(double currentTime)
    {
        // An alarmed schedule stays due for ever, even if the camp sends no more than its written waves.
        if (!Waves.HasEnded && HasUpcomingWave && Schedule.IsWaveDue(currentTime) && TriggerNextWave()) ScheduleNextWave(currentTime);
    }

    public void ScheduleNextWave(double currentTime) => Schedule.ScheduleNextWave(currentTime);

    /// <summary>Starts the next wave, whether it is due or not. Returns false if there is none.</summary>
    public bool TriggerNextWave()
    {
        if (Waves.StartNext() is not { } wave)
        {
            if (!Waves.HasUpcomingWave) Log.Info("All waves completed!", this);
            return false;
        }
        for (var i = 0; wave.IsBoss && i < wave.Enemies; i++) Log.Info($"Boss spawned for wave {wave.Strength}!", this);
        Log.Info($"Wave {wave.Number} queued! Enemies to spawn: {wave.Enemies}", this);
        OnWaveStarted?.Invoke(this, wave.Number, wave.IsBoss);
        return true;
    }

    public void EndGame(bool success)
    {
        if (Waves.HasEnded) return;
        Waves.End();
        OnGameCompleted?.Invoke(success, 0);
    }

    protected override void OnStart()
    {
        if (Get<EnemyCamp>() == null) BeginWaveSchedule();
    }

    protected override void OnUpdate()
    {
        if (SceneSimulation.IsPaused(this)) return;
        CountVanishedFoes();
        Waves.Release(Now, spawnFoe);
    }

    protected override void OnDestroy()
    {
        foreach (var foe in foesInField.Keys) foe.OnEnemyDeath -= HandleDeath;
    }

    private void SpawnFoe(SpawnInfo info)
    {
        if (!Foes.TryGetValue(info.EnemyType.Foe, out var template))
            throw new InvalidOperationException($"\"{Name}\" has no template for a {info.EnemyType.Foe}.");
        var gate = Gate != null ? Gate : Transform;
        var position = gate.Position + gate.DirectionToWorld(info.Position) + gate.Up * Lift;
        // The last rows of a large wave may lie beyond a cliff or the map's edge. Their foes start at the gate.
        if (BattleArena.Of(this).OrNull()?.HasWay(position, gate.Position) == false) position = gate.Position + gate.Up * Lift;
        var made = SimulationSpawnComponent.Ensure(Owner).Spawn(template, position, gate.Rotation, Transform, foe => SetUpFoe(foe, info));
        GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.EnemySpawned, made.Transform, isBoss: made.Get<Boss>() != null);
    }

    private void SetUpFoe(SceneObject made, SpawnInfo info)
    {
        var foe = made.Get<Enemy>()!;
        foe.SetTargetVillage(targetVillage, targetVillage != null ? Approach?.Invoke(targetVillage) : null);
        foe.SetAttributes(info.EnemyType.ToForceStats(foe.Stats.AttackDamage));
        var boss = made.Get<Boss>();
        if (boss != null)
        {
            boss.SetPointsReward(info.EnemyType.PointsReward >= 1 ? info.LootMetaPoints : 0);
            boss.SetLootMetaPoints(info.LootMetaPoints);
        }
        foesInField[foe] = info;
        foe.OnEnemyDeath += HandleDeath;
    }

    /// <summary>Counts foes who got into a village as defeated, since they have vanished without dying.</summary>
    private void CountVanishedFoes()
    {
        foreach (var (foe, info) in foesInField)
            if (foe == null && foesInField.Remove(foe!)) Waves.Defeated(info);
    }

    private void HandleDeath(Enemy foe)
    {
        foe.OnEnemyDeath -= HandleDeath;
        if (foesInField.Remove(foe, out var info)) Waves.Defeated(info);
    }
}

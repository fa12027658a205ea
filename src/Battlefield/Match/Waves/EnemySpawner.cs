using Battlefield.Forces;
using Battlefield.Strongholds;
using Domain.Forces;

namespace Battlefield.Match.Waves;

/// <summary>Sends the foes of one camp against a village, wave after wave.</summary>
[OnlyOne]
public sealed class EnemySpawner : Component, ISimulationBehaviour
{
    /// <summary>Nobody starts with his feet in the ground.</summary>
    private const float Lift = .1f;

    private readonly Dictionary<Enemy, SpawnInfo> field = new(ReferenceEqualityComparer.Instance);
    private readonly Action<SpawnInfo> leave;
    private CampWaves? waves;
    private Village? targetVillage;
    private float? replicatedProgress;

    public EnemySpawner() => leave = Leave;

    /// <summary>Told once, with whether the player won and the meta points.</summary>
    public event Action<bool, int>? OnGameCompleted;

    /// <summary>Told with the wave's place in the schedule and whether it is a boss.</summary>
    public event Action<EnemySpawner, int, bool>? OnWaveStarted;

    /// <summary>What it sends and when; scenes set it.</summary>
    public SpawnerSettings? Settings { get; set; }

    /// <summary>What foes of each kind are made from; scenes set it.</summary>
    public IReadOnlyDictionary<RaiderKind, Template> Foes { get; set; } = new Dictionary<RaiderKind, Template>();

    /// <summary>Where they come out; without one, where the spawner stands.</summary>
    public Transform? Gate { get; set; }

    /// <summary>From where its foes come at a village; without that, through the gate.</summary>
    public Func<Village, Vector3>? Approach { get; set; }

    public WaveSchedule Schedule => Waves.Schedule;

    public int CurrentWave => Schedule.CurrentWave;

    public int FurthestWaveStarted => Schedule.FurthestWaveStarted;

    public int TotalWaves => Waves.TotalWaves;

    public int CompletedWaves => Waves.CompletedWaves;

    public bool IsLastWave => Schedule.IsLastWave;

    public bool HasUpcomingWave => Schedule.HasUpcomingWave;

    public bool IsScheduleBegun => Schedule.HasBegun;

    public bool IsAlarmed => Schedule.IsAlarmed;

    public bool IsIdle => Waves.IsIdle;

    public bool IsComplete => Waves.IsComplete;

    /// <summary>Whether a battle can be won without it as long as nothing wakes it.</summary>
    public bool IsOptional => Plan.OptionalUntilActivated;

    public double CurrentWaveIntervalSeconds => Schedule.CurrentIntervalSeconds;

    public double TimeUntilNextWave => Schedule.TimeUntilNextWave(Now);

    /// <summary>How far it is on its way to the next wave or to waking, from 0 to 1; null when there is nothing to show.</summary>
    public float? SpawnProgress => IsActiveAndEnabled ? Waves.Progress(Now) : replicatedProgress;

    private SpawnerSettings Plan => Settings ?? throw new InvalidOperationException($"Nobody said what \"{Name}\" sends.");

    private CampWaves Waves => waves ??= new(Plan);

    private double Now => SceneSimulation.Time(this);

    public void BindWavePressure(IWavePressure? pressure) => Schedule.BindPressure(pressure);

    public void SetTargetVillage(Village? village) => targetVillage = village;

    /// <summary>Takes over how far it is where it is simulated.</summary>
    public void ApplyReplicatedProgress(float? progress) => replicatedProgress = progress;

    public void SetDormantProgress(float progress) => Waves.SetDormantProgress(progress);

    public void SetAlarmMode(bool alarmed) => Schedule.SetAlarmMode(alarmed, Now);

    public void BeginWaveSchedule() => Waves.Begin(Now);

    /// <summary>Sends nobody any more until it begins anew, from the first wave. Foes in the field fight on.</summary>
    public void PauseWaveSchedule() => Waves.Pause();

    public void TickWaveSchedule(double currentTime)
    {
        if (!Waves.HasEnded && Schedule.IsWaveDue(currentTime) && TriggerNextWave()) ScheduleNextWave(currentTime);
    }

    public void ScheduleNextWave(double currentTime) => Schedule.ScheduleNextWave(currentTime);

    /// <summary>Calls up the next wave, whether it is due or not; false when there is none.</summary>
    public bool TriggerNextWave()
    {
        if (Waves.StartNext() is not { } wave) return false;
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
        MissThoseWhoGotThrough();
        Waves.Release(Now, leave);
    }

    protected override void OnDestroy()
    {
        foreach (var foe in field.Keys) foe.OnEnemyDeath -= Fell;
    }

    private void Leave(SpawnInfo who)
    {
        if (!Foes.TryGetValue(who.EnemyType.Foe, out var template))
            throw new InvalidOperationException($"\"{Name}\" has no template for a {who.EnemyType.Foe}.");
        var gate = Gate != null ? Gate : Transform;
        var position = gate.Position + gate.DirectionToWorld(who.Position) + gate.Up * Lift;
        var made = SimulationSpawnComponent.Ensure(Owner).Spawn(template, position, gate.Rotation, Transform, foe => Send(foe, who));
        GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.EnemySpawned, made.Transform, isBoss: made.Get<Boss>() != null);
    }

    private void Send(SceneObject made, SpawnInfo who)
    {
        var foe = made.Get<Enemy>()!;
        foe.SetTargetVillage(targetVillage, targetVillage != null ? Approach?.Invoke(targetVillage) : null);
        foe.SetAttributes(who.EnemyType.ToForceStats(foe.Stats.AttackDamage));
        var boss = made.Get<Boss>();
        if (boss != null)
        {
            boss.SetPointsReward(who.EnemyType.PointsReward >= 1 ? who.LootMetaPoints : 0);
            boss.SetLootMetaPoints(who.LootMetaPoints);
        }
        field[foe] = who;
        foe.OnEnemyDeath += Fell;
    }

    /// <summary>Whoever got into a village is gone without having fallen.</summary>
    private void MissThoseWhoGotThrough()
    {
        foreach (var (foe, who) in field)
            if (foe == null && field.Remove(foe!)) Waves.Defeated(who);
    }

    private void Fell(Enemy foe)
    {
        foe.OnEnemyDeath -= Fell;
        if (field.Remove(foe, out var who)) Waves.Defeated(who);
    }
}

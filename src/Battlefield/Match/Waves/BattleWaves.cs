using Battlefield.Economy;
using Domain.Combat.Identity;
using Domain.Forces;
using SharedKernel.Teams;

namespace Battlefield.Match.Waves;

/// <summary>Runs all camps of a battle, counts their waves, and ends the battle once.</summary>
[OnlyOne]
public sealed class BattleWaves : Component
{
    private EnemySpawner[] spawners = [];

    /// <summary>Raised once, with whether the player has won, and with 0: <see cref="PlayerRecord"/> counts the meta points.</summary>
    public event Action<bool, int>? OnGameCompleted;

    /// <summary>Meta points for every wave that begins.</summary>
    public float PointsPerWaveMultiplier { get; set; } = 1;

    /// <summary>All spawners of the battle. Set by the scene.</summary>
    public IReadOnlyList<EnemySpawner> Spawners
    {
        get => spawners;
        set => spawners = [.. value];
    }

    /// <summary>The spawners that send waves now or may still do so.</summary>
    public IReadOnlyList<EnemySpawner> ActiveSpawners => [.. Existing.Where(static spawner => spawner.IsActiveAndEnabled)];

    public bool HasEnded { get; private set; }

    public int CompletedWaves => Sum(static spawner => spawner.CompletedWaves);

    public int CurrentWave => Sum(static spawner => spawner.FurthestWaveStarted);

    public int TotalWaves => Sum(static spawner => spawner.TotalWaves);

    /// <summary>Whether there are no waves that the player must survive.</summary>
    public bool HasOnlyOptionalSpawners => Existing.All(static spawner => spawner.IsOptional);

    /// <summary>Whether no more foes will come. False if all spawners are switched off.</summary>
    public bool AreAllSpawnersComplete
    {
        get
        {
            var isAnyoneActive = false;
            foreach (var spawner in spawners)
            {
                if (spawner == null || !spawner.IsActiveAndEnabled) continue;
                if (!spawner.IsComplete) return false;
                isAnyoneActive = true;
            }
            return isAnyoneActive;
        }
    }

    public int LivingEnemyCount => LivingEnemies().Count();

    private IEnumerable<EnemySpawner> Existing => spawners.Where(static spawner => spawner != null);

    public void BindWavePressure(IWavePressure? pressure)
    {
        foreach (var spawner in Existing) spawner.BindWavePressure(pressure);
    }

    /// <summary>Starts the next wave of every camp at once.</summary>
    public void TriggerWave()
    {
        foreach (var spawner in ActiveSpawners)
            if (spawner.TriggerNextWave()) spawner.ScheduleNextWave(SceneSimulation.Time(this));
    }

    /// <summary>Kills all foes in the field, without an attacker. Returns how many there were.</summary>
    public int ForceKillAllEnemiesAdministrative()
    {
        var doomed = LivingEnemies().ToArray();
        foreach (var foe in doomed) foe.Receiver.ForceKillAdministrative();
        return doomed.Length;
    }

    public void EndGame(bool success)
    {
        if (HasEnded) return;
        HasEnded = true;
        foreach (var spawner in ActiveSpawners) spawner.EndGame(success);
        OnGameCompleted?.Invoke(success, 0);
    }

    protected override void OnStart()
    {
        PlayerRecord.Instance.ResetRunConquestPoints();
        foreach (var spawner in Existing)
        {
            spawner.OnGameCompleted += Complete;
            spawner.OnWaveStarted += Announce;
        }
    }

    protected override void OnUpdate()
    {
        if (HasEnded || SceneSimulation.IsPaused(this)) return;
        foreach (var spawner in spawners)
            if (spawner != null && spawner.IsActiveAndEnabled) spawner.TickWaveSchedule(SceneSimulation.Time(this));
    }

    protected override void OnDestroy()
    {
        foreach (var spawner in Existing)
        {
            spawner.OnGameCompleted -= Complete;
            spawner.OnWaveStarted -= Announce;
        }
    }

    private int Sum(Func<EnemySpawner, int> count)
    {
        var sum = 0;
        foreach (var spawner in spawners)
            if (spawner != null) sum += count(spawner);
        return sum;
    }

    private void Complete(bool success, int metaPoints)
    {
        if (HasEnded) return;
        HasEnded = true;
        OnGameCompleted?.Invoke(success, metaPoints);
    }

    private void Announce(EnemySpawner spawner, int wave, bool isBoss)
    {
        if (HasEnded) return;
        GameplayFeedbackEvents.Raise(GameplayFeedbackEventType.WaveSpawned, spawner.Transform, isBoss: isBoss);
        if (PointsPerWaveMultiplier > 0) PlayerRecord.Instance.AddMetaPoints(PointsPerWaveMultiplier);
    }

    /// <summary>A foe whose object lies below two camps counts once.</summary>
    private IEnumerable<CombatTargetComponent> LivingEnemies() => ActiveSpawners
        .SelectMany(static spawner => spawner.Owner.GetAllInChildren<CombatTargetComponent>(includeInactive: true))
        .Distinct()
        .Where(static target => target.Team == TeamId.Enemy && target.HasTrait(CombatTraitId.Unit) && target.IsAlive);
}

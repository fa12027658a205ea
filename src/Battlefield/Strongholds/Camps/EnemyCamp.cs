using Battlefield.Forces;
using Battlefield.Match.Waves;
using Domain.Strongholds.Camps;
using SharedKernel.Identifiers;

namespace Battlefield.Strongholds;

/// <summary>
/// A hostile stronghold. It sleeps until the village at which it is aimed has raised its towers, or until a village provokes it; then
/// its waves begin. Enough warriors of one village capture it, and it fights for them until it is destroyed.
/// </summary>
[Requires(typeof(EnemySpawner))]
public sealed partial class EnemyCamp : Stronghold
{
    /// <summary>Seconds between two checks of the village's towers.</summary>
    private const float DormantCheckInterval = 1;

    private EnemyCampState? state;
    private SceneEntityId sceneId;
    private TradeCounts captors;
    private double nextDormantCheck;

    /// <summary>Raised when the camp has been captured, lost, provoked or destroyed.</summary>
    public event Action<EnemyCamp>? Changed;

    /// <summary>Sum of the levels of the village's towers that wakes the camp; 0 for a camp that never sleeps.</summary>
    public int AggroTowerLevels { get; set; }

    /// <summary>Level of the camp after its capture.</summary>
    public int CapturedLevelIndex { get; set; } = 1;

    /// <summary>Conquest points for capturing the camp.</summary>
    public int ConquestPointsReward { get; set; } = 1;

    /// <summary>Where the captor's new warriors gather.</summary>
    public WarriorDestination? RecallDestination { get; set; }

    public EnemyCampState State => state ??= new(Garrison.Ledger);

    public bool IsCaptured => State.IsCaptured;

    public bool IsAlarmed => State.IsAlarmed;

    /// <summary>The village to which it sends its waves.</summary>
    public Village? AggroVillage { get; private set; }

    public int AvailableTowerLevels => AggroVillage.OrNull()?.EconomyCoordinator.OrNull()?.GetTotalTowerLevels() ?? 0;

    /// <summary>Whether the camp's health is shown, which only matters once a village has claimed it.</summary>
    public bool ShowsHealth => IsCaptured || OwnerVillage != null;

    /// <summary>Id of the camp in commands and on the network.</summary>
    public SceneEntityId SceneId => sceneId.IsEmpty ? sceneId = SceneIdentity.Of("camp", this) : sceneId;

    private EnemySpawner Spawner => Get<EnemySpawner>()!;

    /// <summary>Aims the camp at a village. The first village stays its aim.</summary>
    /// <param name="provoked">Whether the waves begin at once, however low the village's towers are.</param>
    public void AssignAggroVillage(Village? village, bool provoked)
    {
        if (village == null || !State.AssignAggroVillage(village.SceneId)) return;
        Aim(village);
        TryBegin(provoked);
        Changed?.Invoke(this);
    }

    public void ClearAggroVillage()
    {
        State.ClearAggroVillage();
        Aim(null);
        Spawner.PauseWaveSchedule();
        Changed?.Invoke(this);
    }

    protected override void OnCreate()
    {
        captors = Garrison.AuthoredRoom;
        Objective.Configure(EntrancePoint, IsCaptured, Shots.DetectionRange, requiresExplicitOrder: true);
        Objective.Target.SetAimPoint(EntrancePoint);
        Spawner.Gate = EntrancePoint;
        Destination.UnitAcceptor = Garrison;
        if (RecallDestination != null) Origin.ConfigureRally(RecallDestination.Transform);
        Origin.SetAvailable(IsCaptured);
        base.OnCreate();
    }

    protected override void OnUpdate()
    {
        if (AggroTowerLevels < 1 || IsCaptured || AggroVillage == null || Spawner.IsScheduleBegun || !Spawner.IsActiveAndEnabled
            || SceneSimulation.IsPaused(this) || SceneSimulation.Time(this) < nextDormantCheck) return;
        nextDormantCheck = SceneSimulation.Time(this) + DormantCheckInterval;
        TryBegin(provoked: false);
    }

    private void Aim(Village? village)
    {
        AggroVillage = village;
        Spawner.SetTargetVillage(village);
    }

    private void TryBegin(bool provoked)
    {
        var decision = CampActivationPolicy.Decide(AggroTowerLevels, AvailableTowerLevels, provoked);
        if (decision.MayBeginWaves) Spawner.BeginWaveSchedule();
        else Spawner.SetDormantProgress((float)decision.Progress);
    }
}

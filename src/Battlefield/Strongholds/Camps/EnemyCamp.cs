using Battlefield.Forces;
using Battlefield.Match.Waves;
using Domain.Combat.Identity;
using Domain.Strongholds.Camps;
using SharedKernel.Identifiers;

namespace Battlefield.Strongholds;

/// <summary>
/// A hostile stronghold. It sleeps until the village at which it is aimed has raised its towers, or until somebody provokes it;
/// then its waves begin. Enough warriors of one village take it, and it fights for them until it is destroyed.
/// </summary>
[OnlyOne]
[Requires(
    typeof(HealthComponent), typeof(Storeys), typeof(Garrison), typeof(WarriorDestination),
    typeof(EnemySpawner), typeof(ShotFigures), typeof(UnitOriginAcceptanceComponent), typeof(CombatTraitsComponent))]
public sealed partial class EnemyCamp : Component
{
    /// <summary>How far its palisade stands from its middle.</summary>
    private const float Walls = 5;

    /// <summary>Seconds between two looks at the village's towers.</summary>
    private const float DormantCheckInterval = 1;

    private EnemyCampState? state;
    private SceneEntityId sceneId;
    private People captors;
    private float nextDormantCheck;

    /// <summary>It was taken, lost, provoked or destroyed.</summary>
    public event Action<EnemyCamp>? Changed;

    public bool CanBeCaptured { get; set; } = true;

    /// <summary>The tower levels that wake it; 0 for one that never sleeps.</summary>
    public int AggroTowerLevels { get; set; }

    /// <summary>The level at which it stands for whoever has taken it.</summary>
    public int CapturedLevelIndex { get; set; } = 1;

    /// <summary>What taking it is worth.</summary>
    public int ConquestPointsReward { get; set; } = 1;

    /// <summary>Where its captor's new warriors gather.</summary>
    public WarriorDestination? RecallDestination { get; set; }

    /// <summary>Where people go in; without one, to the middle of the camp.</summary>
    public Transform? CampEntrancePoint { get; set; }

    public EnemyCampState State => state ??= new(Get<Garrison>()!.Ledger);

    public bool IsCaptured => State.IsCaptured;

    public bool IsAlarmed => State.IsAlarmed;

    /// <summary>The village to which it sends its waves.</summary>
    public Village? AggroVillage { get; private set; }

    public Village? OwnerVillage { get; private set; }

    public CombatTeam ClaimerTeam => OwnerVillage != null ? OwnerVillage.Team : CombatTeam.Enemy;

    public int RequiredTowerLevels => AggroTowerLevels;

    public int AvailableTowerLevels => AggroVillage.OrNull()?.EconomyCoordinator.OrNull()?.GetTotalTowerLevels() ?? 0;

    /// <summary>Whether its health concerns anybody.</summary>
    public bool ShowsHealth => CanBeCaptured && (IsCaptured || OwnerVillage != null);

    /// <summary>Its name in commands and on the network.</summary>
    public SceneEntityId SceneId => sceneId.IsEmpty ? sceneId = SceneIdentity.Of("camp", this) : sceneId;

    private EnemySpawner Spawner => Get<EnemySpawner>()!;

    private CombatObjectiveComponent Objective => Add<CombatObjectiveComponent>();

    /// <summary>Aims the camp at a village; the first one stays its aim.</summary>
    /// <param name="provoked">Whether it begins at once, however low the village's towers are.</param>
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

    /// <summary>Lets it be attacked; only a camp that can be taken can.</summary>
    public void SetObjectiveAttackable(bool value) => Objective.SetAttackable(value && CanBeCaptured);

    protected override void OnCreate()
    {
        Add<CombatTraitsComponent>().Add(CombatTraitId.Structure);
        captors = Garrison.AuthoredRoom;
        var (entrance, profile) = (CampEntrancePoint != null ? CampEntrancePoint : Transform, Get<ShotFigures>()!);
        Objective.Configure(entrance, IsCaptured, profile.DetectionRange, requiresExplicitOrder: true);
        Objective.Target.SetAimPoint(entrance);
        Objective.Target.Radius = Walls;
        Spawner.Gate = entrance;
        Destination.UnitAcceptor = Garrison;
        if (RecallDestination != null) Origin.ConfigureRally(RecallDestination.Transform);
        Origin.SetAvailable(IsCaptured);
        Garrison.Joined += Provoke;
        Garrison.Completed += Fall;
        Add<RangedCombatBehaviour>();
        Add<EnemyCampDeathSimulation>();
        TakeOwnersPart();
    }

    protected override void OnUpdate()
    {
        if (AggroTowerLevels < 1 || IsCaptured || AggroVillage == null || Spawner.IsScheduleBegun || !Spawner.IsActiveAndEnabled
            || SceneSimulation.IsPaused(this) || SceneSimulation.Time(this) < nextDormantCheck) return;
        nextDormantCheck = SceneSimulation.Time(this) + DormantCheckInterval;
        TryBegin(provoked: false);
    }

    protected override void OnDestroy()
    {
        Garrison.Joined -= Provoke;
        Garrison.Completed -= Fall;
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

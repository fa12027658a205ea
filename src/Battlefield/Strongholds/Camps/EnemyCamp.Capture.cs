using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match;
using SharedKernel.Teams;

namespace Battlefield.Strongholds;

/// <content>How it changes hands.</content>
public sealed partial class EnemyCamp
{
    private Garrison Garrison => Get<Garrison>()!;

    /// <summary>The gate through which warriors storm it. It is closed while the camp is theirs.</summary>
    private WarriorDestination Destination => Get<WarriorDestination>()!;

    private DeploymentOriginComponent Origin => Add<DeploymentOriginComponent>();

    public void SetOwnerVillage(Village? village)
    {
        if (village == OwnerVillage) return;
        OwnerVillage = village;
        if (village != null) State.AssignOwner(village.SceneId, village.TeamId);
        else State.ClearOwner();
        TakeOwnersPart();
        Changed?.Invoke(this);
    }

    /// <summary>Whether somebody may come in: anybody's people while nobody has claimed it, then only his who has.</summary>
    public bool IsOwnedBy(Warrior? warrior) => warrior == null || IsOwnedBy(warrior.Get<UnitOriginComponent>());

    public bool IsOwnedBy(UnitOriginComponent? origin) => Get<UnitOriginAcceptanceComponent>()!.Accepts(origin);

    public void ClaimFor(Warrior? warrior)
    {
        if (warrior != null) ClaimFor(warrior.Get<UnitOriginComponent>());
    }

    /// <summary>Provokes the camp in the name of the village whose people have come. It answers at once.</summary>
    public void ClaimFor(UnitOriginComponent? origin)
    {
        if (origin == null || !origin.TryGetOrigin<Village>(out var village)
            || !State.BeginClaim(village!.SceneId, village.TeamId)) return;
        OwnerVillage = village;
        if (AggroVillage == null && State.AggroVillageId == village.SceneId) Aim(village);
        TryBegin(provoked: true);
        TakeOwnersPart();
        Changed?.Invoke(this);
    }

    /// <summary>Gives the camp to the village that has sent enough people. Its waves end, and it becomes a stronghold of theirs.</summary>
    public void Capture()
    {
        if (!State.Capture()) return;
        Spawner.SetAlarmMode(false);
        Spawner.Enabled = false;
        Destination.SetAvailable(false);
        StandAt(CapturedLevelIndex);
        Origin.SetAvailable(true);
        SetObjectiveAttackable(true);
        OwnerVillage!.SetWarriorSpawnPoint(RecallDestination);
        if (Owner.Scene.First<ILocalPlayer>() is { } player && player.LocalVillage == OwnerVillage)
            PlayerRecord.Instance.AddConquestPoints(ConquestPointsReward);
        Changed?.Invoke(this);
    }

    /// <summary>Leaves an empty camp that belongs to nobody and sleeps again.</summary>
    public void ApplyDeathConsequences()
    {
        if (OwnerVillage != null && RecallDestination != null && OwnerVillage.IsWarriorSpawnPoint(RecallDestination))
            OwnerVillage.SetWarriorSpawnPoint(null);
        State.Die();
        Origin.SetAvailable(false);
        Destination.SetAvailable(true);
        Spawner.Enabled = true;
        Spawner.SetAlarmMode(false);
        SetObjectiveAttackable(false);
        StandAt(0);
        Garrison.Leave();
        Garrison.MakeRoom(captors);
        Get<HealthComponent>()!.ResetToFull();
        OwnerVillage = null;
        Aim(null);
        Spawner.PauseWaveSchedule();
        TakeOwnersPart();
        Changed?.Invoke(this);
    }

    private void Provoke(UnitContributionComponent unit)
    {
        if (!CanBeCaptured || IsCaptured) return;
        ClaimFor(unit.Get<UnitOriginComponent>());
        Spawner.SetAlarmMode(IsAlarmed);
    }

    private void Fall()
    {
        if (CanBeCaptured) Capture();
    }

    private void StandAt(int level)
    {
        var levels = Get<Storeys>()!;
        levels.SetLevel(level);
        levels.ApplyCurrentLevel();
    }

    /// <summary>Lets its owner's people in, and shoots and is shot at for his side.</summary>
    private void TakeOwnersPart()
    {
        var doorkeeper = Get<UnitOriginAcceptanceComponent>()!;
        if (OwnerVillage != null) doorkeeper.AssignOwner(OwnerVillage.SceneId);
        else doorkeeper.ClearOwner();
        Objective.Target.SetTeam(State.Team);
        Get<ShotFigures>()!.SetExecutionPolicy(
            enabled: true, State.Team == TeamId.Enemy ? ProjectileSource.Enemy : ProjectileSource.Warrior);
        CombatAttackAttributionComponent.Ensure(Owner).Bind(this, OwnerVillage != null ? OwnerVillage.Purse : null);
    }
}

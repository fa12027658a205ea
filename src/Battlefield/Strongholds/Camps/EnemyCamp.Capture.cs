using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match;

namespace Battlefield.Strongholds;

/// <content>How a camp changes hands.</content>
public sealed partial class EnemyCamp
{
    protected override CombatTeam UnownedTeam => CombatTeam.Enemy;

    /// <summary>The place from which the captor's warriors set out.</summary>
    private DeploymentOriginComponent Origin => Add<DeploymentOriginComponent>();

    /// <summary>Provokes the camp in the name of the village whose warriors have come. It begins its raids at once.</summary>
    public override void ClaimFor(UnitOriginComponent? origin)
    {
        if (origin == null || !origin.TryGetOrigin<Village>(out var village)
            || !State.BeginClaim(village!.SceneId, village.TeamId)) return;
        if (AggroVillage == null && State.AggroVillageId == village.SceneId) Aim(village);
        TryBegin(provoked: true);
        if (OwnerVillage == null) TurnBackOthersThan(village);
        SetOwnerVillage(village);
    }

    /// <summary>
    /// Gives the camp to the village that has sent enough warriors. Its waves end, and it becomes a stronghold of that village.
    /// </summary>
    public void Capture()
    {
        if (!State.Capture()) return;
        Spawner.SetAlarmMode(false);
        Spawner.Enabled = false;
        SetLevel(CapturedLevelIndex);
        UpdateGate();
        OwnerVillage!.SetWarriorSpawnPoint(RecallDestination);
        if (Owner.Scene.First<ILocalPlayer>() is { } player && player.LocalVillage == OwnerVillage)
            PlayerRecord.Instance.AddConquestPoints(ConquestPointsReward);
        Changed?.Invoke(this);
    }

    /// <summary>Gives the camp back to the foes, and it sleeps again.</summary>
    public override void ApplyDeathConsequences()
    {
        if (OwnerVillage != null && RecallDestination != null)
        {
            if (OwnerVillage.IsWarriorSpawnPoint(RecallDestination)) OwnerVillage.SetWarriorSpawnPoint(null);
            OwnerVillage.TurnBackFrom(RecallDestination);
        }
        State.Die();
        UpdateGate();
        Spawner.Enabled = true;
        Spawner.SetAlarmMode(false);
        Aim(null);
        Spawner.PauseWaveSchedule();
        base.ApplyDeathConsequences();
    }

    /// <summary>Takes over the camp's target, its state and the progress of its next wave from the host.</summary>
    public void ApplyReplicatedRaids(Village? aim, bool captured, bool alarmed, float? progress)
    {
        AggroVillage = aim;
        State.Restore(
            State.OwnerVillageId, aim != null ? aim.SceneId : default, State.Team, captured, alarmed, Inside.ToContributions());
        Spawner.ApplyReplicatedProgress(progress);
        UpdateGate();
        Changed?.Invoke(this);
    }

    protected override void OnUnitJoined(UnitContributionComponent unit)
    {
        if (IsCaptured) return;
        ClaimFor(unit.Get<UnitOriginComponent>());
        Spawner.SetAlarmMode(IsAlarmed);
    }

    protected override void OnGarrisonFull() => Capture();

    /// <summary>
    /// Applies a level. At the lowest one there is room for the warriors who capture a camp, whatever a tower of that level needs.
    /// </summary>
    protected override void SetLevel(int level)
    {
        base.SetLevel(level);
        if (level == 0) Garrison.SetRoom(captors);
    }

    protected override void ApplyOwner()
    {
        if (OwnerVillage != null) State.AssignOwner(OwnerVillage.SceneId, OwnerVillage.TeamId);
        else State.ClearOwner();
        base.ApplyOwner();
        Shots.SetExecutionPolicy(enabled: true, OwnerVillage != null ? ProjectileSource.Warrior : ProjectileSource.Enemy);
        Changed?.Invoke(this);
    }

    /// <summary>
    /// Opens a hostile camp's gate to warriors who storm it. From a captured camp warriors can set out instead, and it can be attacked.
    /// </summary>
    private void UpdateGate()
    {
        Destination.SetAvailable(!IsCaptured);
        Origin.SetAvailable(IsCaptured);
        Objective.SetAttackable(IsCaptured);
    }
}

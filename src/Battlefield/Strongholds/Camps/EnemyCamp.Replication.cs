using Domain.Strongholds.Contributions;

namespace Battlefield.Strongholds;

/// <content>How those who only watch a battle follow its host.</content>
public sealed partial class EnemyCamp
{
    public void ApplyReplicaProjection(EnemyCampProjection host)
    {
        (OwnerVillage, AggroVillage) = (host.OwnerVillage, host.AggroVillage);
        if (Get<TowerLevelController>()!.CurrentLevel != host.Level) StandAt(host.Level);
        Occupancy.SetCounts(host.Builders, host.Archers, host.Swordsmen);
        Get<HealthComponent>()!.ApplyReplicaSnapshot(host.Health);
        State.Restore(
            OwnerVillage != null ? OwnerVillage.SceneId : default, AggroVillage != null ? AggroVillage.SceneId : default,
            host.Team, host.Captured, host.Alarmed,
            [
                new(UnitRoleId.Builder, Math.Max(host.Builders, 0)),
                new(UnitRoleId.Archer, Math.Max(host.Archers, 0)),
                new(UnitRoleId.Swordsman, Math.Max(host.Swordsmen, 0)),
            ]);
        TakeOwnersPart();
        SetObjectiveAttackable(host.Captured);
        Destination.SetAvailable(!host.Captured);
        Origin.SetAvailable(host.Captured);
        Changed?.Invoke(this);
    }
}

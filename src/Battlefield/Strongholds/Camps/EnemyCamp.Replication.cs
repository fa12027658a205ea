namespace Battlefield.Strongholds;

/// <content>How those who only watch a battle follow its host.</content>
public sealed partial class EnemyCamp
{
    public void ApplyReplicaProjection(EnemyCampProjection host)
    {
        (OwnerVillage, AggroVillage) = (host.OwnerVillage, host.AggroVillage);
        if (Get<Storeys>()!.CurrentLevel != host.Level) StandAt(host.Level);
        Garrison.Restore(host.Inside);
        Get<HealthComponent>()!.ApplyReplicaSnapshot(host.Health);
        State.Restore(
            OwnerVillage != null ? OwnerVillage.SceneId : default, AggroVillage != null ? AggroVillage.SceneId : default,
            host.Team, host.Captured, host.Alarmed,
            host.Inside.OrNobody().ToContributions());
        TakeOwnersPart();
        SetObjectiveAttackable(host.Captured);
        Destination.SetAvailable(!host.Captured);
        Origin.SetAvailable(host.Captured);
        Changed?.Invoke(this);
    }
}

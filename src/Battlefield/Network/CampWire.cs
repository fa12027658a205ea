using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Engine.Networking;
using SharedKernel.Teams;

namespace Battlefield.Network;

/// <summary>Tells guests whose a camp is, whom it marches on, and who is inside.</summary>
[OnlyOne]
public sealed class CampWire : NetworkBehaviour
{
    private readonly Synced<CampState> state;
    private EnemyCamp camp = null!;
    private ArenaMatch match = null!;

    public CampWire() => state = Share(CampState.Asleep, (_, now) => Follow(now));

    protected override void OnCreate() =>
        (camp, match) = (Get<EnemyCamp>()!, Owner.Scene.First<ArenaMatch>()!);

    protected override void OnServerStart() => Look();

    protected override void OnLateUpdate()
    {
        if (IsServer) Look();
    }

    private void Look()
    {
        var (health, inside) = (Get<HealthComponent>()!, Get<Garrison>()!.Inside);
        state.Value = new(
            match.PlaceOf(camp.OwnerVillage), match.PlaceOf(camp.AggroVillage), camp.IsCaptured, camp.IsAlarmed, health.CurrentHealth,
            health.MaxHealth, inside, Get<Storeys>()!.CurrentLevel,
            Get<EnemySpawner>()!.SpawnProgress is { } progress ? (int)(100 * progress) : -1);
    }

    private void Follow(CampState now)
    {
        Get<EnemySpawner>()!.ApplyReplicatedProgress(now.Raid < 0 ? null : now.Raid / 100f);
        var (owner, aim) = (match.VillageAt(now.Owner), match.VillageAt(now.Aim));
        camp.ApplyReplicaProjection(new(
            owner, aim, owner != null ? owner.TeamId : TeamId.Enemy, now.IsCaptured, now.IsAlarmed,
            new(Math.Min(now.Health, now.MaxHealth), now.MaxHealth), now.Inside, now.Level));
    }
}

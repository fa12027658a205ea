using Battlefield.Match;
using Battlefield.Strongholds;
using Content.Strongholds.Towers;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>Tells guests how a tower stands.</summary>
[OnlyOne]
public sealed class TowerWire : NetworkBehaviour
{
    private readonly Synced<TowerState> state;
    private Tower tower = null!;
    private ArenaMatch match = null!;

    public TowerWire() => state = Share(default(TowerState), (before, now) => Follow(before, now));

    protected override void OnCreate() => (tower, match) = (Get<Tower>()!, Owner.Scene.First<ArenaMatch>()!);

    protected override void OnServerStart() => Look();

    /// <summary>What had been built before somebody came is no news to him.</summary>
    protected override void OnClientStart()
    {
        if (IsReplica) Get<TowerLook>()!.Level = state.Value.Level;
    }

    protected override void OnLateUpdate()
    {
        if (IsServer) Look();
    }

    private void Look() => state.Value = new(
        match.PlaceOf(tower.OwnerVillage), tower.Storeys.CurrentLevel, tower.Inside, tower.Health,
        tower.MaxHealth, tower.BaseAttackRange);

    /// <summary>
    /// Another level comes with full health, so that is told only when it changes, and before the wounds. Falling walls are still their
    /// old owner's.
    /// </summary>
    private void Follow(TowerState before, TowerState now)
    {
        if (now.Level != before.Level) tower.ApplyReplicatedLevel(now.Level);
        tower.SetOwnerVillage(match.VillageAt(now.Owner));
        tower.ApplyReplicatedPeople(now.Inside);
        tower.ApplyReplicatedAttackRange(now.Range);
        tower.ApplyReplicatedHealth(now.Health, now.MaxHealth);
    }
}

using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Content.Strongholds.Camps;
using Content.Strongholds.Towers;
using Engine.Networking;

namespace Battlefield.Network;

/// <summary>State of a tower or camp, as the host sends it.</summary>
/// <param name="Owner">Place of the owner's village in the match; below 0 for none.</param>
/// <param name="Range">Range in metres of a tower without a level and without warriors inside.</param>
/// <param name="Aim">Place of the village to which a camp sends its waves.</param>
/// <param name="Raid">How near a camp's next wave is, in percent; below 0 if none comes.</param>
internal readonly record struct StrongholdState(
    int Owner, int Level, TradeCounts Inside, float Health, float MaxHealth, float Range, int Aim, bool IsCaptured, bool IsAlarmed, int Raid);

/// <summary>Tells guests the state of a tower or camp, and who owns it.</summary>
[OnlyOne]
public sealed class StrongholdWire : NetworkBehaviour
{
    private readonly Synced<StrongholdState> state;
    private Stronghold stronghold = null!;
    private Tower? tower;
    private EnemyCamp? camp;
    private EnemySpawner? spawner;
    private ArenaMatch match = null!;

    public StrongholdWire()
    {
        state = Share(default(StrongholdState), (before, now) =>
        {
            // A camp that was captured before the guest came isn't shown being captured.
            if (before == default && now.IsCaptured && Get<CampLook>().OrNull() is { } look) look.Fate = CampFate.Captured;
            Apply(now);
        });
    }

    protected override void OnCreate()
    {
        (stronghold, match) = (Get<Stronghold>()!, Owner.Scene.First<ArenaMatch>()!);
        (tower, camp, spawner) = (Get<Tower>(), Get<EnemyCamp>(), Get<EnemySpawner>());
    }

    protected override void OnServerStart() => Publish();

    /// <summary>A tower that was built, or has caught fire, before the guest came isn't shown doing so.</summary>
    protected override void OnClientStart()
    {
        if (!IsReplica || Get<TowerLook>().OrNull() is not { } look) return;
        var now = state.Value;
        (look.Level, look.Health) = (now.Level, now.Level > 0 ? now.Health / now.MaxHealth : 1);
    }

    protected override void OnLateUpdate()
    {
        if (IsServer) Publish();
    }

    private void Publish() => state.Value = new(
        match.PlaceOf(stronghold.OwnerVillage), stronghold.Level.CurrentLevel, stronghold.Inside, stronghold.Health, stronghold.MaxHealth,
        tower.OrNull()?.BaseAttackRange ?? 0, match.PlaceOf(camp.OrNull()?.AggroVillage),
        camp.OrNull() is { IsCaptured: true }, camp.OrNull() is { IsAlarmed: true },
        spawner.OrNull()?.SpawnProgress is { } progress ? (int)(100 * progress) : -1);

    private void Apply(StrongholdState now)
    {
        // A camp reports each change of its owner, and would seem lost if it weren't known yet that it is captured.
        camp.OrNull()?.ApplyReplicatedRaids(
            match.VillageAt(now.Aim), now.IsCaptured, now.IsAlarmed, now.Raid < 0 ? null : now.Raid / 100f);
        stronghold.Follow(now.Level, match.VillageAt(now.Owner), now.Inside, new(Math.Min(now.Health, now.MaxHealth), now.MaxHealth));
        tower.OrNull()?.ApplyReplicatedRange(now.Range);
    }
}

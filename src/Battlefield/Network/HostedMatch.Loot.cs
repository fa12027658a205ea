using Application.Match.Kills;
using Application.Transactions;
using Battlefield.Economy.Loot;
using Battlefield.Match.Hosted;
using Domain.Match.Session;
using Engine.Networking;
using SharedKernel.Identifiers;
using SharedKernel.Teams;

namespace Battlefield.Network;

// Gives the loot of bosses to all players who have a part in their death.
public sealed partial class HostedMatch : IBossLootKeeper
{
    private BossLootRewards loot = null!;

    void IBossLootKeeper.Deliver(BossLootDeliveryRequest death, Func<Vector3> scatter) => loot.Deliver(death, scatter);

    private HostedMatchPorts OpenPorts(IStagedCommandTransaction transaction)
    {
        var catalog = Owner.Scene.First<LootRewards>()!;
        loot = new(catalog, transaction, PlayersOf, GiveLoot);
        HostedMatchPorts ports = new(match, player => session.Roster.IndexOf(player), loot);
        catalog.InstallPlayerBuffResolver(player => ports.VillageOf(player).OrNull()?.VillageBuffs);
        return ports;
    }

    private IEnumerable<PlayerId> PlayersOf(TeamId side)
    {
        if (session.State != MatchWorkerState.MatchInProgress) yield break;
        for (var place = 0; place < match.Villages.Count; place++)
        {
            var village = match.Villages[place];
            if (!village.IsDefeated && village.TeamId == side && session.Roster.TryGetPlayerAt(place, out var player)) yield return player;
        }
    }

    private void GiveLoot(PlayerId player, OwnerLoot found)
    {
        if (ConnectionOf(player) is { } who) GiveLoot(who, found);
    }

    private void GiveLoot(Connection who, OwnerLoot found)
    {
        if (who.IsLocal) LootOpener.Of(this)!.SpawnOwnerLoot(found.Offer, found.Position, found.Options);
        else who.Send(found);
    }

    /// <summary>Gives a player who has come back the loot that he hadn't chosen from.</summary>
    private void GiveLootAgain(Connection who)
    {
        if (!admission.TryGet(who.Id, out var admitted)) return;
        foreach (var found in loot.Left(admitted.Player)) GiveLoot(who, found);
    }
}

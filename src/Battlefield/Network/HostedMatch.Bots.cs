using Application.Game.Lobby;
using Domain.Match.Challenge;
using Domain.Match.Session;
using Engine.Networking;

namespace Battlefield.Network;

// Before a match begins all players see who has which place, and the player who opened it may give free places to bots.
public sealed partial class HostedMatch
{
    /// <summary>The places, as they were last sent to all players in the arena.</summary>
    internal PlacesMessage Places { get; private set; }

    /// <summary>Gives a free place to a bot, or takes it away again.</summary>
    internal void SetBot(Connection who, BotMessage wish)
    {
        if (wish.Place <= 0 || wish.Place >= seats.Length) return;
        runner.SetBot(who.Id, wish.Place, wish.Plays);
        SendPlaces();
    }

    /// <summary>Called when a player wants the match to begin. It does if he has opened it and all places are taken.</summary>
    internal void Begin(Connection who)
    {
        runner.Start(who.Id);
        SendPlaces();
    }

    private PlacesMessage ReadPlaces()
    {
        var roster = session.Roster;
        if (session is not { State: MatchWorkerState.OpenChallenge, Format: ChallengeFormat.AuthoredSlots })
            return new(AreOpen: false, CanStart: false, []);
        return new(true, roster.IsFull && roster.AreHumanSlotsConnected, [.. match.Slots.Select((slot, place) =>
        {
            roster.TryGetPlayerAt(place, out var player);
            return new BotLobbySlotReadModel(place, $"{slot.VillageId}", $"{player}", roster.IsBot(player), roster.IsConnected(player))
            {
                Name = names.GetValueOrDefault(player, ""),
            };
        })]);
    }

    /// <summary>Sends the places to all players in the arena, if they have changed.</summary>
    private void SendPlaces()
    {
        var now = ReadPlaces();
        // The messages themselves are never equal, since each has an array of its own.
        if (now.AreOpen == Places.AreOpen && now.CanStart == Places.CanStart && now.Places.AsSpan().SequenceEqual(Places.Places)) return;
        Places = now;
        server.Send(now, about: Owner.Scene);
    }

    private void SeatBots()
    {
        scope!.TryGetAuthenticatedDispatcher(out var dispatcher);
        for (var place = 0; place < seats.Length; place++)
            if (session.Roster.TryGetPlayerAt(place, out var player) && session.Roster.IsBot(player))
                new SceneObject("Bot", Transform).Add<BotSeat>().Take(match, place, player, dispatcher!);
    }
}

using Application.Game.Lobby;
using Application.Match.Bots;
using Domain.Match.Challenge;
using Domain.Match.Session;
using Engine.Networking;

namespace Battlefield.Network;

// Before it begins everybody sees who sits where, and whoever has opened the match may give free places to bots.
public sealed partial class HostedMatch
{
    private readonly Dictionary<int, BotLevel> levels = [];

    /// <summary>As everybody in the arena was told last.</summary>
    internal PlacesMessage Places { get; private set; }

    /// <summary>Puts a bot into a free place or takes it out again. One that is there already plays as well as this from now on.</summary>
    internal void SetBot(Connection who, BotMessage wish)
    {
        if (!life.IsHost(who.Id) || wish.Place <= 0 || wish.Place >= seats.Length) return;
        levels[wish.Place] = wish.Level;
        life.SetBot(who.Id, wish.Place, wish.Plays);
        TellPlaces();
    }

    /// <summary>Begins, if everybody is there.</summary>
    internal void Begin(Connection who)
    {
        life.Start(who.Id);
        TellPlaces();
    }

    private PlacesMessage ReadPlaces()
    {
        var roster = session.Roster;
        if (session is not { State: MatchWorkerState.OpenChallenge, Format: ChallengeFormat.AuthoredSlots }) return new(false, false, []);
        return new(true, roster.IsFull && roster.AreHumanSlotsConnected, [.. match.Slots.Select((slot, place) =>
        {
            roster.TryGetPlayerAt(place, out var player);
            return new BotLobbySlotReadModel(place, $"{slot.VillageId}", $"{player}", roster.IsBot(player), roster.IsConnected(player))
            {
                Name = names.GetValueOrDefault(player, ""), Level = levels.GetValueOrDefault(place, BotLevel.Fair),
            };
        })]);
    }

    /// <summary>Tells everybody in the arena what he doesn't know yet.</summary>
    private void TellPlaces()
    {
        var now = ReadPlaces();
        if (now.AreOpen == Places.AreOpen && now.CanStart == Places.CanStart && now.Places.AsSpan().SequenceEqual(Places.Places)) return;
        Places = now;
        server.Send(now, about: Owner.Scene);
    }

    private void SeatBots()
    {
        scope!.TryGetAuthenticatedDispatcher(out var dispatcher);
        for (var place = 0; place < seats.Length; place++)
            if (session.Roster.TryGetPlayerAt(place, out var player) && session.Roster.IsBot(player))
                new SceneObject("Bot", Transform).Add<BotSeat>().Take(match, place, levels.GetValueOrDefault(place, BotLevel.Fair), player, dispatcher!, scope.Queries);
    }
}

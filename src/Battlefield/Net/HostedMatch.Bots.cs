using Application.Game.Lobby;
using Domain.Match.Challenge;
using Domain.Match.Session;

namespace Battlefield.Net;

// The host may give free places to bots before he begins.
public sealed partial class HostedMatch
{
    /// <summary>Who sits where; inactive where no bots are wanted, and once the match has begun.</summary>
    public BotLobbyReadModel BotLobby
    {
        get
        {
            var roster = session.Roster;
            if (session is not { State: MatchWorkerState.OpenChallenge, Format: ChallengeFormat.AuthoredSlots }) return BotLobbyReadModel.Inactive;
            return new(true, true, roster.IsFull && roster.AreHumanSlotsConnected, match.Slots.Select((slot, place) =>
            {
                roster.TryGetPlayerAt(place, out var player);
                return new BotLobbySlotReadModel(place, $"{slot.VillageId}", $"{player}", roster.IsBot(player), roster.IsConnected(player));
            }));
        }
    }

    /// <summary>Puts a bot into a free place, or takes it out again.</summary>
    public void SetBot(int place, bool plays) => life.SetBot(0, place, plays);

    /// <summary>Begins, if everybody is there.</summary>
    public void Start() => life.Start(0);

    private void SeatBots()
    {
        scope!.TryGetAuthenticatedDispatcher(out var dispatcher);
        for (var place = 0; place < seats.Length; place++)
            if (session.Roster.TryGetPlayerAt(place, out var player) && session.Roster.IsBot(player))
                new SceneObject("Bot", Transform).Add<BotSeat>().Take(match, place, player, dispatcher!);
    }
}

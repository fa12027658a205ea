using Application.Game.Lobby;
using Application.Match.Bots;
using Domain.Match.Challenge;
using Domain.Match.Session;

namespace Battlefield.Net;

// The host may give free places to bots before he begins.
public sealed partial class HostedMatch
{
    private readonly Dictionary<int, BotLevel> levels = [];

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
                return new BotLobbySlotReadModel(place, $"{slot.VillageId}", $"{player}", roster.IsBot(player), roster.IsConnected(player))
                {
                    Level = levels.GetValueOrDefault(place, BotLevel.Fair),
                };
            }));
        }
    }

    /// <summary>Puts a bot into a free place; one that is there already plays as well as this from now on.</summary>
    public void SeatBot(int place, BotLevel level)
    {
        levels[place] = level;
        life.SetBot(0, place, plays: true);
    }

    public void UnseatBot(int place) => life.SetBot(0, place, plays: false);

    /// <summary>Begins, if everybody is there.</summary>
    public void Start() => life.Start(0);

    private void SeatBots()
    {
        scope!.TryGetAuthenticatedDispatcher(out var dispatcher);
        for (var place = 0; place < seats.Length; place++)
            if (session.Roster.TryGetPlayerAt(place, out var player) && session.Roster.IsBot(player))
                new SceneObject("Bot", Transform).Add<BotSeat>().Take(match, place, levels.GetValueOrDefault(place, BotLevel.Fair), player, dispatcher!);
    }
}

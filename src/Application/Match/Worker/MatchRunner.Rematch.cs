using Domain.Match.Challenge;
using Domain.Match.Session;
using SharedKernel.Identifiers;

namespace Application.Match.Worker;

/// <summary>The next match of players who have just met, for which their places are kept.</summary>
/// <param name="Players">In the order of their places.</param>
public sealed record Rematch(
    MatchSessionId Session, ChallengeId Challenge, ChallengeFormat Format, string Title, string HostName,
    IReadOnlyList<RematchPlayer> Players);

public readonly record struct RematchPlayer(PlayerId Id, bool IsBot);

// After a match its players may agree to meet once more. The arena stays reserved for them for a while.
public sealed partial class MatchRunner
{
    /// <summary>Seconds that players have to ask for a rematch or to agree to one.</summary>
    private const double RematchSeconds = 180;

    private readonly HashSet<PlayerId> rematchRequests = [];

    /// <summary>Time until which players may ask for a rematch; 0 until the match has been decided.</summary>
    private double rematchDeadline;

    /// <summary>Whether a match has been played to its end and all its players are still connected.</summary>
    public bool CanRematch => session.State == MatchWorkerState.Resetting && rematchDeadline > 0 && HumanPlayers.All(IsConnected);

    private IEnumerable<PlayerId> HumanPlayers => Enumerable.Range(0, session.Roster.Capacity)
        .Select(place => session.Roster.TryGetPlayerAt(place, out var player) ? player : default)
        .Where(player => !player.IsEmpty && !session.Roster.IsBot(player));

    public bool WantsRematch(PlayerId player) => rematchRequests.Contains(player);

    /// <summary>Called when a player asks for a rematch, which is arranged as soon as all players have asked.</summary>
    public void RequestRematch(int connection)
    {
        if (!CanRematch || !players.TryGetValue(connection, out var player) || !rematchRequests.Add(player)
            || !HumanPlayers.All(rematchRequests.Contains))
            return;
        var nextSession = MatchSessionId.New();
        Rematch rematch = new(
            nextSession, new(session.ChallengeId.Value + 1), session.Format, title, hostName,
            [.. Enumerable.Range(0, session.Roster.Capacity).Select(place =>
            {
                session.Roster.TryGetPlayerAt(place, out var participant);
                return new RematchPlayer(participant, session.Roster.IsBot(participant));
            })]);
        foreach (var (guestConnection, guestPlayer) in players)
            actions.Invite(
                guestConnection,
                new(rematch.Challenge, guestPlayer, nextSession, tickets.Issue(guestPlayer, nextSession, TicketLifetime)));
        resetAt = null;
        DisconnectAll();
        actions.Reload(rematch);
    }

    /// <summary>Gives all players their old places. The match begins when the last of them has arrived.</summary>
    private void RestorePlaces(Rematch rematch)
    {
        session.TryConfigureLobby(rematch.Format);
        (title, hostName) = (rematch.Title, rematch.HostName);
        session.OpenChallenge(rematch.Players[0].Id, title);
        for (var place = 1; place < rematch.Players.Count; place++)
            if (rematch.Players[place].IsBot) session.Roster.ReserveBot(place, BotAt(place));
            else session.Join(rematch.Players[place].Id);
        session.StartBotMatch(rematch.Players[0].Id);
        foreach (var player in HumanPlayers) session.Disconnect(player);
        abandonAt = clock.NowSeconds + ReconnectSeconds;
    }
}

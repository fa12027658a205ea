using Application.Match.Remote;
using Domain.Match.Challenge;
using Domain.Match.Session;
using SharedKernel.Identifiers;

namespace Application.Match.Worker;

/// <summary>Players who join, leave and return. A connection may ask for anything; only the one that asked is ever turned away.</summary>
public sealed partial class MatchRunner
{
    /// <summary>Refusals for players who come too late.</summary>
    public const string Taken = "Someone else took that challenge. Pick another.", Over = "Match ended or expired.";

    private const string PlayingElsewhere = "You are now playing on another device.",
        ChallengeWithdrawn = "The host has withdrawn the challenge.", HostLeft = "The host has left, so the match is over.",
        RivalDidNotReturn = "Your rival didn't come back.", MatchLeft = "Match left.";

    /// <summary>Seconds between two tickets for the same player.</summary>
    private const double TicketInterval = 60;

    private static readonly TimeSpan TicketLifetime = TimeSpan.FromMinutes(10);

    private readonly Dictionary<int, PlayerId> players = [];

    /// <summary>Connection of the player who has announced a challenge; null while there is none.</summary>
    private int? openerConnection;

    private string title = "", hostName = "";
    private double nextTicketsAt;

    /// <summary>Returns an id and a ticket for a player who looks for a match; null while this match takes no players.</summary>
    public ChallengeOffer? MakeOffer() =>
        session.State is MatchWorkerState.Idle or MatchWorkerState.OpenChallenge ? OfferFor(PlayerId.Parse($"{Guid.NewGuid():N}")) : null;

    /// <summary>Called when a player announces a challenge. It opens once he is admitted; until then no other player can open one.</summary>
    public void Announce(int connection, string challengeTitle, string name, ChallengeFormat format)
    {
        if (TryGetAuthenticated(connection, out _) && openerConnection is null && session.TryConfigureLobby(format))
            (openerConnection, title, hostName) = (connection, TextOr(challengeTitle, "Face me if you dare"), TextOr(name, "Challenger"));
        else
            TurnAway(connection, Taken);

        static string TextOr(string text, string fallback) => string.IsNullOrWhiteSpace(text) ? fallback : text.Trim();
    }

    /// <summary>Gives a connection its village: the host's, a challenger's, or the one that it had before it was lost.</summary>
    public void Admit(int connection)
    {
        if (players.ContainsKey(connection)) return;
        if (!TryGetAuthenticated(connection, out var authenticated))
        {
            TurnAway(connection, Over);
            return;
        }
        var isReturning = authenticated.IsReturning && session.State == MatchWorkerState.MatchInProgress;
        if (isReturning) CloseOldConnections(authenticated.Player);
        var transition = isReturning ? session.Reconnect(authenticated.Player)
            : openerConnection == connection && session.State == MatchWorkerState.Idle ? session.OpenChallenge(authenticated.Player, title)
            : session.Join(authenticated.Player);
        if (!transition.Accepted)
        {
            TurnAway(connection, authenticated.IsReturning ? Over : Taken);
            return;
        }
        // The player learns first that he has been let in. He would otherwise see his village some frames before he can give orders.
        actions.Tell(connection, OfferFor(authenticated.Player));
        if (!TrySeat(connection, authenticated.Player, isReturning)) return;
        players.Add(connection, authenticated.Player);
        Apply(transition);
    }

    /// <summary>Called when a connection has ended, whichever side ended it. It may be called twice.</summary>
    public void HandleDisconnect(int connection)
    {
        admission.Forget(connection);
        if (openerConnection == connection) openerConnection = null;
        if (players.Remove(connection, out var player)) Apply(session.Disconnect(player));
    }

    /// <summary>Called when a player leaves on purpose. Before the match he frees his place; during the match he loses.</summary>
    public void Withdraw(int connection)
    {
        if (!players.TryGetValue(connection, out var player)) TurnAway(connection, Over);
        // When the host leaves, the arena closes with all its connections. Other players are disconnected at once, or those who only
        // come and go would use up all connections.
        else if (session.State == MatchWorkerState.OpenChallenge && !IsHost(connection)) TurnAway(connection, MatchLeft);
        else if (session.State == MatchWorkerState.OpenChallenge)
        {
            players.Remove(connection);
            Apply(session.Disconnect(player));
        }
        else if (session.State == MatchWorkerState.MatchInProgress) Surrender(player, isLost: false);
    }

    /// <summary>Called when the machine that simulates the match shuts down. Tells the players why the match is over.</summary>
    public void Dissolve() => TurnAllAway(session.State switch
    {
        MatchWorkerState.OpenChallenge => ChallengeWithdrawn,
        MatchWorkerState.MatchInProgress => HostLeft,
        _ => "",
    });

    /// <summary>Lets the host put a bot into a free place, or take it out again.</summary>
    public void SetBot(int connection, int place, bool plays)
    {
        if (!IsHost(connection) || session is not { State: MatchWorkerState.OpenChallenge, Format: ChallengeFormat.AuthoredSlots }) return;
        var changed = plays
            ? session.Roster.ReserveBot(place, BotAt(place))
            : session.Roster.ReleaseBot(place);
        if (changed) actions.Publish(Report);
    }

    /// <summary>Lets the host begin a match with bots, or one for more than two players.</summary>
    public void Start(int connection)
    {
        if (IsHost(connection)) Apply(session.StartBotMatch(players[connection]));
    }

    /// <summary>Whether a player is connected now. A player who isn't keeps his place.</summary>
    public bool IsConnected(PlayerId player) => players.ContainsValue(player);

    private PlayerId BotAt(int place) => PlayerId.Parse($"bot.{session.SessionId}.{place}");

    /// <summary>Has the player's village fall, after which the others don't wait for him any more.</summary>
    private void Surrender(PlayerId player, bool isLost)
    {
        if (session.Roster.IsDefeated(player) || !session.Roster.TryGetAssignment(player, out var place)) return;
        actions.Surrender(place, isLost);
        Fell(place.SlotIndex);
    }

    /// <summary>Finds the player behind a connection. Returns false if its ticket was for another match, or if it showed none.</summary>
    private bool TryGetAuthenticated(int connection, out AuthenticatedConnection authenticated) =>
        admission.TryGet(connection, out authenticated!) && authenticated.Session == session.SessionId;

    /// <summary>Whether the connection is that of the player who opened the challenge.</summary>
    public bool IsHost(int connection) => players.TryGetValue(connection, out var player) && session.Roster.IndexOf(player) == 0;

    /// <summary>Puts an admitted player into the arena. If that fails, his admission is undone.</summary>
    private bool TrySeat(int connection, PlayerId player, bool isReturning)
    {
        var seated = false;
        session.Roster.TryGetAssignment(player, out var place);
        try
        {
            return seated = actions.TrySeat(connection, place);
        }
        finally
        {
            if (!seated)
            {
                session.RejectAdmission(player, isReturning);
                if (session.IsAbandoned) abandonAt = clock.NowSeconds + EmptyMatchSeconds;
                TurnAway(connection, Over);
                actions.Publish(Report);
            }
        }
    }

    /// <summary>Closes a returning player's old connection, which may not have been noticed as dead yet.</summary>
    private void CloseOldConnections(PlayerId player)
    {
        foreach (var (oldConnection, _) in players.Where(entry => entry.Value == player).ToArray())
        {
            HandleDisconnect(oldConnection);
            actions.Close(oldConnection, PlayingElsewhere);
        }
    }

    private void TurnAway(int connection, string reason)
    {
        HandleDisconnect(connection);
        actions.Close(connection, reason);
    }

    /// <summary>Disconnects all players, and tells them why there will be no match.</summary>
    private void TurnAllAway(string reason)
    {
        foreach (var connection in players.Keys.ToArray()) TurnAway(connection, reason);
    }

    /// <summary>Disconnects every player who has come for this match.</summary>
    private void DisconnectAll()
    {
        players.Clear();
        (openerConnection, hostName) = (null, "");
        foreach (var connection in admission.Clear(session.SessionId)) actions.Close(connection, "");
    }

    private void RenewTickets(double now)
    {
        if (now < nextTicketsAt || session.Phase == MatchSessionPhase.Ended) return;
        nextTicketsAt = now + TicketInterval;
        foreach (var (connection, player) in players) actions.Tell(connection, OfferFor(player));
    }

    private ChallengeOffer OfferFor(PlayerId player) =>
        new(session.ChallengeId, player, session.SessionId, tickets.Issue(player, session.SessionId, TicketLifetime));
}

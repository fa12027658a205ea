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

    private const string Elsewhere = "You are now playing on another device.",
        TakenBack = "The host has withdrawn the challenge.", HostLeft = "The host has left, so the match is over.",
        NotBack = "Your rival didn't come back.", Left = "Match left.", Won = "You won that match.";

    /// <summary>Seconds between two tickets for the same player.</summary>
    private const double TicketInterval = 60;

    private static readonly TimeSpan TicketLifetime = TimeSpan.FromMinutes(10);

    private readonly Dictionary<int, PlayerId> players = [];
    private int? opener;
    private string title = "", hostName = "";
    private double nextTickets;

    /// <summary>Returns an id and a ticket for a player who looks for a match; null while this match takes no players.</summary>
    /// <param name="player">The player's id, if he already has one.</param>
    public ChallengeOffer? MakeOffer(PlayerId? player = null) =>
        session.State is MatchWorkerState.Idle or MatchWorkerState.OpenChallenge ? OfferFor(player ?? PlayerId.Parse($"{Guid.NewGuid():N}")) : null;

    /// <summary>Called when a player announces a challenge. It opens once he is admitted; until then no other player can open one.</summary>
    public void Announce(int connection, string challengeTitle, string name, ChallengeFormat format)
    {
        if (Knows(connection, out _) && opener is null && session.TryConfigureLobby(format))
            (opener, title, hostName) = (connection, Spoken(challengeTitle, "Face me if you dare"), Spoken(name, "Challenger"));
        else
            TurnAway(connection, Taken);

        static string Spoken(string words, string usual) => string.IsNullOrWhiteSpace(words) ? usual : words.Trim();
    }

    /// <summary>Gives a connection its village: the host's, a challenger's, or the one that it had before it was lost.</summary>
    public void Admit(int connection)
    {
        if (players.ContainsKey(connection)) return;
        if (!Knows(connection, out var who))
        {
            TurnAway(connection, Over);
            return;
        }
        var returns = who.IsReturning && session.State == MatchWorkerState.MatchInProgress;
        if (returns) Replace(who.Player);
        var answer = returns ? session.Reconnect(who.Player)
            : opener == connection && session.State == MatchWorkerState.Idle ? session.OpenChallenge(who.Player, title)
            : session.Join(who.Player);
        if (!answer.Accepted) TurnAway(connection, HasWon(who.Player) ? Won : who.IsReturning ? Over : Taken);
        else if (TrySeat(connection, who.Player, returns))
        {
            players.Add(connection, who.Player);
            Follow(answer);
            deeds.Tell(connection, OfferFor(who.Player));
        }
    }

    /// <summary>Called when a connection has ended, whichever side ended it. It may be called twice.</summary>
    public void HandleDisconnect(int connection)
    {
        door.Forget(connection);
        if (opener == connection) opener = null;
        if (players.Remove(connection, out var player)) Follow(session.Disconnect(player));
    }

    /// <summary>Called when a player leaves on purpose. Before the match he frees his place; during the match he loses.</summary>
    public void Withdraw(int connection)
    {
        if (!players.TryGetValue(connection, out var player)) TurnAway(connection, Over);
        // When the host leaves, the arena closes with all its connections. Other players are disconnected at once, or those who only
        // come and go would use up all connections.
        else if (session.State == MatchWorkerState.OpenChallenge && !IsHost(connection)) TurnAway(connection, Left);
        else if (session.State == MatchWorkerState.OpenChallenge)
        {
            players.Remove(connection);
            Follow(session.Disconnect(player));
        }
        else if (session.State == MatchWorkerState.MatchInProgress) Surrender(player, isLost: false);
    }

    /// <summary>Called when the machine that simulates the match shuts down. Tells the players why the match is over.</summary>
    public void Dissolve() => Dismiss(session.State switch
    {
        MatchWorkerState.OpenChallenge => TakenBack,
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
        if (changed) deeds.Publish(Report);
    }

    /// <summary>Lets the host begin a match with bots, or one for more than two players.</summary>
    public void Start(int connection)
    {
        if (IsHost(connection)) Follow(session.StartBotMatch(players[connection]));
    }

    /// <summary>Whether a player is connected now. A player who isn't keeps his place.</summary>
    public bool IsConnected(PlayerId player) => players.ContainsValue(player);

    private PlayerId BotAt(int place) => PlayerId.Parse($"bot.{session.SessionId}.{place}");

    /// <summary>Has the player's village fall, after which the others don't wait for him any more.</summary>
    private void Surrender(PlayerId player, bool isLost)
    {
        if (session.Roster.IsDefeated(player) || !session.Roster.TryGetAssignment(player, out var place)) return;
        deeds.Surrender(place, isLost);
        Fell(place.SlotIndex);
    }

    private bool Knows(int connection, out AuthenticatedConnection who) =>
        door.TryGet(connection, out who!) && who.Session == session.SessionId;

    /// <summary>Whether the connection is that of the player who opened the challenge.</summary>
    public bool IsHost(int connection) => players.TryGetValue(connection, out var player) && session.Roster.IndexOf(player) == 0;

    /// <summary>Puts an admitted player into the arena. If that fails, his admission is undone.</summary>
    private bool TrySeat(int connection, PlayerId player, bool returns)
    {
        var seated = false;
        session.Roster.TryGetAssignment(player, out var place);
        try
        {
            return seated = deeds.TrySeat(connection, place);
        }
        finally
        {
            if (!seated)
            {
                session.RejectAdmission(player, returns);
                if (session.IsAbandoned) abandonAt = clock.NowSeconds + EmptyMatchSeconds;
                TurnAway(connection, Over);
                deeds.Publish(Report);
            }
        }
    }

    /// <summary>Closes a returning player's old connection, which may not have been noticed as dead yet.</summary>
    private void Replace(PlayerId player)
    {
        foreach (var (old, _) in players.Where(one => one.Value == player).ToArray())
        {
            HandleDisconnect(old);
            deeds.Close(old, Elsewhere);
        }
    }

    private void TurnAway(int connection, string words)
    {
        HandleDisconnect(connection);
        deeds.Close(connection, words);
    }

    /// <summary>Disconnects all players, and tells them why there will be no match.</summary>
    private void Dismiss(string words)
    {
        foreach (var connection in players.Keys.ToArray()) TurnAway(connection, words);
    }

    /// <summary>Disconnects every player who has come for this match.</summary>
    private void Empty()
    {
        players.Clear();
        rematchRequests.Clear();
        (opener, hostName) = (null, "");
        foreach (var connection in door.Clear(session.SessionId)) deeds.Close(connection, "");
    }

    private void RenewTickets(double now)
    {
        if (now < nextTickets || session.Phase == MatchSessionPhase.Ended) return;
        nextTickets = now + TicketInterval;
        foreach (var (connection, player) in players) deeds.Tell(connection, OfferFor(player));
    }

    private ChallengeOffer OfferFor(PlayerId player) =>
        new(session.ChallengeId, player, session.SessionId, tickets.Issue(player, session.SessionId, TicketLifetime));
}

using Application.Match.Remote;
using Domain.Match.Challenge;
using Domain.Match.Session;
using SharedKernel.Identifiers;

namespace Application.Match.Worker;

/// <summary>Who comes, who goes, who comes back. A connection may ask for anything; only the one that asked is ever turned away.</summary>
public sealed partial class MatchLife
{
    /// <summary>For whoever comes too late.</summary>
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

    /// <summary>A name and a ticket for whoever looks for a match; nothing while this one takes nobody.</summary>
    /// <param name="player">Whoever is known already.</param>
    public ChallengeOffer? MakeOffer(PlayerId? player = null) =>
        session.State is MatchWorkerState.Idle or MatchWorkerState.OpenChallenge ? OfferFor(player ?? PlayerId.Parse($"{Guid.NewGuid():N}")) : null;

    /// <summary>Somebody announces a challenge. It is open once he has been admitted, and nobody else can open one until then.</summary>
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

    /// <summary>A connection has ended, whoever ended it. It may be reported twice.</summary>
    public void Lose(int connection)
    {
        door.Forget(connection);
        if (opener == connection) opener = null;
        if (players.Remove(connection, out var player)) Follow(session.Disconnect(player));
    }

    /// <summary>Somebody leaves on purpose. Before the match he frees his place, in it he has lost.</summary>
    public void Withdraw(int connection)
    {
        if (!players.TryGetValue(connection, out var player)) TurnAway(connection, Over);
        // The host's arena closes by itself. Others free their lines as well, or whoever only comes and goes would take them all.
        else if (session.State == MatchWorkerState.OpenChallenge && !IsHost(connection)) TurnAway(connection, Left);
        else if (session.State == MatchWorkerState.OpenChallenge)
        {
            players.Remove(connection);
            Follow(session.Disconnect(player));
        }
        else if (session.State == MatchWorkerState.MatchInProgress) Surrender(player, isLost: false);
    }

    /// <summary>The machine that simulates the match goes, and with it the arena.</summary>
    public void Dissolve() => Dismiss(session.State switch
    {
        MatchWorkerState.OpenChallenge => TakenBack,
        MatchWorkerState.MatchInProgress => HostLeft,
        _ => "",
    });

    /// <summary>The host puts a bot into a free place, or takes it out again.</summary>
    public void SetBot(int connection, int place, bool plays)
    {
        if (!IsHost(connection) || session is not { State: MatchWorkerState.OpenChallenge, Format: ChallengeFormat.AuthoredSlots }) return;
        var changed = plays
            ? session.Roster.ReserveBot(place, BotAt(place))
            : session.Roster.ReleaseBot(place);
        if (changed) deeds.Publish(Report);
    }

    /// <summary>The host begins a match with bots, or one of more than two.</summary>
    public void Start(int connection)
    {
        if (IsHost(connection)) Follow(session.StartBotMatch(players[connection]));
    }

    /// <summary>Whether a player is connected now. Nobody loses his place by not being.</summary>
    public bool IsHere(PlayerId player) => players.ContainsValue(player);

    private PlayerId BotAt(int place) => PlayerId.Parse($"bot.{session.SessionId}.{place}");

    /// <summary>His village falls, and from then on nobody waits for him.</summary>
    private void Surrender(PlayerId player, bool isLost)
    {
        if (session.Roster.IsDefeated(player) || !session.Roster.TryGetAssignment(player, out var place)) return;
        deeds.Surrender(place, isLost);
        Fell(place.SlotIndex);
    }

    private bool Knows(int connection, out AuthenticatedConnection who) =>
        door.TryGet(connection, out who!) && who.Session == session.SessionId;

    /// <summary>Whether it is that of whoever has opened the challenge.</summary>
    public bool IsHost(int connection) => players.TryGetValue(connection, out var player) && session.Roster.IndexOf(player) == 0;

    /// <summary>Puts a player who has been let in into the arena. Where that fails it is as if he had never come.</summary>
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
                if (session.IsForsaken) abandonAt = clock.NowSeconds + Patience;
                TurnAway(connection, Over);
                deeds.Publish(Report);
            }
        }
    }

    /// <summary>Whoever comes back before his old connection is known to be dead takes its place.</summary>
    private void Replace(PlayerId player)
    {
        foreach (var (old, _) in players.Where(one => one.Value == player).ToArray())
        {
            Lose(old);
            deeds.Close(old, Elsewhere);
        }
    }

    private void TurnAway(int connection, string words)
    {
        Lose(connection);
        deeds.Close(connection, words);
    }

    /// <summary>There will be no match: everybody hears why.</summary>
    private void Dismiss(string words)
    {
        foreach (var connection in players.Keys.ToArray()) TurnAway(connection, words);
    }

    /// <summary>Everybody who has come for this match goes.</summary>
    private void Empty()
    {
        players.Clear();
        eager.Clear();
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

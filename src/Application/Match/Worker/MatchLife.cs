using Application.Commands;
using Application.Match.Admission;
using Application.Match.Remote;
using Domain.Match.Session;
using SharedKernel.Identifiers;
using SharedKernel.Time;

namespace Application.Match.Worker;

/// <summary>
/// The life of one arena in which players of several machines meet, from challenge to challenge. The session says what is to happen; here
/// it becomes deeds, at once or when their time has come.
/// </summary>
/// <param name="clock">Runs on while the match stands still.</param>
public sealed partial class MatchLife(PvPMatchSession session, IMatchDeeds deeds, MatchDoor door, SessionTickets tickets, IClock clock)
    : IMatchCommandAdmissionPort
{
    /// <summary>Seconds until a match is given up that nobody comes back to, and until an ended one makes room for the next.</summary>
    private const double Patience = 300, Rest = 8;

    private double? abandonAt, resetAt;
    private int winner = -1;
    private bool hasBegun;

    public MatchReport Report => new(
        session.ChallengeId, session.Title, hostName, session.State, session.Phase,
        session.Roster.Count, session.Roster.ConnectedCount, session.Roster.Capacity, winner);

    /// <summary>The arena stands as it was made, for the first time or again, and waits for a challenge.</summary>
    /// <param name="rematch">Whose places are kept, if it was made for those who had just met.</param>
    public void OpenArena(Rematch? rematch = null)
    {
        session.FinishReset();
        (winner, hasBegun, lastCall, nextTickets) = (-1, false, 0, clock.NowSeconds + TicketInterval);
        deeds.SetPace(0);
        if (rematch is not null) Keep(rematch);
        deeds.Publish(Report);
    }

    /// <summary>Does what is due. To be called in each frame.</summary>
    public void Update()
    {
        var now = clock.NowSeconds;
        if (abandonAt <= now)
        {
            abandonAt = null;
            Follow(session.Abandon());
        }
        if (resetAt <= now && (!CanPlayAgain || lastCall <= now))
        {
            resetAt = null;
            Empty();
            deeds.Reload(null);
        }
        AwaitLost(now);
        RenewTickets(now);
    }

    /// <summary>A village has fallen.</summary>
    public void Fell(int place)
    {
        if (session.Roster.TryGetPlayerAt(place, out var player)) Follow(session.MarkDefeated(player));
    }

    /// <summary>The match has been decided. Below 0 nobody has won.</summary>
    public void End(int winningPlace)
    {
        if (session.State != MatchWorkerState.MatchInProgress) return;
        (winner, lastCall) = (winningPlace, clock.NowSeconds + LongestTalk);
        Follow(session.Complete());
        // His rival gave up while he was lost. He still looks for his match, and is to hear of it.
        if (Humans.Any(player => !IsHere(player) && !session.Roster.IsDefeated(player) && HasWon(player))) resetAt = clock.NowSeconds + LongestWait;
    }

    public CommandResult Authorize(PlayerId actor)
    {
        if (session.Phase != MatchSessionPhase.Running)
            return CommandResult.Failure(CommandResultCode.Unavailable, "The match simulation is not running.");
        return session.Roster.IndexOf(actor) >= 0 && !session.Roster.IsDefeated(actor)
            ? CommandResult.Success()
            : CommandResult.Failure(CommandResultCode.Forbidden, "The player has no assigned village.");
    }

    /// <summary>Whether somebody's side has won, be he there or not.</summary>
    private bool HasWon(PlayerId player) =>
        session.Roster.TryGetPlayerAt(winner, out var first) && session.Roster.TryGetAssignment(first, out var won)
        && session.Roster.TryGetAssignment(player, out var place) && place.TeamId == won.TeamId;

    private void Follow(MatchTransition asked)
    {
        if (asked.Code != MatchTransitionCode.Accepted) return;
        var now = clock.NowSeconds;
        if (asked.StartMatch || asked.ResumeMatch)
        {
            if (!hasBegun) deeds.Begin();
            hasBegun = true;
            deeds.SetPace(1);
        }
        if (asked.PauseMatch || asked.ScheduleReset) deeds.SetPace(0);
        if (asked.CancelAbandonment || asked.ScheduleReset) abandonAt = null;
        if (asked.ScheduleAbandonment) abandonAt = now + Patience;
        if (asked.ScheduleReset) resetAt = now + Rest;
        if (asked.PublishStatus) deeds.Publish(Report);
        if (asked is { PreviousState: MatchWorkerState.OpenChallenge, CurrentState: MatchWorkerState.Resetting }) Dismiss(TakenBack);
    }
}

using Application.Commands;
using Application.Match.Admission;
using Application.Match.Remote;
using Domain.Match.Session;
using SharedKernel.Identifiers;
using SharedKernel.Time;

namespace Application.Match.Worker;

/// <summary>
/// Runs one arena in which players of several machines meet, from challenge to challenge. The session decides what is to happen; this
/// class does it, at once or when it is due.
/// </summary>
/// <param name="clock">Runs on while the match stands still.</param>
public sealed partial class MatchRunner(
    PvPMatchSession session, IMatchActions actions, MatchAdmission admission, SessionTickets tickets, IClock clock)
    : IMatchCommandAdmissionPort
{
    /// <summary>Seconds until a match without any players left is given up, and until an ended one makes room for the next.</summary>
    private const double EmptyMatchSeconds = 300, ResetDelaySeconds = 8;

    private double? abandonAt, resetAt;
    private int winner = -1;
    private bool hasBegun;

    public MatchReport Report => new(
        session.ChallengeId, session.Title, hostName, session.State, session.Phase,
        session.Roster.Count, session.Roster.ConnectedCount, session.Roster.Capacity, winner);

    /// <summary>Called when the arena has been loaded, for the first time or again. It then waits for a challenge.</summary>
    public void OpenArena()
    {
        session.FinishReset();
        (winner, hasBegun, nextTicketsAt) = (-1, false, clock.NowSeconds + TicketInterval);
        actions.SetPace(0);
        actions.Publish(Report);
    }

    /// <summary>Does what is due. Must be called in each frame.</summary>
    public void Update()
    {
        var now = clock.NowSeconds;
        if (abandonAt <= now)
        {
            abandonAt = null;
            Apply(session.Abandon());
        }
        if (resetAt <= now)
        {
            resetAt = null;
            DisconnectAll();
            actions.Reload();
        }
        UpdateLostPlayers(now);
        RenewTickets(now);
    }

    /// <summary>Called when a village has fallen.</summary>
    public void Fell(int place)
    {
        if (session.Roster.TryGetPlayerAt(place, out var player)) Apply(session.MarkDefeated(player));
    }

    /// <summary>Called when the match has been decided. The winning place is negative when there is no winner.</summary>
    public void End(int winningPlace)
    {
        if (session.State != MatchWorkerState.MatchInProgress) return;
        winner = winningPlace;
        Apply(session.Complete());
    }

    public CommandResult Authorize(PlayerId actor)
    {
        if (session.Phase != MatchSessionPhase.Running)
            return CommandResult.Failure(CommandResultCode.Unavailable, "The match simulation is not running.");
        return session.Roster.IndexOf(actor) >= 0 && !session.Roster.IsDefeated(actor)
            ? CommandResult.Success()
            : CommandResult.Failure(CommandResultCode.Forbidden, "The player has no assigned village.");
    }

    /// <summary>Does what the session asks for after a change. Refused calls change nothing.</summary>
    private void Apply(MatchTransition transition)
    {
        if (transition.Code != MatchTransitionCode.Accepted) return;
        var now = clock.NowSeconds;
        if (transition.StartMatch || transition.ResumeMatch)
        {
            if (!hasBegun) actions.Begin();
            hasBegun = true;
            actions.SetPace(1);
        }
        if (transition.PauseMatch || transition.ScheduleReset) actions.SetPace(0);
        if (transition.CancelAbandonment || transition.ScheduleReset) abandonAt = null;
        if (transition.ScheduleAbandonment) abandonAt = now + EmptyMatchSeconds;
        if (transition.ScheduleReset) resetAt = now + ResetDelaySeconds;
        if (transition.PublishStatus) actions.Publish(Report);
        if (transition is { PreviousState: MatchWorkerState.OpenChallenge, CurrentState: MatchWorkerState.Resetting })
            TurnAllAway(ChallengeWithdrawn);
    }
}

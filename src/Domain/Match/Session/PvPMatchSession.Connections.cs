using SharedKernel.Identifiers;
using static Domain.Match.Session.MatchSessionPhase;
using static Domain.Match.Session.MatchTransitionCode;
using static Domain.Match.Session.MatchWorkerState;

namespace Domain.Match.Session;

/// <summary>Players who leave, return or never arrive.</summary>
public sealed partial class PvPMatchSession
{
    /// <summary>Whether the match is paused and no player is connected, not even one who only watches.</summary>
    public bool IsAbandoned => Phase == Paused && Roster.ConnectedHumanCount == 0;

    /// <summary>Running while every player with a village is connected and at least one player is there to see it; otherwise paused.</summary>
    private MatchSessionPhase PhaseOfMatch => Roster.AreHumanSlotsConnected && Roster.ConnectedHumanCount > 0 ? Running : Paused;

    /// <summary>
    /// Called when a player loses his connection. Before the match his place becomes free, and the challenge ends if he was its host.
    /// During the match, the others wait for him unless his village has fallen.
    /// </summary>
    public MatchTransition Disconnect(PlayerId player)
    {
        if (State is not (MatchWorkerState.OpenChallenge or MatchInProgress)) return Rejected(InvalidState, player);
        if (player.IsEmpty) return Rejected(InvalidPlayer, player);
        if (!Roster.TryGetAssignment(player, out var assignment)) return Rejected(PlayerNotFound, player);
        if (State == MatchInProgress) return ChangeParticipation(player, Roster.Detach);

        Roster.Release(player);
        var hostLeft = assignment.SlotIndex == 0;
        if (hostLeft) SetState(Resetting, Ended);
        return MatchTransition.Changed(
            MatchWorkerState.OpenChallenge, State, player, assignment.VillageId, scheduleReset: hostLeft, publishStatus: true);
    }

    /// <summary>Lets a player return to his match. It goes on when all players who still have a village are back.</summary>
    public MatchTransition Reconnect(PlayerId player)
    {
        if (State != MatchInProgress || (Phase != Paused && !Roster.IsDefeated(player))) return Rejected(InvalidState, player);
        if (Roster.IndexOf(player) < 0) return Rejected(PlayerNotFound, player);
        return Roster.IsConnected(player) ? Rejected(DuplicatePlayer, player) : ChangeParticipation(player, Roster.Reconnect);
    }

    /// <summary>
    /// Notes that a player's village has fallen, so the match no longer waits for him. The arena decides whether the match is over.
    /// </summary>
    public MatchTransition MarkDefeated(PlayerId player)
    {
        if (State != MatchInProgress) return Rejected(InvalidState, player);
        return Roster.IndexOf(player) < 0 ? Rejected(PlayerNotFound, player) : ChangeParticipation(player, Roster.MarkDefeated);
    }

    /// <summary>Undoes the admission of a player who couldn't be put into the scene.</summary>
    public MatchTransition RejectAdmission(PlayerId player, bool reconnecting)
    {
        var slot = Roster.IndexOf(player);
        if (slot < 0) return Rejected(PlayerNotFound, player);
        if (!(reconnecting ? Roster.Detach(player) : Roster.Release(player)))
            throw new InvalidOperationException("A failed spawn admission could not be rolled back.");

        if (reconnecting) SetState(MatchInProgress, PhaseOfMatch);
        else SetState(slot == 0 ? Idle : MatchWorkerState.OpenChallenge, WaitingForPlayers);
        if (State == Idle) Title = "";
        return Rejected(SpawnFailed, player);
    }

    /// <summary>Ends a match to which no player came back.</summary>
    public MatchTransition Abandon() => IsAbandoned ? End() : Rejected(InvalidState);

    /// <summary>Changes one player's part in the match, and then pauses or resumes the match if that is called for.</summary>
    private MatchTransition ChangeParticipation(PlayerId player, Func<PlayerId, bool> change)
    {
        var (wasPaused, wasAbandoned) = (Phase == Paused, IsAbandoned);
        if (!change(player)) return MatchTransition.NoChange(State);
        Phase = PhaseOfMatch;
        var isConnected = Roster.IsConnected(player);
        return MatchTransition.Changed(
            State, State, player, VillageOf(player), publishStatus: true,
            pauseMatch: Phase == Paused && !isConnected, resumeMatch: wasPaused && Phase == Running,
            scheduleAbandonment: IsAbandoned && !wasAbandoned, cancelAbandonment: wasPaused && isConnected && !IsAbandoned);
    }
}

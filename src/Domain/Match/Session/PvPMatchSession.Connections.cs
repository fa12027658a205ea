using SharedKernel.Identifiers;
using static Domain.Match.Session.MatchSessionPhase;
using static Domain.Match.Session.MatchTransitionCode;
using static Domain.Match.Session.MatchWorkerState;

namespace Domain.Match.Session;

/// <summary>What happens when players go, come back or never arrive.</summary>
public sealed partial class PvPMatchSession
{
    /// <summary>Before the match a place is given up, and the host's takes the challenge along. A match waits.</summary>
    public MatchTransition Disconnect(PlayerId player)
    {
        if (State is not (MatchWorkerState.OpenChallenge or MatchInProgress)) return Rejected(InvalidState, player);
        if (player.IsEmpty) return Rejected(InvalidPlayer, player);
        if (!Roster.TryGetAssignment(player, out var assignment)) return Rejected(PlayerNotFound, player);
        var playing = State == MatchInProgress;
        if (!(playing ? Roster.Detach(player) : Roster.Release(player)))
            throw new InvalidOperationException("A roster assignment disappeared during disconnect.");

        if (playing)
        {
            Phase = Paused;
            return MatchTransition.Changed(
                State, State, player, assignment.VillageId,
                publishStatus: true, pauseMatch: true, scheduleAbandonment: Roster.ConnectedHumanCount == 0);
        }
        var hostLeft = assignment.SlotIndex == 0;
        if (hostLeft) Become(Resetting, Ended);
        return MatchTransition.Changed(
            MatchWorkerState.OpenChallenge, State, player, assignment.VillageId, scheduleReset: hostLeft, publishStatus: true);
    }

    /// <summary>Lets a player back into a match that waits. It goes on when everyone is back.</summary>
    public MatchTransition Reconnect(PlayerId player)
    {
        if (State != MatchInProgress || Phase != Paused) return Rejected(InvalidState, player);
        if (Roster.IndexOf(player) < 0) return Rejected(PlayerNotFound, player);
        if (!Roster.Reconnect(player)) return Rejected(DuplicatePlayer, player);
        var resumes = Roster.AreHumanSlotsConnected;
        if (resumes) Phase = Running;
        return MatchTransition.Changed(
            State, State, player, VillageOf(player), publishStatus: true, resumeMatch: resumes, cancelAbandonment: true);
    }

    /// <summary>Undoes the admission of a player who couldn't be put into the scene.</summary>
    public MatchTransition RejectAdmission(PlayerId player, bool reconnecting)
    {
        var slot = Roster.IndexOf(player);
        if (slot < 0) return Rejected(PlayerNotFound, player);
        if (!(reconnecting ? Roster.Detach(player) : Roster.Release(player)))
            throw new InvalidOperationException("A failed spawn admission could not be rolled back.");

        if (reconnecting) Become(MatchInProgress, Paused);
        else Become(slot == 0 ? Idle : MatchWorkerState.OpenChallenge, WaitingForPlayers);
        if (State == Idle) Title = "";
        return Rejected(SpawnFailed, player);
    }

    /// <summary>Gives up a match that nobody came back to.</summary>
    public MatchTransition Abandon() =>
        State == MatchInProgress && Phase == Paused && Roster.ConnectedHumanCount == 0 ? End() : Rejected(InvalidState);
}

using SharedKernel.Identifiers;
using static Domain.Match.Session.MatchSessionPhase;
using static Domain.Match.Session.MatchTransitionCode;
using static Domain.Match.Session.MatchWorkerState;

namespace Domain.Match.Session;

/// <summary>What happens when players go, come back or never arrive.</summary>
public sealed partial class PvPMatchSession
{
    /// <summary>Whether the match waits, and nobody is there who still plays.</summary>
    public bool IsForsaken => Phase == Paused && !Roster.HasDefenders;

    /// <summary>A match needs everyone who still plays, and somebody who looks on.</summary>
    private MatchSessionPhase PhaseOfMatch => Roster.AreHumanSlotsConnected && Roster.ConnectedHumanCount > 0 ? Running : Paused;

    /// <summary>Before the match a place is given up, and the host's takes the challenge along. A match waits for whoever still plays.</summary>
    public MatchTransition Disconnect(PlayerId player)
    {
        if (State is not (MatchWorkerState.OpenChallenge or MatchInProgress)) return Rejected(InvalidState, player);
        if (player.IsEmpty) return Rejected(InvalidPlayer, player);
        if (!Roster.TryGetAssignment(player, out var assignment)) return Rejected(PlayerNotFound, player);
        if (State == MatchInProgress) return Follow(player, Roster.Detach);

        Roster.Release(player);
        var hostLeft = assignment.SlotIndex == 0;
        if (hostLeft) Become(Resetting, Ended);
        return MatchTransition.Changed(
            MatchWorkerState.OpenChallenge, State, player, assignment.VillageId, scheduleReset: hostLeft, publishStatus: true);
    }

    /// <summary>Lets a player back into his match. It goes on when everyone is back who still plays.</summary>
    public MatchTransition Reconnect(PlayerId player)
    {
        if (State != MatchInProgress || (Phase != Paused && !Roster.IsDefeated(player))) return Rejected(InvalidState, player);
        if (Roster.IndexOf(player) < 0) return Rejected(PlayerNotFound, player);
        return Roster.IsConnected(player) ? Rejected(DuplicatePlayer, player) : Follow(player, Roster.Reconnect);
    }

    /// <summary>A player's village has fallen. The match doesn't wait for him any more; whether it is over its arena knows.</summary>
    public MatchTransition MarkDefeated(PlayerId player)
    {
        if (State != MatchInProgress) return Rejected(InvalidState, player);
        return Roster.IndexOf(player) < 0 ? Rejected(PlayerNotFound, player) : Follow(player, Roster.MarkDefeated);
    }

    /// <summary>Undoes the admission of a player who couldn't be put into the scene.</summary>
    public MatchTransition RejectAdmission(PlayerId player, bool reconnecting)
    {
        var slot = Roster.IndexOf(player);
        if (slot < 0) return Rejected(PlayerNotFound, player);
        if (!(reconnecting ? Roster.Detach(player) : Roster.Release(player)))
            throw new InvalidOperationException("A failed spawn admission could not be rolled back.");

        if (reconnecting) Become(MatchInProgress, PhaseOfMatch);
        else Become(slot == 0 ? Idle : MatchWorkerState.OpenChallenge, WaitingForPlayers);
        if (State == Idle) Title = "";
        return Rejected(SpawnFailed, player);
    }

    /// <summary>Gives up a match that nobody came back to.</summary>
    public MatchTransition Abandon() => IsForsaken ? End() : Rejected(InvalidState);

    /// <summary>Somebody's part in a match changes, and with it perhaps whether the match can go on.</summary>
    private MatchTransition Follow(PlayerId player, Func<PlayerId, bool> change)
    {
        var (waited, wasForsaken) = (Phase == Paused, IsForsaken);
        if (!change(player)) return MatchTransition.NoChange(State);
        Phase = PhaseOfMatch;
        var isHere = Roster.IsConnected(player);
        return MatchTransition.Changed(
            State, State, player, VillageOf(player), publishStatus: true,
            pauseMatch: Phase == Paused && !isHere, resumeMatch: waited && Phase == Running,
            scheduleAbandonment: IsForsaken && !wasForsaken, cancelAbandonment: waited && isHere && !IsForsaken);
    }
}

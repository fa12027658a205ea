using Domain.Match.Challenge;
using SharedKernel.Identifiers;
using static Domain.Match.Session.MatchSessionPhase;
using static Domain.Match.Session.MatchTransitionCode;
using static Domain.Match.Session.MatchWorkerState;

namespace Domain.Match.Session;

/// <summary>
/// Leads a match worker through one challenge after another. It keeps no clock and starts nothing itself: every result tells the host
/// what to do.
/// </summary>
public sealed partial class PvPMatchSession
{
    public PvPMatchSession(
        MatchSessionId sessionId,
        ChallengeId challengeId,
        ChallengeFormat format,
        IReadOnlyList<ChallengeRosterSlot> villageSlots)
    {
        if (sessionId.IsEmpty) throw new ArgumentException("A PvP match session requires a session ID.", nameof(sessionId));
        if (challengeId.IsEmpty) throw new ArgumentException("A PvP match session requires a challenge ID.", nameof(challengeId));
        (SessionId, ChallengeId, Roster) = (sessionId, challengeId, new(format, villageSlots));
    }

    public MatchSessionId SessionId { get; }

    public ChallengeId ChallengeId { get; }

    /// <summary>Title that the host gave his challenge; empty when there is none.</summary>
    public string Title { get; private set; } = "";

    public MatchWorkerState State { get; private set; }

    public MatchSessionPhase Phase { get; private set; }

    public ChallengeRoster Roster { get; private set; }

    public ChallengeFormat Format => Roster.Format;

    public PvPMatchClassification Classification => Roster.HasBots || Roster.Capacity != 2
        ? PvPMatchClassification.UnrankedPractice
        : PvPMatchClassification.Ranked;

    /// <summary>Changes the format while no player is here. Returns false when that isn't possible.</summary>
    public bool TryConfigureLobby(ChallengeFormat format)
    {
        var fits = format == ChallengeFormat.AuthoredSlots || (format == ChallengeFormat.OneVsOne && Roster.Capacity == 2);
        if (!fits || State != Idle || Roster.Count > 0) return false;
        if (format != Format) Roster = Roster.Emptied(format);
        return true;
    }

    public MatchTransition OpenChallenge(PlayerId creator, string title)
    {
        if (string.IsNullOrWhiteSpace(title)) throw new ArgumentException("A challenge title must contain text.", nameof(title));
        if (State != Idle) return Rejected(InvalidState, creator);
        var claim = Roster.ClaimCreator(creator);
        if (!claim.Accepted) return Rejected(CodeOf(claim), creator);
        Title = title;
        SetState(MatchWorkerState.OpenChallenge, WaitingForPlayers);
        return MatchTransition.Changed(Idle, State, creator, claim.Assignment.VillageId, publishStatus: true);
    }

    /// <summary>Admits a challenger. A duel starts when both players are there.</summary>
    public MatchTransition Join(PlayerId challenger)
    {
        if (State != MatchWorkerState.OpenChallenge) return Rejected(InvalidState, challenger);
        var claim = Roster.ClaimNext(challenger);
        if (!claim.Accepted) return Rejected(CodeOf(claim), challenger);
        var starts = Format == ChallengeFormat.OneVsOne && Roster.IsFull;
        if (starts) SetState(MatchInProgress, Running);
        return MatchTransition.Changed(
            MatchWorkerState.OpenChallenge, State, challenger, claim.Assignment.VillageId,
            startMatch: starts, publishStatus: true);
    }

    /// <summary>Starts a match with bots, or one with more than two places, when its host asks for it.</summary>
    public MatchTransition StartBotMatch(PlayerId host)
    {
        var ready =
            State == MatchWorkerState.OpenChallenge
            && Roster.IndexOf(host) == 0
            && (Roster.HasBots || Format == ChallengeFormat.AuthoredSlots)
            && Roster.IsFull
            && Roster.AreHumanSlotsConnected;
        if (!ready) return Rejected(InvalidState, host);
        SetState(MatchInProgress, Running);
        return MatchTransition.Changed(
            MatchWorkerState.OpenChallenge, State, host, VillageOf(host), startMatch: true, publishStatus: true);
    }

    public MatchTransition Complete() => State switch
    {
        MatchInProgress => End(),
        Resetting => MatchTransition.NoChange(State),
        _ => Rejected(InvalidState),
    };

    /// <summary>Ends the reset, which makes room for the next challenge.</summary>
    public MatchTransition FinishReset()
    {
        if (State != Resetting) return Rejected(InvalidState);
        Roster.Clear();
        Title = "";
        SetState(Idle, WaitingForPlayers);
        return MatchTransition.Changed(Resetting, State, publishStatus: true);
    }

    private static MatchTransitionCode CodeOf(RosterClaim refusal) => refusal.Code switch
    {
        RosterClaimCode.InvalidPlayer => InvalidPlayer,
        RosterClaimCode.DuplicatePlayer => DuplicatePlayer,
        _ => RosterFull,
    };

    private MatchTransition Rejected(MatchTransitionCode code, PlayerId player = default) =>
        MatchTransition.Rejected(code, State, player);

    private CatalogId VillageOf(PlayerId player) =>
        Roster.TryGetAssignment(player, out var assignment) ? assignment.VillageId : default;

    private void SetState(MatchWorkerState state, MatchSessionPhase phase) => (State, Phase) = (state, phase);

    private MatchTransition End()
    {
        SetState(Resetting, Ended);
        return MatchTransition.Changed(MatchInProgress, State, scheduleReset: true, publishStatus: true);
    }
}

public enum PvPMatchClassification
{
    Ranked = 0,
    UnrankedPractice = 1,
}

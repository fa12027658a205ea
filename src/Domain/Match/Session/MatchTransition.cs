using System.Runtime.CompilerServices;
using SharedKernel.Identifiers;

namespace Domain.Match.Session;

/// <summary>The result of a call to a match session, and what the host has to do now.</summary>
public readonly record struct MatchTransition(
    MatchTransitionCode Code,
    MatchWorkerState PreviousState,
    MatchWorkerState CurrentState,
    PlayerId AffectedPlayer,
    CatalogId AssignedVillage,
    bool StartMatch,
    bool ScheduleReset,
    bool PublishStatus,
    bool PauseMatch,
    bool ResumeMatch,
    bool ScheduleAbandonment,
    bool CancelAbandonment)
{
    public bool IsInitialized => Code != MatchTransitionCode.Uninitialized;

    public bool Accepted => Code is MatchTransitionCode.Accepted or MatchTransitionCode.NoChange;

    public static MatchTransition Changed(
        MatchWorkerState previousState,
        MatchWorkerState currentState,
        PlayerId affectedPlayer = default,
        CatalogId assignedVillage = default,
        bool startMatch = false,
        bool scheduleReset = false,
        bool publishStatus = false,
        bool pauseMatch = false,
        bool resumeMatch = false,
        bool scheduleAbandonment = false,
        bool cancelAbandonment = false)
    {
        RequireKnown(previousState);
        RequireKnown(currentState);
        return new(
            MatchTransitionCode.Accepted, previousState, currentState, affectedPlayer, assignedVillage,
            startMatch, scheduleReset, publishStatus, pauseMatch, resumeMatch, scheduleAbandonment, cancelAbandonment);
    }

    public static MatchTransition NoChange(MatchWorkerState state)
    {
        RequireKnown(state);
        return WithoutChange(MatchTransitionCode.NoChange, state);
    }

    public static MatchTransition Rejected(MatchTransitionCode code, MatchWorkerState state, PlayerId affectedPlayer = default)
    {
        if (code is < MatchTransitionCode.InvalidState or > MatchTransitionCode.SpawnFailed)
            throw new ArgumentOutOfRangeException(nameof(code), "A rejected transition requires a rejection code.");
        RequireKnown(state);
        return WithoutChange(code, state) with { AffectedPlayer = affectedPlayer };
    }

    public override int GetHashCode() => FieldHash.Of(
        (int)Code, (int)PreviousState, (int)CurrentState, AffectedPlayer.GetHashCode(), AssignedVillage.GetHashCode(),
        StartMatch.GetHashCode(), ScheduleReset.GetHashCode(), PublishStatus.GetHashCode(), PauseMatch.GetHashCode(),
        ResumeMatch.GetHashCode(), ScheduleAbandonment.GetHashCode(), CancelAbandonment.GetHashCode());

    private static MatchTransition WithoutChange(MatchTransitionCode code, MatchWorkerState state) =>
        default(MatchTransition) with { Code = code, PreviousState = state, CurrentState = state };

    private static void RequireKnown(MatchWorkerState state, [CallerArgumentExpression(nameof(state))] string name = "")
    {
        if (!Enum.IsDefined(state)) throw new ArgumentOutOfRangeException(name);
    }
}

public enum MatchTransitionCode
{
    Uninitialized = 0,
    Accepted = 1,
    NoChange = 2,
    InvalidState = 3,
    InvalidPlayer = 4,
    DuplicatePlayer = 5,
    RosterFull = 6,
    PlayerNotFound = 7,
    SpawnFailed = 8,
}

public enum MatchSessionPhase
{
    WaitingForPlayers = 0,
    Running = 1,
    Paused = 2,
    Ended = 3,
}

/// <summary>The state of a match worker.</summary>
public enum MatchWorkerState
{
    Idle = 0,
    OpenChallenge = 1,
    MatchInProgress = 2,
    Resetting = 3,
}

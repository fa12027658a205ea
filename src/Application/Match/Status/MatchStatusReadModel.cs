using Domain.Match.Session;

namespace Application.Match.Status;

/// <summary>How a match stands. Victory is that of the local side and means something only with an outcome.</summary>
public readonly record struct MatchStatusReadModel(
    MatchWorkerState State, bool HasOutcome, bool Victory, MatchStatusPhase SessionPhase)
{
    public MatchStatusReadModel(MatchWorkerState state, bool hasOutcome, bool victory)
        : this(state, hasOutcome, victory, PhaseFromWorkerState(state))
    {
    }

    public static MatchStatusPhase PhaseFromWorkerState(MatchWorkerState state) => state switch
    {
        MatchWorkerState.Resetting => MatchStatusPhase.Ended,
        MatchWorkerState.MatchInProgress => MatchStatusPhase.Running,
        _ => MatchStatusPhase.WaitingForPlayers,
    };

    /// <summary>The status of a match that no worker process runs.</summary>
    public static MatchStatusReadModel FromPresentationPhase(MatchStatusPhase phase, bool hasOutcome, bool victory) =>
        new(MatchWorkerState.Idle, hasOutcome, victory, phase);
}

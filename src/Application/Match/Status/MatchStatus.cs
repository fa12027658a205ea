using Application.Commands;
using Application.Match.Replication;
using Application.Queries;
using Domain.Match.Session;

namespace Application.Match.Status;

/// <summary>The status of a match. Victory is that of the local side, and means something only with an outcome.</summary>
/// <param name="State">State of the process that hosts the match; idle where that isn't known.</param>
/// <param name="SessionPhase">Phase of the match as players see it.</param>
public readonly record struct MatchStatusReadModel(
    MatchWorkerState State, bool HasOutcome, bool Victory, MatchStatusPhase SessionPhase)
{
    /// <summary>Derives the phase from the state, which doesn't tell a paused match from a running one.</summary>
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

    /// <summary>Returns the status of a match of which only the phase is known, not the state of its process.</summary>
    public static MatchStatusReadModel FromPresentationPhase(MatchStatusPhase phase, bool hasOutcome, bool victory) =>
        new(MatchWorkerState.Idle, hasOutcome, victory, phase);
}

public enum MatchStatusPhase
{
    WaitingForPlayers = 0,
    Running = 1,
    Paused = 2,
    Ended = 3,
}

public sealed record GetMatchStatusQuery : IQuery<MatchStatusReadModel>;

internal sealed class GetMatchStatusHandler(IMatchLifecyclePort lifecycle)
    : IQueryHandler<GetMatchStatusQuery, MatchStatusReadModel>
{
    private readonly IMatchLifecyclePort lifecycle = Arguments.Required(lifecycle);

    public MatchStatusReadModel Handle(GetMatchStatusQuery query) => lifecycle.Read();
}

/// <summary>The part of a match's status that players are shown.</summary>
public readonly record struct MatchStatusPresentationReadModel(MatchStatusPhase Phase, bool HasOutcome, bool Victory)
{
    public static MatchStatusPresentationReadModel From(MatchStatusReadModel status) =>
        new(status.SessionPhase, status.HasOutcome, status.Victory);
}

public sealed record GetMatchStatusPresentationQuery : IQuery<MatchStatusPresentationReadModel>;

/// <summary>Reads the status of a match that runs here, or of the replica of one that runs elsewhere.</summary>
internal sealed class GetMatchStatusPresentationHandler
    : IQueryHandler<GetMatchStatusPresentationQuery, MatchStatusPresentationReadModel>
{
    private readonly Func<MatchStatusReadModel> read;

    public GetMatchStatusPresentationHandler(IMatchLifecyclePort lifecycle) => read = Arguments.Required(lifecycle).Read;

    public GetMatchStatusPresentationHandler(IMatchReplicaPort replica)
    {
        ArgumentNullException.ThrowIfNull(replica);
        read = () => replica.Read().Status;
    }

    public MatchStatusPresentationReadModel Handle(GetMatchStatusPresentationQuery query) =>
        MatchStatusPresentationReadModel.From(read());
}

/// <summary>Ends the match. Only the program itself may give this command.</summary>
public sealed record CompleteMatchCommand(bool Victory) : MatchCommand;

internal sealed class CompleteMatchHandler(IMatchLifecyclePort lifecycle) : ICommandHandler<CompleteMatchCommand>
{
    private readonly IMatchLifecyclePort lifecycle = Arguments.Required(lifecycle);

    public CommandResult Handle(CompleteMatchCommand command, CommandContext context) => lifecycle.Complete(command.Victory);
}

public interface IMatchLifecyclePort
{
    CommandResult Complete(bool victory);

    MatchStatusReadModel Read();
}

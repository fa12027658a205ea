using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Admission;

/// <summary>
/// Refuses commands to a hosted simulation that isn't running, or from a player who has no part in it. An offline match lets all
/// commands through.
/// </summary>
public sealed class MatchSimulationAdmissionMiddleware : ICommandMiddleware
{
    private readonly MatchAuthorityMode authorityMode;
    private readonly IMatchCommandAdmissionPort admission;

    public MatchSimulationAdmissionMiddleware(MatchAuthorityMode authorityMode, IMatchCommandAdmissionPort admission)
    {
        if (authorityMode is not (MatchAuthorityMode.Offline or MatchAuthorityMode.Host))
        {
            throw new ArgumentOutOfRangeException(
                nameof(authorityMode), authorityMode, "Simulation admission is available only in authoritative scopes.");
        }
        this.authorityMode = authorityMode;
        this.admission = Arguments.Required(admission);
    }

    public ValueTask<CommandResult> InvokeAsync(
        ICommand command, CommandContext context, CommandPipelineDelegate next, CancellationToken cancellationToken)
    {
        if (cancellationToken.IsCancellationRequested) return new(CommandResult.Cancelled());
        if (authorityMode == MatchAuthorityMode.Offline || command is not IRequiresActiveSimulationCommand)
            return next(command, context, cancellationToken);

        var verdict = CommandContext.IsPresent(context.ActorId)
            ? admission.Authorize(context.ActorId.Value)
            : CommandResult.Failure(CommandResultCode.Forbidden, "An assigned match player is required.");
        return verdict.IsSuccess ? next(command, context, cancellationToken) : new(verdict);
    }
}

public interface IMatchCommandAdmissionPort
{
    /// <summary>Whether the simulation runs and the player has a village in it.</summary>
    CommandResult Authorize(PlayerId actor);
}

/// <summary>Where a match is simulated.</summary>
public enum MatchAuthorityMode
{
    /// <summary>In this process, for the local player.</summary>
    Offline = 1,

    /// <summary>In this process, for players elsewhere.</summary>
    Host = 2,

    /// <summary>On another machine, to which commands are sent.</summary>
    PureClient = 3,
}

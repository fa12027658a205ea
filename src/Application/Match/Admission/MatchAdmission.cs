using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Admission;

/// <summary>
/// Keeps players out of a simulation that they have no part in or that doesn't run. An offline match has nobody to keep out.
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

/// <summary>Who simulates a match.</summary>
public enum MatchAuthorityMode
{
    /// <summary>This process, for the one who plays here.</summary>
    Offline = 1,

    /// <summary>This process, for players elsewhere.</summary>
    Host = 2,

    /// <summary>Another machine. Commands go there.</summary>
    PureClient = 3,
}

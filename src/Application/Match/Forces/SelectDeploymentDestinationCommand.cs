/*
 * Passes a chosen destination to the deployment port for the player named by the context. The
 * command holds only the destination, and the handler doesn't check it.
 */
using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Forces;

/// <summary>Says where the player's warriors gather from now on.</summary>
public sealed record SelectDeploymentDestinationCommand(SceneEntityId DestinationId) : MatchCommand, IRemotelyRoutableCommand;

internal sealed class SelectDeploymentDestinationHandler(IDeploymentPort deployment)
    : ICommandHandler<SelectDeploymentDestinationCommand>
{
    private readonly IDeploymentPort deployment = Arguments.Required(deployment);

    /// <summary>
    /// The context must name an actor, or reading Value throws.
    /// </summary>
    public CommandResult Handle(SelectDeploymentDestinationCommand command, CommandContext context) =>
        deployment.Select(context.ActorId!.Value, command.DestinationId);
}

/*
 * Recalls the warriors of the player who gave the command. The handler takes him from the context,
 * which must name an actor, or reading Value throws.
 */
using Application.Commands;

namespace Application.Match.Forces;

public sealed record RecallWarriorsCommand : MatchCommand, IRemotelyRoutableCommand, IRequiresActiveSimulationCommand;

internal sealed class RecallWarriorsHandler(IForceSpawnPort spawning) : ICommandHandler<RecallWarriorsCommand>
{
    private readonly IForceSpawnPort spawning = Arguments.Required(spawning);

    public CommandResult Handle(RecallWarriorsCommand command, CommandContext context) => spawning.Recall(context.ActorId!.Value);
}

/*
 * Passes an order for warriors to the spawn port for the player named by the context. The unit,
 * count and destination go on unchecked, so the handler leaves it to the port to judge them.
 */
using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Forces;

/// <summary>Recruits warriors. Without a destination they go where the last ones were sent.</summary>
public sealed record SpawnWarriorsCommand(CatalogId UnitId, int Count, SceneEntityId DestinationId)
    : MatchCommand, ITransactionalCommand, IRemotelyRoutableCommand, IRequiresActiveSimulationCommand;

internal sealed class SpawnWarriorsHandler(IForceSpawnPort spawning) : ICommandHandler<SpawnWarriorsCommand>
{
    private readonly IForceSpawnPort spawning = Arguments.Required(spawning);

    /// <summary>
    /// The context must name an actor, or reading Value throws.
    /// </summary>
    public CommandResult Handle(SpawnWarriorsCommand command, CommandContext context) =>
        spawning.Spawn(context.ActorId!.Value, command.UnitId, command.Count, command.DestinationId);
}

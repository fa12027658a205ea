using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Forces;

/// <summary>
/// Chooses the place to which the player's next warriors go. If it is his village or a camp that he has captured, they set out from
/// there.
/// </summary>
public sealed record SelectDeploymentDestinationCommand(SceneEntityId DestinationId) : MatchCommand, IRemotelyRoutableCommand;

internal sealed class SelectDeploymentDestinationHandler(IDeploymentPort deployment)
    : ICommandHandler<SelectDeploymentDestinationCommand>
{
    private readonly IDeploymentPort deployment = Arguments.Required(deployment);

    public CommandResult Handle(SelectDeploymentDestinationCommand command, CommandContext context) =>
        deployment.Select(context.ActorId!.Value, command.DestinationId);
}

/// <summary>Recruits warriors. Without a destination they go to the place that the player chose last.</summary>
public sealed record SpawnWarriorsCommand(CatalogId UnitId, int Count, SceneEntityId DestinationId)
    : MatchCommand, ITransactionalCommand, IRemotelyRoutableCommand, IRequiresActiveSimulationCommand;

internal sealed class SpawnWarriorsHandler(IForceSpawnPort spawning) : ICommandHandler<SpawnWarriorsCommand>
{
    private readonly IForceSpawnPort spawning = Arguments.Required(spawning);

    public CommandResult Handle(SpawnWarriorsCommand command, CommandContext context) =>
        spawning.Spawn(context.ActorId!.Value, command.UnitId, command.Count, command.DestinationId);
}

public sealed record RecallWarriorsCommand : MatchCommand, IRemotelyRoutableCommand, IRequiresActiveSimulationCommand;

internal sealed class RecallWarriorsHandler(IForceSpawnPort spawning) : ICommandHandler<RecallWarriorsCommand>
{
    private readonly IForceSpawnPort spawning = Arguments.Required(spawning);

    public CommandResult Handle(RecallWarriorsCommand command, CommandContext context) => spawning.Recall(context.ActorId!.Value);
}

/// <summary>Keeps the places to which each player's next warriors go and from which they set out.</summary>
public interface IDeploymentPort
{
    CommandResult Select(PlayerId actor, SceneEntityId destinationId);
}

public interface IForceSpawnPort
{
    /// <summary>Pays for warriors and sends them out. Without a destination they go to the place that the player chose last.</summary>
    CommandResult Spawn(PlayerId actor, CatalogId unitId, int count, SceneEntityId destinationId);

    CommandResult Recall(PlayerId actor);
}

/*
 * Activates a buff for the player who gave the command. The handler takes the player from the
 * context and not from the command, and hands both IDs to the port.
 */
using Application.Commands;
using SharedKernel.Identifiers;

namespace Application.Match.Forces;

public sealed record ActivateBuffCommand(CatalogId BuffId)
    : MatchCommand, ITransactionalCommand, IRemotelyRoutableCommand, IRequiresActiveSimulationCommand;

internal sealed class ActivateBuffHandler(IBuffActivationPort buffs) : ICommandHandler<ActivateBuffCommand>
{
    private readonly IBuffActivationPort buffs = Arguments.Required(buffs);

    /// <summary>
    /// The context must name an actor, since reading Value without one throws.
    /// </summary>
    public CommandResult Handle(ActivateBuffCommand command, CommandContext context) =>
        buffs.Activate(context.ActorId!.Value, command.BuffId);
}

public interface IBuffActivationPort
{
    CommandResult Activate(PlayerId actor, CatalogId buffId);
}

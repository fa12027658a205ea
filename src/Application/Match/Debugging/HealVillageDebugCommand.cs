/*
 * Heals the village on a developer's command, which names no target: the handler calls the
 * administration port and returns its result unchanged.
 */
using Application.Commands;

namespace Application.Match.Debugging;

public sealed record HealVillageDebugCommand : MatchCommand, ITransactionalCommand;

internal sealed class HealVillageDebugHandler(IDebugMatchAdministrationPort administration)
    : ICommandHandler<HealVillageDebugCommand>
{
    private readonly IDebugMatchAdministrationPort administration = Arguments.Required(administration);

    public CommandResult Handle(HealVillageDebugCommand command, CommandContext context) =>
        administration.HealVillage();
}

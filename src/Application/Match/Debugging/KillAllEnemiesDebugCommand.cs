/*
 * Kills the enemies in a match on a developer's command: the handler ignores the context, calls
 * the administration port and returns its result unchanged.
 */
using Application.Commands;

namespace Application.Match.Debugging;

public sealed record KillAllEnemiesDebugCommand : MatchCommand, ITransactionalCommand;

internal sealed class KillAllEnemiesDebugHandler(IDebugMatchAdministrationPort administration)
    : ICommandHandler<KillAllEnemiesDebugCommand>
{
    private readonly IDebugMatchAdministrationPort administration = Arguments.Required(administration);

    public CommandResult Handle(KillAllEnemiesDebugCommand command, CommandContext context) =>
        administration.KillAllEnemies();
}

/*
 * Ends a match in victory on a developer's command: the handler ignores the context, calls the
 * administration port and returns the port's result unchanged.
 */
using Application.Commands;

namespace Application.Match.Debugging;

public sealed record CompleteMatchVictoryDebugCommand : MatchCommand, ITransactionalCommand;

internal sealed class CompleteMatchVictoryDebugHandler(IDebugMatchAdministrationPort administration)
    : ICommandHandler<CompleteMatchVictoryDebugCommand>
{
    private readonly IDebugMatchAdministrationPort administration = Arguments.Required(administration);

    public CommandResult Handle(CompleteMatchVictoryDebugCommand command, CommandContext context) =>
        administration.CompleteVictory();
}

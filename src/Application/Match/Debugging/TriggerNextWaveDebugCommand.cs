/*
 * Starts the next wave on a developer's command: the handler ignores the context, calls the
 * administration port and returns its result unchanged.
 */
using Application.Commands;

namespace Application.Match.Debugging;

public sealed record TriggerNextWaveDebugCommand : MatchCommand, ITransactionalCommand;

internal sealed class TriggerNextWaveDebugHandler(IDebugMatchAdministrationPort administration)
    : ICommandHandler<TriggerNextWaveDebugCommand>
{
    private readonly IDebugMatchAdministrationPort administration = Arguments.Required(administration);

    public CommandResult Handle(TriggerNextWaveDebugCommand command, CommandContext context) =>
        administration.TriggerNextWave();
}

/*
 * Carries an amount of resources to the administration port, whose result the handler returns
 * unchanged. The handler doesn't check the amount; DebugMatchCommandPolicies demands at least 1.
 */
using Application.Commands;

namespace Application.Match.Debugging;

public sealed record AddMatchResourcesDebugCommand(int Amount) : MatchCommand, ITransactionalCommand;

internal sealed class AddMatchResourcesDebugHandler(IDebugMatchAdministrationPort administration)
    : ICommandHandler<AddMatchResourcesDebugCommand>
{
    private readonly IDebugMatchAdministrationPort administration = Arguments.Required(administration);

    public CommandResult Handle(AddMatchResourcesDebugCommand command, CommandContext context) =>
        administration.AddResources(command.Amount);
}

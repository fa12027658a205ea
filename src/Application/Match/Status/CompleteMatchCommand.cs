using Application.Commands;

namespace Application.Match.Status;

/// <summary>Ends the match. Only the program itself may say so.</summary>
public sealed record CompleteMatchCommand(bool Victory) : MatchCommand;

internal sealed class CompleteMatchHandler(IMatchLifecyclePort lifecycle) : ICommandHandler<CompleteMatchCommand>
{
    private readonly IMatchLifecyclePort lifecycle = Arguments.Required(lifecycle);

    public CommandResult Handle(CompleteMatchCommand command, CommandContext context) => lifecycle.Complete(command.Victory);
}

namespace Application.Commands;

/// <summary>Carries out one kind of command that may have to wait, for a backend say.</summary>
public interface IAsyncCommandHandler<in TCommand>
    where TCommand : ICommand
{
    ValueTask<CommandResult> HandleAsync(TCommand command, CommandContext context, CancellationToken cancellationToken);
}

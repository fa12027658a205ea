namespace Application.Commands;

/// <summary>Takes commands from trusted callers who bring the context along.</summary>
public interface ICommandDispatcher
{
    ValueTask<CommandResult> DispatchAsync(ICommand command, CommandContext context, CancellationToken cancellationToken);

    ValueTask<CommandResult> DispatchAsync<TCommand>(
        TCommand command, CommandContext context, CancellationToken cancellationToken)
        where TCommand : ICommand =>
        DispatchAsync((ICommand)command, context, cancellationToken);
}

namespace Application.Commands;

internal sealed class AsyncCommandHandlerInvoker<TCommand>(IAsyncCommandHandler<TCommand> handler) : ICommandHandlerInvoker
    where TCommand : ICommand
{
    public ValueTask<CommandResult> InvokeAsync(
        ICommand command, CommandContext context, CancellationToken cancellationToken) =>
        handler.HandleAsync((TCommand)command, context, cancellationToken);
}

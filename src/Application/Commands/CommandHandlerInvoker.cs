namespace Application.Commands;

internal sealed class CommandHandlerInvoker<TCommand>(ICommandHandler<TCommand> handler) : ICommandHandlerInvoker
    where TCommand : ICommand
{
    public ValueTask<CommandResult> InvokeAsync(
        ICommand command, CommandContext context, CancellationToken cancellationToken) =>
        new(handler.Handle((TCommand)command, context));
}

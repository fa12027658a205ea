namespace Application.Commands;

/// <summary>Carries out one kind of command at once.</summary>
public interface ICommandHandler<in TCommand>
    where TCommand : ICommand
{
    CommandResult Handle(TCommand command, CommandContext context);
}

/// <summary>Carries out one kind of command that may have to wait, for example for a backend.</summary>
public interface IAsyncCommandHandler<in TCommand>
    where TCommand : ICommand
{
    ValueTask<CommandResult> HandleAsync(TCommand command, CommandContext context, CancellationToken cancellationToken);
}

/// <summary>Calls a handler whose kind of command is known only at run time.</summary>
internal interface ICommandHandlerInvoker
{
    ValueTask<CommandResult> InvokeAsync(ICommand command, CommandContext context, CancellationToken cancellationToken);
}

internal sealed class CommandHandlerInvoker<TCommand>(ICommandHandler<TCommand> handler) : ICommandHandlerInvoker
    where TCommand : ICommand
{
    public ValueTask<CommandResult> InvokeAsync(
        ICommand command, CommandContext context, CancellationToken cancellationToken) =>
        new(handler.Handle((TCommand)command, context));
}

internal sealed class AsyncCommandHandlerInvoker<TCommand>(IAsyncCommandHandler<TCommand> handler) : ICommandHandlerInvoker
    where TCommand : ICommand
{
    public ValueTask<CommandResult> InvokeAsync(
        ICommand command, CommandContext context, CancellationToken cancellationToken) =>
        handler.HandleAsync((TCommand)command, context, cancellationToken);
}

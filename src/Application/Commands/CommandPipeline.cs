using System.Collections.Frozen;

namespace Application.Commands;

/// <summary>One stage between a bus and its handlers. It passes a command on at most once, or answers by itself.</summary>
public interface ICommandMiddleware
{
    ValueTask<CommandResult> InvokeAsync(
        ICommand command, CommandContext context, CommandPipelineDelegate next, CancellationToken cancellationToken);
}

/// <summary>The rest of the pipeline, as a middleware sees it.</summary>
public delegate ValueTask<CommandResult> CommandPipelineDelegate(
    ICommand command, CommandContext context, CancellationToken cancellationToken);

/// <summary>
/// Leads a command through every middleware, in the order in which they were added, to its handler; the result comes back in reverse. A
/// pipeline never changes, so any number of commands may run at once.
/// </summary>
internal sealed class CommandExecutionPipeline
{
    private readonly FrozenDictionary<Type, ICommandHandlerInvoker> handlers;
    private readonly CommandPipelineDelegate outermost;

    public CommandExecutionPipeline(
        IReadOnlyDictionary<Type, ICommandHandlerInvoker> handlers, IEnumerable<ICommandMiddleware> middleware)
    {
        this.handlers = handlers.ToFrozenDictionary();
        outermost = middleware.Reverse().Aggregate<ICommandMiddleware, CommandPipelineDelegate>(HandleAsync, Enclose);
    }

    public ValueTask<CommandResult> DispatchAsync(
        ICommand command, CommandContext context, CancellationToken cancellationToken) =>
        Refuse(command, cancellationToken) is { } refusal ? new(refusal) : outermost(command, context, cancellationToken);

    /// <summary>Returns the refusal of a missing command or a cancelled dispatch; null if neither is the case.</summary>
    internal static CommandResult? Refuse(ICommand? command, CancellationToken cancellationToken)
    {
        if (command is null) return CommandResult.Failure(CommandResultCode.Invalid, "Command cannot be null.");
        return cancellationToken.IsCancellationRequested ? CommandResult.Cancelled() : null;
    }

    private static CommandPipelineDelegate Enclose(CommandPipelineDelegate next, ICommandMiddleware middleware) =>
        async (command, context, cancellationToken) =>
        {
            var result = await middleware.InvokeAsync(command, context, next, cancellationToken);
            return result.IsInitialized
                ? result
                : throw new InvalidOperationException(
                    $"Command middleware '{middleware.GetType().FullName}' returned an uninitialized result.");
        };

    private async ValueTask<CommandResult> HandleAsync(
        ICommand command, CommandContext context, CancellationToken cancellationToken)
    {
        if (cancellationToken.IsCancellationRequested) return CommandResult.Cancelled();

        var type = command.GetType();
        if (!handlers.TryGetValue(type, out var handler))
            throw new CommandBusConfigurationException($"No handler is registered for '{type.FullName}'.");

        var result = await handler.InvokeAsync(command, context, cancellationToken);
        return result.IsInitialized
            ? result
            : throw new InvalidOperationException($"Handler for '{type.FullName}' returned an uninitialized result.");
    }
}

namespace Application.Commands;

/// <summary>Builds a command pipeline. What is added later doesn't reach pipelines that were already built.</summary>
public sealed class CommandBusBuilder
{
    private readonly Dictionary<Type, ICommandHandlerInvoker> handlers = [];
    private readonly List<ICommandMiddleware> middleware = [];

    /// <summary>Adds a stage. The first one added sees a command first and its result last.</summary>
    public CommandBusBuilder Use(ICommandMiddleware item)
    {
        ArgumentNullException.ThrowIfNull(item);
        middleware.Add(item);
        return this;
    }

    public CommandBusBuilder Register<TCommand>(ICommandHandler<TCommand> handler)
        where TCommand : ICommand
    {
        ArgumentNullException.ThrowIfNull(handler);
        return Add<TCommand>(new CommandHandlerInvoker<TCommand>(handler));
    }

    public CommandBusBuilder RegisterAsync<TCommand>(IAsyncCommandHandler<TCommand> handler)
        where TCommand : ICommand
    {
        ArgumentNullException.ThrowIfNull(handler);
        return Add<TCommand>(new AsyncCommandHandlerInvoker<TCommand>(handler));
    }

    public CommandBusEndpoints Build(ICommandContextFactory contextFactory)
    {
        ArgumentNullException.ThrowIfNull(contextFactory);
        var pipeline = new CommandExecutionPipeline(handlers, middleware);
        return new(new LocalCommandBus(pipeline, contextFactory), new LocalCommandDispatcher(pipeline));
    }

    private CommandBusBuilder Add<TCommand>(ICommandHandlerInvoker handler) =>
        handlers.TryAdd(typeof(TCommand), handler)
            ? this
            : throw new CommandBusConfigurationException(
                $"A handler is already registered for '{typeof(TCommand).FullName}'.");
}

/// <summary>Thrown when a command bus or its policies are put together wrongly.</summary>
public sealed class CommandBusConfigurationException(string message) : InvalidOperationException(message);

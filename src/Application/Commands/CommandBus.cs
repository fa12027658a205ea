namespace Application.Commands;

/// <summary>Takes commands from callers that don't know the actor: presenters, controllers, panels.</summary>
public interface ICommandBus
{
    ValueTask<CommandResult> DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken = default)
        where TCommand : ICommand;
}

/// <summary>Takes commands from trusted callers who bring the context along.</summary>
public interface ICommandDispatcher
{
    ValueTask<CommandResult> DispatchAsync(ICommand command, CommandContext context, CancellationToken cancellationToken);

    ValueTask<CommandResult> DispatchAsync<TCommand>(
        TCommand command, CommandContext context, CancellationToken cancellationToken)
        where TCommand : ICommand =>
        DispatchAsync((ICommand)command, context, cancellationToken);
}

/// <summary>Sends commands to the machine that hosts the match, and returns their results.</summary>
public interface IRemoteCommandGateway : IDisposable
{
    ValueTask<CommandResult> DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken)
        where TCommand : ICommand;
}

/// <summary>The two entrances to one command pipeline: for callers without a context, and for those that bring one.</summary>
public sealed class CommandBusEndpoints
{
    public CommandBusEndpoints(ICommandBus bus, ICommandDispatcher dispatcher)
    {
        ArgumentNullException.ThrowIfNull(bus);
        ArgumentNullException.ThrowIfNull(dispatcher);
        (Bus, Dispatcher) = (bus, dispatcher);
    }

    public ICommandBus Bus { get; }

    public ICommandDispatcher Dispatcher { get; }
}

/// <summary>Runs each command with a new context of its own scope.</summary>
internal sealed class LocalCommandBus(CommandExecutionPipeline pipeline, ICommandContextFactory contextFactory) : ICommandBus
{
    public ValueTask<CommandResult> DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken)
        where TCommand : ICommand
    {
        // A refused command doesn't use up a correlation id.
        if (CommandExecutionPipeline.Refuse(command, cancellationToken) is { } refusal) return new(refusal);

        var context = contextFactory.Create();
        if (!context.IsValid)
            throw new CommandBusConfigurationException("The context factory returned an invalid command context.");
        return pipeline.DispatchAsync(command, context, cancellationToken);
    }
}

/// <summary>Trusts the context that its caller brings, as long as it is complete.</summary>
internal sealed class LocalCommandDispatcher(CommandExecutionPipeline pipeline) : ICommandDispatcher
{
    public ValueTask<CommandResult> DispatchAsync(
        ICommand command, CommandContext context, CancellationToken cancellationToken) =>
        context.IsValid
            ? pipeline.DispatchAsync(command, context, cancellationToken)
            : throw new CommandBusConfigurationException(
                "Trusted command dispatch requires a valid authenticated context.");
}

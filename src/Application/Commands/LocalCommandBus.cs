namespace Application.Commands;

/// <summary>Puts its scope's own context on every command.</summary>
internal sealed class LocalCommandBus(CommandExecutionPipeline pipeline, ICommandContextFactory contextFactory) : ICommandBus
{
    public ValueTask<CommandResult> DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken)
        where TCommand : ICommand
    {
        // A command that goes nowhere doesn't use up a correlation id.
        if (CommandExecutionPipeline.Refuse(command, cancellationToken) is { } refusal) return new(refusal);

        var context = contextFactory.Create();
        if (!context.IsValid)
            throw new CommandBusConfigurationException("The context factory returned an invalid command context.");
        return pipeline.DispatchAsync(command, context, cancellationToken);
    }
}

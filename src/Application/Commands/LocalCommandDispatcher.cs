namespace Application.Commands;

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

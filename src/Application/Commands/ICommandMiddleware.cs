namespace Application.Commands;

/// <summary>One stage between a bus and its handlers. It calls the next one at most once, or answers by itself.</summary>
public interface ICommandMiddleware
{
    ValueTask<CommandResult> InvokeAsync(
        ICommand command, CommandContext context, CommandPipelineDelegate next, CancellationToken cancellationToken);
}

namespace Application.Commands;

/// <summary>The rest of the pipeline, as a middleware sees it.</summary>
public delegate ValueTask<CommandResult> CommandPipelineDelegate(
    ICommand command, CommandContext context, CancellationToken cancellationToken);

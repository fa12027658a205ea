namespace Application.Commands;

/// <summary>A handler whose kind of command is known only by its key in the pipeline's table.</summary>
internal interface ICommandHandlerInvoker
{
    ValueTask<CommandResult> InvokeAsync(ICommand command, CommandContext context, CancellationToken cancellationToken);
}

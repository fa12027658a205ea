using Application.Commands;

namespace Application.Tests.Support;

/// <summary>A middleware whose behaviour is up to the test.</summary>
internal sealed class Stage(
    Func<CommandPipelineDelegate, ICommand, CommandContext, CancellationToken, ValueTask<CommandResult>> act)
    : ICommandMiddleware
{
    public ValueTask<CommandResult> InvokeAsync(
        ICommand command, CommandContext context, CommandPipelineDelegate next, CancellationToken cancellationToken) =>
        act(next, command, context, cancellationToken);
}

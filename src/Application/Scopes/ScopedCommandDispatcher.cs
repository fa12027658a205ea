using Application.Commands;

namespace Application.Scopes;

/// <summary>The trusted door of a scope, which keeps answering after the scope is gone.</summary>
internal sealed class ScopedCommandDispatcher(ICommandDispatcher inner, ScopeLifetime lifetime, string goneAnswer)
    : ICommandDispatcher
{
    public ValueTask<CommandResult> DispatchAsync(
        ICommand command, CommandContext context, CancellationToken cancellationToken) =>
        lifetime.DispatchAsync(goneAnswer, token => inner.DispatchAsync(command, context, token), cancellationToken);
}

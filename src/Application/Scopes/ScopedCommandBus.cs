using Application.Commands;

namespace Application.Scopes;

/// <summary>The bus of a scope, which keeps answering after the scope is gone.</summary>
internal sealed class ScopedCommandBus(ICommandBus inner, ScopeLifetime lifetime, string goneAnswer) : ICommandBus
{
    public ValueTask<CommandResult> DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken)
        where TCommand : ICommand =>
        lifetime.DispatchAsync(goneAnswer, token => inner.DispatchAsync(command, token), cancellationToken);
}

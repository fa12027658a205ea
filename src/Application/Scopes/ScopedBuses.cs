using Application.Commands;
using Application.Queries;

namespace Application.Scopes;

/// <summary>How every door to a scope behaves once the scope is gone.</summary>
internal static class ScopedDispatch
{
    /// <summary>
    /// Dispatches under a token that the scope's end cancels as well. Where the scope is gone, or goes before the command
    /// gets anywhere, the answer is the given one.
    /// </summary>
    public static async ValueTask<CommandResult> DispatchAsync(
        this ScopeLifetime lifetime,
        string goneAnswer,
        Func<CancellationToken, ValueTask<CommandResult>> dispatch,
        CancellationToken cancellationToken)
    {
        if (lifetime.IsDisposed) return CommandResult.Cancelled(goneAnswer);
        try
        {
            using var operation = lifetime.CreateLinkedOperation(cancellationToken);
            return await dispatch(operation.Token);
        }
        catch (ObjectDisposedException)
        {
            return CommandResult.Cancelled(goneAnswer);
        }
    }
}

/// <summary>The bus of a scope, which keeps answering after the scope is gone.</summary>
internal sealed class ScopedCommandBus(ICommandBus inner, ScopeLifetime lifetime, string goneAnswer) : ICommandBus
{
    public ValueTask<CommandResult> DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken)
        where TCommand : ICommand =>
        lifetime.DispatchAsync(goneAnswer, token => inner.DispatchAsync(command, token), cancellationToken);
}

/// <summary>The trusted door of a scope, which keeps answering after the scope is gone.</summary>
internal sealed class ScopedCommandDispatcher(ICommandDispatcher inner, ScopeLifetime lifetime, string goneAnswer)
    : ICommandDispatcher
{
    public ValueTask<CommandResult> DispatchAsync(
        ICommand command, CommandContext context, CancellationToken cancellationToken) =>
        lifetime.DispatchAsync(goneAnswer, token => inner.DispatchAsync(command, context, token), cancellationToken);
}

/// <summary>The query bus of a scope whose state goes with it: after that a question fails.</summary>
internal sealed class ScopedQueryBus(IQueryBus inner, ScopeLifetime lifetime, string scopeName) : IQueryBus
{
    public async ValueTask<TResult> QueryAsync<TResult>(IQuery<TResult> query, CancellationToken cancellationToken)
    {
        if (lifetime.IsDisposed) throw new ObjectDisposedException(scopeName);
        using var operation = lifetime.CreateLinkedOperation(cancellationToken);
        return await inner.QueryAsync(query, operation.Token);
    }
}

using Application.Commands;
using Application.Queries;

namespace Application.Scopes;

/// <summary>Answers commands whose scope was disposed.</summary>
internal static class ScopedDispatch
{
    /// <summary>
    /// Dispatches a command under a token that the scope's end cancels as well. If the scope is disposed before the command runs, the
    /// result is a cancellation with the given answer.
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

/// <summary>The command bus of a scope. After the scope's end, it answers that the scope is gone.</summary>
internal sealed class ScopedCommandBus(ICommandBus inner, ScopeLifetime lifetime, string goneAnswer) : ICommandBus
{
    public ValueTask<CommandResult> DispatchAsync<TCommand>(TCommand command, CancellationToken cancellationToken)
        where TCommand : ICommand =>
        lifetime.DispatchAsync(goneAnswer, token => inner.DispatchAsync(command, token), cancellationToken);
}

/// <summary>The entrance of a scope for trusted callers. After the scope's end, it answers that the scope is gone.</summary>
internal sealed class ScopedCommandDispatcher(ICommandDispatcher inner, ScopeLifetime lifetime, string goneAnswer)
    : ICommandDispatcher
{
    public ValueTask<CommandResult> DispatchAsync(
        ICommand command, CommandContext context, CancellationToken cancellationToken) =>
        lifetime.DispatchAsync(goneAnswer, token => inner.DispatchAsync(command, context, token), cancellationToken);
}

/// <summary>The query bus of a scope whose state ends with it. After that, every query throws.</summary>
internal sealed class ScopedQueryBus(IQueryBus inner, ScopeLifetime lifetime, string scopeName) : IQueryBus
{
    public async ValueTask<TResult> QueryAsync<TResult>(IQuery<TResult> query, CancellationToken cancellationToken)
    {
        if (lifetime.IsDisposed) throw new ObjectDisposedException(scopeName);
        using var operation = lifetime.CreateLinkedOperation(cancellationToken);
        return await inner.QueryAsync(query, operation.Token);
    }
}

using Application.Queries;

namespace Application.Scopes;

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

using System.Collections.Frozen;

namespace Application.Queries;

/// <summary>Answers in the caller's own thread, before the call returns.</summary>
internal sealed class LocalQueryBus(IReadOnlyDictionary<QueryHandlerKey, IQueryHandlerInvoker> handlers) : IQueryBus
{
    private readonly FrozenDictionary<QueryHandlerKey, IQueryHandlerInvoker> handlers = handlers.ToFrozenDictionary();

    public ValueTask<TResult> QueryAsync<TResult>(IQuery<TResult> query, CancellationToken cancellationToken)
    {
        ArgumentNullException.ThrowIfNull(query);
        if (cancellationToken.IsCancellationRequested) return ValueTask.FromCanceled<TResult>(cancellationToken);

        var key = new QueryHandlerKey(query.GetType(), typeof(TResult));
        return handlers.TryGetValue(key, out var handler)
            ? new((TResult)handler.Invoke(query)!)
            : throw new QueryBusConfigurationException($"No handler is registered for {key}.");
    }
}

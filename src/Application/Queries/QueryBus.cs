using System.Collections.Frozen;

namespace Application.Queries;

/// <summary>Passes queries to the handlers that answer them, without policies or transactions in between.</summary>
public interface IQueryBus
{
    ValueTask<TResult> QueryAsync<TResult>(IQuery<TResult> query, CancellationToken cancellationToken = default);
}

/// <summary>Answers on the caller's own thread, before the call returns.</summary>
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

/// <summary>Builds a query bus. What is added later doesn't reach buses that were already built.</summary>
public sealed class QueryBusBuilder
{
    private readonly Dictionary<QueryHandlerKey, IQueryHandlerInvoker> handlers = [];

    public QueryBusBuilder Register<TQuery, TResult>(IQueryHandler<TQuery, TResult> handler)
        where TQuery : IQuery<TResult>
    {
        ArgumentNullException.ThrowIfNull(handler);
        var key = new QueryHandlerKey(typeof(TQuery), typeof(TResult));
        return handlers.TryAdd(key, new QueryHandlerInvoker<TQuery, TResult>(handler))
            ? this
            : throw new QueryBusConfigurationException($"A handler is already registered for {key}.");
    }

    public IQueryBus Build() => new LocalQueryBus(handlers);
}

/// <summary>Thrown when a query bus is put together wrongly.</summary>
public sealed class QueryBusConfigurationException(string message) : InvalidOperationException(message);

using System.Collections.Frozen;

namespace Application.Queries;

/// <summary>Takes questions to the one handler that answers them. Nothing stands between: no policies, no transaction.</summary>
public interface IQueryBus
{
    ValueTask<TResult> QueryAsync<TResult>(IQuery<TResult> query, CancellationToken cancellationToken = default);
}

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

/// <summary>Puts a query bus together. What is added after a build doesn't reach what was built.</summary>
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

/// <summary>A query bus is put together wrongly.</summary>
public sealed class QueryBusConfigurationException(string message) : InvalidOperationException(message);

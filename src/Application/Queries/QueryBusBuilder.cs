namespace Application.Queries;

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

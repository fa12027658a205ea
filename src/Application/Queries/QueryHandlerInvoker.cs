namespace Application.Queries;

internal sealed class QueryHandlerInvoker<TQuery, TResult>(IQueryHandler<TQuery, TResult> handler) : IQueryHandlerInvoker
{
    public object? Invoke(object query) => handler.Handle((TQuery)query);
}

namespace Application.Queries;

/// <summary>A question about the present state.</summary>
public interface IQuery<TResult>;

/// <summary>Answers one kind of question at once.</summary>
public interface IQueryHandler<in TQuery, out TResult>
{
    TResult Handle(TQuery query);
}

/// <summary>Calls a handler whose types are known only at run time.</summary>
internal interface IQueryHandlerInvoker
{
    object? Invoke(object query);
}

internal sealed class QueryHandlerInvoker<TQuery, TResult>(IQueryHandler<TQuery, TResult> handler) : IQueryHandlerInvoker
{
    public object? Invoke(object query) => handler.Handle((TQuery)query);
}

/// <summary>Identifies a query's handler. A query may have several types of answer, each with a handler of its own.</summary>
internal readonly record struct QueryHandlerKey(Type QueryType, Type ResultType)
{
    public override int GetHashCode() => (QueryType.GetHashCode() * 397) ^ ResultType.GetHashCode();

    public override string ToString() => $"query '{QueryType.FullName}' with result '{ResultType.FullName}'";
}

namespace Application.Queries;

/// <summary>One query may have several kinds of answer, each with a handler of its own.</summary>
internal readonly record struct QueryHandlerKey(Type QueryType, Type ResultType)
{
    public override int GetHashCode() => (QueryType.GetHashCode() * 397) ^ ResultType.GetHashCode();

    public override string ToString() => $"query '{QueryType.FullName}' with result '{ResultType.FullName}'";
}

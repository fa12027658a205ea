namespace Application.Queries;

/// <summary>A handler whose types are known only by its key in the bus's table.</summary>
internal interface IQueryHandlerInvoker
{
    object? Invoke(object query);
}

namespace Application.Queries;

/// <summary>A question about the present state.</summary>
public interface IQuery<TResult>;

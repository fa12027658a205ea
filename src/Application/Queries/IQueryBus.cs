namespace Application.Queries;

/// <summary>Takes questions to the one handler that answers them. Nothing stands between: no policies, no transaction.</summary>
public interface IQueryBus
{
    ValueTask<TResult> QueryAsync<TResult>(IQuery<TResult> query, CancellationToken cancellationToken = default);
}

namespace Application.Queries;

/// <summary>Answers one kind of question at once.</summary>
public interface IQueryHandler<in TQuery, out TResult>
{
    TResult Handle(TQuery query);
}

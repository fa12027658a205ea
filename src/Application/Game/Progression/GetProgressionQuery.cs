using Application.Queries;

namespace Application.Game.Progression;

public sealed record GetProgressionQuery : IQuery<ProgressionReadModel>;

internal sealed class GetProgressionHandler(IProgressionPort progression)
    : IQueryHandler<GetProgressionQuery, ProgressionReadModel>
{
    private readonly IProgressionPort progression = Arguments.Required(progression);

    public ProgressionReadModel Handle(GetProgressionQuery query) => progression.Read();
}

using Application.Queries;

namespace Application.Match.Status;

public sealed record GetMatchStatusQuery : IQuery<MatchStatusReadModel>;

internal sealed class GetMatchStatusHandler(IMatchLifecyclePort lifecycle)
    : IQueryHandler<GetMatchStatusQuery, MatchStatusReadModel>
{
    private readonly IMatchLifecyclePort lifecycle = Arguments.Required(lifecycle);

    public MatchStatusReadModel Handle(GetMatchStatusQuery query) => lifecycle.Read();
}

using Application.Queries;
using Domain.Match.Rankings;

namespace Application.Leaderboards;

public readonly record struct GetLeaderboardQuery(LeaderboardMode Mode) : IQuery<LeaderboardReadModel>;

internal sealed class GetLeaderboardHandler(LeaderboardService service)
    : IQueryHandler<GetLeaderboardQuery, LeaderboardReadModel>
{
    private readonly LeaderboardService service = Arguments.Required(service);

    public LeaderboardReadModel Handle(GetLeaderboardQuery query) => service.Read(query.Mode);
}

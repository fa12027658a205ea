using Application.Queries;

namespace Application.Match.Replication;

public sealed record GetMatchReplicaQuery : IQuery<MatchReplicaReadModel>;

internal sealed class GetMatchReplicaHandler(IMatchReplicaPort replica)
    : IQueryHandler<GetMatchReplicaQuery, MatchReplicaReadModel>
{
    private readonly IMatchReplicaPort replica = Arguments.Required(replica);

    public MatchReplicaReadModel Handle(GetMatchReplicaQuery query) => replica.Read();
}

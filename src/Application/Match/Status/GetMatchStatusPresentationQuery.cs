using Application.Match.Replication;
using Application.Queries;

namespace Application.Match.Status;

public sealed record GetMatchStatusPresentationQuery : IQuery<MatchStatusPresentationReadModel>;

/// <summary>Reads the match where it runs, or its replica elsewhere.</summary>
internal sealed class GetMatchStatusPresentationHandler
    : IQueryHandler<GetMatchStatusPresentationQuery, MatchStatusPresentationReadModel>
{
    private readonly Func<MatchStatusReadModel> read;

    public GetMatchStatusPresentationHandler(IMatchLifecyclePort lifecycle) => read = Arguments.Required(lifecycle).Read;

    public GetMatchStatusPresentationHandler(IMatchReplicaPort replica)
    {
        ArgumentNullException.ThrowIfNull(replica);
        read = () => replica.Read().Status;
    }

    public MatchStatusPresentationReadModel Handle(GetMatchStatusPresentationQuery query) =>
        MatchStatusPresentationReadModel.From(read());
}

using Application.Queries;

namespace Application.Game.Lobby;

public sealed record GetChallengeBrowserQuery : IQuery<ChallengeBrowserReadModel>;

internal sealed class GetChallengeBrowserHandler(INetworkSessionPort network)
    : IQueryHandler<GetChallengeBrowserQuery, ChallengeBrowserReadModel>
{
    private readonly INetworkSessionPort network = Arguments.Required(network);

    public ChallengeBrowserReadModel Handle(GetChallengeBrowserQuery query) => network.Read();
}

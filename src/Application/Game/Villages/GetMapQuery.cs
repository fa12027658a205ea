using Application.Queries;

namespace Application.Game.Villages;

public sealed record GetMapQuery : IQuery<MapReadModel>;

internal sealed class GetMapHandler(IMapAccessPort map) : IQueryHandler<GetMapQuery, MapReadModel>
{
    private readonly IMapAccessPort map = Arguments.Required(map);

    public MapReadModel Handle(GetMapQuery query) => map.Read();
}

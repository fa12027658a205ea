using Application.Commands;
using Application.Queries;
using SharedKernel.Identifiers;

namespace Application.Game.Villages;

public sealed record EnterVillageCommand(CatalogId VillageId) : GameCommand;

internal sealed class EnterVillageHandler(IMapAccessPort map) : ICommandHandler<EnterVillageCommand>
{
    private readonly IMapAccessPort map = Arguments.Required(map);

    public CommandResult Handle(EnterVillageCommand command, CommandContext context) => map.Enter(command.VillageId);
}

public sealed record GetMapQuery : IQuery<MapReadModel>;

internal sealed class GetMapHandler(IMapAccessPort map) : IQueryHandler<GetMapQuery, MapReadModel>
{
    private readonly IMapAccessPort map = Arguments.Required(map);

    public MapReadModel Handle(GetMapQuery query) => map.Read();
}

public sealed class MapReadModel(IEnumerable<MapVillageReadModel>? villages)
{
    public IReadOnlyList<MapVillageReadModel> Villages { get; } = Arguments.Copy(villages);
}

public sealed record MapVillageReadModel(CatalogId Id, bool Unlocked, bool Completed);

/// <summary>Makes the ids of the campaign map's villages from the names of their scenes.</summary>
public static class MapVillageIdentity
{
    public const string Prefix = "map.village.";

    public static CatalogId FromSceneName(string sceneName)
    {
        ArgumentNullException.ThrowIfNull(sceneName);
        return CatalogId.Parse(Prefix + sceneName);
    }
}

/// <summary>The villages of the campaign map: which are open, which are won.</summary>
public interface IMapAccessPort
{
    CommandResult Enter(CatalogId villageId);

    MapReadModel Read();
}

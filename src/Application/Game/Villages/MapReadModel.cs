namespace Application.Game.Villages;

public sealed class MapReadModel(IEnumerable<MapVillageReadModel>? villages)
{
    public IReadOnlyList<MapVillageReadModel> Villages { get; } = Arguments.Copy(villages);
}

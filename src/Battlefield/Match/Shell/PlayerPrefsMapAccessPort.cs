using Application.Commands;
using Application.Game.Villages;
using SharedKernel.Identifiers;

namespace Battlefield.Match.Shell;

/// <summary>Opens the villages of the campaign in their order. Each victory unlocks another village.</summary>
public sealed class PlayerPrefsMapAccessPort(IEnumerable<string>? scenes) : IMapAccessPort
{
    private readonly string[] scenes = [.. (scenes ?? []).Where(static scene => !string.IsNullOrWhiteSpace(scene))];

    private int Finished => Array.IndexOf(scenes, MapProgressionStore.FinishedVillage);

    public CommandResult Enter(CatalogId villageId)
    {
        var place = PlaceOf(villageId);
        if (place < 0) return CommandResult.Failure(CommandResultCode.NotFound, "");
        return place > Finished + 1
            ? CommandResult.Failure(CommandResultCode.Forbidden, "")
            : EngineSceneNavigationPort.Open(scenes[place]);
    }

    public MapReadModel Read()
    {
        var finished = Finished;
        return new(scenes.Select((scene, place) =>
            new MapVillageReadModel(MapVillageIdentity.FromSceneName(scene), place <= finished + 1, place <= finished)));
    }

    private int PlaceOf(CatalogId villageId) =>
        Array.FindIndex(scenes, scene => MapVillageIdentity.FromSceneName(scene) == villageId);
}

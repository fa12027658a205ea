using System.Numerics;
using Battlefield.Forces;
using Content.Strongholds.Village;

namespace Harness.Replay;

/// <summary>Villages and their people as they stand before the player.</summary>
public static class VillagePresentationProbe
{
    public static VillageView[] Villages(Camera? camera) =>
    [
        .. Find.All<Village>().Select(village => new VillageView(
            village.Name, ReplaySurvey.PathOf(village.Transform), (long)(village.Purse.OrNull()?.CurrentResources ?? 0),
            ReplaySurvey.Seen(village.Transform.Position, camera), village.Transform.Position, village.ActiveWarriorSpawnPosition,
            Size(village.Owner.GetInChildren<VillageLook>().OrNull()))),
    ];

    public static UnitView[] Units(Camera? camera) =>
    [
        .. Find.All<WarriorAI>().Select(one => new UnitView(
            one.Name, one.Get<CombatTargetComponent>()!.RuntimeId.ToString(), one.Transform.Position,
            ReplaySurvey.Seen(one.Transform.Position, camera))),
    ];

    private static Vector3 Size(VillageLook? look)
    {
        Bounds whole = default;
        if (look != null)
            foreach (var part in look.Owner.GetAllInChildren<MeshRenderer>()) whole = whole.With(part.Bounds);
        return whole.Size;
    }

    /// <param name="Spawn">Where its recruits appear.</param>
    /// <param name="VisualSize">How much room its houses take.</param>
    public sealed record VillageView(
        string Name, string Path, long Resources, Vector3 Screen, Vector3 Position, Vector3 Spawn, Vector3 VisualSize);

    public sealed record UnitView(string Name, string Id, Vector3 Position, Vector3 Screen);
}

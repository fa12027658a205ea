using System.Numerics;
using Battlefield.Forces;
using Content.Strongholds.Village;

namespace Harness.Replay;

/// <summary>Describes villages and their warriors as the player sees them.</summary>
public static class VillagePresentationProbe
{
    public static VillageView[] Villages(Camera? camera) =>
    [
        .. Find.All<Village>().Select(village => Describe(village, village.Owner.GetInChildren<VillageLook>().OrNull()?.Model.Transform, camera)),
    ];

    public static UnitView[] Units(Camera? camera) =>
    [
        .. Find.All<WarriorAI>().Select(one => new UnitView(
            one.Name, one.Get<CombatTargetComponent>()!.RuntimeId.ToString(), one.Transform.Position,
            ReplaySurvey.Seen(one.Transform.Position, camera))),
    ];

    private static VillageView Describe(Village village, Transform? houses, Camera? camera)
    {
        Bounds bounds = default;
        if (houses != null)
            foreach (var part in houses.Owner.GetAllInChildren<MeshRenderer>()) bounds = bounds.With(part.Bounds);
        var transform = village.Transform;
        return new(
            village.Name, ReplaySurvey.PathOf(transform), (long)(village.Purse.OrNull()?.CurrentResources ?? 0),
            ReplaySurvey.Seen(transform.Position, camera), transform.Position, transform.Rotation.Euler(), village.ActiveWarriorSpawnPosition,
            houses.OrNull()?.Position ?? default, houses.OrNull()?.Scale ?? default, bounds.Size);
    }

    /// <param name="Spawn">Where recruits appear.</param>
    /// <param name="Rotation">Degrees.</param>
    /// <param name="VisualPosition">Where its houses stand, or zero if nothing is drawn.</param>
    /// <param name="VisualSize">Size of the box around all houses.</param>
    public sealed record VillageView(
        string Name, string Path, long Resources, Vector3 Screen, Vector3 Position, Vector3 Rotation, Vector3 Spawn, Vector3 VisualPosition,
        Vector3 VisualScale, Vector3 VisualSize);

    public sealed record UnitView(string Name, string Id, Vector3 Position, Vector3 Screen);
}

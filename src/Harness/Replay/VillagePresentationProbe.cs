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
        var (transform, flag) = (village.Transform, village.WarriorSpawnPointMarker);
        Bounds flagBounds = default;
        if (flag != null)
            foreach (var part in flag.Owner.GetAllInChildren<MeshRenderer>()) flagBounds = flagBounds.With(part.Bounds);
        return new(
            village.Name, ReplaySurvey.PathOf(transform), (long)(village.Purse.OrNull()?.CurrentResources ?? 0),
            ReplaySurvey.Seen(transform.Position, camera), transform.Position, transform.Rotation.Euler(), village.ActiveWarriorSpawnPosition,
            houses.OrNull()?.Position ?? default, houses.OrNull()?.Scale ?? default, flag.OrNull()?.Position ?? default, flagBounds.Size);
    }

    /// <param name="Spawn">Where recruits appear.</param>
    /// <param name="Rotation">Degrees.</param>
    /// <param name="VisualPosition">Where its houses stand, or zero if nothing is drawn.</param>
    /// <param name="FlagPosition">Where the flag stands that shows where recruits appear, or zero if nothing is drawn.</param>
    public sealed record VillageView(
        string Name, string Path, long Resources, Vector3 Screen, Vector3 Position, Vector3 Rotation, Vector3 Spawn, Vector3 VisualPosition,
        Vector3 VisualScale, Vector3 FlagPosition, Vector3 FlagSize);

    public sealed record UnitView(string Name, string Id, Vector3 Position, Vector3 Screen);
}

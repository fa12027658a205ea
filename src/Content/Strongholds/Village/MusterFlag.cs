using Content.Strongholds.Walls;
using Engine;

namespace Content.Strongholds.Village;

/// <summary>Flag at the place where a village's recruits set out. It is high enough to be seen above roofs and palisades.</summary>
public static class MusterFlag
{
    private static readonly Lazy<Model> Flag = new(static () =>
    {
        BuildingParts building = new();
        building.Flag(default, poleHeight: 8, width: 4.4f, height: 2.8f);
        return new("Muster", building);
    });

    /// <summary>Puts the flag up. The owner's banner gives it its colour.</summary>
    public static Structure PutUp(Transform village) => Flag.Value.Spawn(village);
}

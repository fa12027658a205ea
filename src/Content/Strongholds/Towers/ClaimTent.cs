using Content.Strongholds.Walls;
using Engine;

namespace Content.Strongholds.Towers;

/// <summary>Tent that a village puts up in a ruin which it alone may rebuild. Its colour is visible from every side and from above.</summary>
public static class ClaimTent
{
    private static readonly Lazy<Model> Tent = new(static () =>
    {
        BuildingParts building = new();
        building.Tent(new(0, .5f, 0), new(2.1f, 2.1f), eaves: 2.3f, height: 4.1f);
        building.Flag(new(0, 4.2f, 0), poleHeight: 2.6f, width: 2.6f, height: 1.5f);
        building.Torches.Add(new(1.6f, .6f, -3.6f));
        return new("Claim", building);
    });

    /// <summary>Puts the tent up. The owner's banner gives it its colour.</summary>
    public static Structure PutUp(Transform ruin) => Tent.Value.Spawn(ruin);
}

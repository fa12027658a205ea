using Content.Armies;
using Content.Places;
using Content.Plants;
using Content.Shaping;
using Content.Strongholds.Towers;
using Content.Strongholds.Village;

namespace Battlefield.Campaign.Mountains;

/// <summary>The village in the foreground of a screen, made of the same models as in battles.</summary>
internal static class NearVillage
{
    /// <summary>Scales of the battles' models in this landscape.</summary>
    private const float VillageScale = .46f, TowerScale = .56f;

    /// <summary>Level of the watchtower, which ends in a platform for a fire.</summary>
    private const int WatchtowerLevel = 2;

    /// <summary>The trees around the village, and the height of each kind in a battle.</summary>
    private static readonly (string Kind, float Tall)[] Firs = [("Fir_A", 8), ("Fir_B", 6.9f), ("Fir_C", 5.3f)],
        Leafy = [("Oak_A", 6.6f), ("Rowan_A", 5), ("Birch_B", 6.4f)];

    private static readonly Vector3 Earth = new(.47f, .385f, .265f);

    /// <summary>Position of the watchtower, from the village's middle.</summary>
    private static readonly Vector2 TowerOffset = new(-7.2f, 1.6f);

    /// <summary>Builds the village and its watchtower, and returns the position of the signal fire.</summary>
    public static Vector3 Build(MountainHeights land, Shadows shadows, CampaignVillage place)
    {
        var middle = place.Ground;
        AddModel<VillageLook>(middle, VillageScale).Banner = Banner.First;
        foreach (var (spot, size, _) in MountainVillage.Footprints)
            shadows.Cast(middle + new Vector3(spot.X, 0, spot.Y) * VillageScale,
                size.Length() * .3f * VillageScale, (size.Y > 1 ? 3 : 1) * VillageScale, 0);
        shadows.Cast(middle + MountainVillage.SmokePlace with { Y = 0 } * VillageScale, 2 * VillageScale, 15 * VillageScale, .5f, 6);

        var foot = land.On(place.Spot.X + TowerOffset.X, place.Spot.Y + TowerOffset.Y);
        var tower = AddModel<TowerLook>(foot, TowerScale);
        (tower.Level, tower.Banner) = (WatchtowerLevel, Banner.First);
        shadows.Cast(foot, 2.2f * TowerScale, tower.Height * TowerScale, 0, 4);
        return foot + Vector3.UnitY * ((tower.Height - 1.6f) * TowerScale);
    }

    /// <summary>Makes the ground that feet have worn bare inside the walls and before the gate.</summary>
    public static Shape BuildYard(CampaignVillage place)
    {
        const int sides = 18;
        Shape yard = new();
        Dice dice = new(12);
        var rim = new Vector3[sides];
        for (var side = 0; side < sides; side++)
        {
            var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides);
            rim[side] = place.Ground + new Vector3(sin * 12.4f, 0, cos * 11.4f - .8f) * (VillageScale * dice.Between(.95f, 1.1f))
                + Vector3.UnitY * .07f;
        }
        for (var side = 0; side < sides; side++)
            yard.Facet(place.Ground + Vector3.UnitY * .07f, rim[side], rim[(side + 1) % sides], Vector3.UnitY, Earth * dice.Between(.94f, 1.06f));
        return yard;
    }

    /// <summary>
    /// Plants the trees of battles, in full detail near the camera. They cast no shadows, since those are baked into the land.
    /// </summary>
    public static void Plant(IReadOnlyList<Woods.Tree> trees, Vector3 cameraPosition)
    {
        const float detailDistance = 24;
        var grove = new SceneObject("Grove").Transform;
        for (var i = 0; i < trees.Count; i++)
        {
            var (foot, height, isLeafy) = trees[i];
            var (kind, battleHeight) = (isLeafy ? Leafy : Firs)[i % 3];
            var mesh = Vector3.Distance(foot, cameraPosition) < detailDistance ? BattleTrees.Mesh(kind) : BattleTrees.FarMesh(kind);
            var shown = new SceneObject(kind, grove).Add<MeshRenderer>();
            (shown.Mesh, shown.Material, shown.Shadows) = (mesh, SharedMaterials.SwayingTree, ShadowMode.Off);
            shown.Transform.PlaceLocally(foot, Rotations.About(Vector3.UnitY, i * 137));
            var widthScale = height / battleHeight * (isLeafy ? 1 : 1.35f);
            shown.Transform.LocalScale = new(widthScale, height / battleHeight, widthScale);
        }
    }

    private static T AddModel<T>(Vector3 at, float scale)
        where T : Component, new()
    {
        var made = new SceneObject(typeof(T).Name);
        (made.Transform.Position, made.Transform.LocalScale) = (at, new(scale));
        return made.Add<T>();
    }
}

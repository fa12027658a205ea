using Battlefield.Battles;
using Content.Shaping;

namespace Battlefield.Campaign.Mountains;

/// <summary>Builds the mountains as they look at some point of the campaign, and a camera to show them.</summary>
public static class Scenery
{
    private static readonly (float Height, float Thick)[] FogBanks = [(13.5f, .95f), (19, .9f), (25, .7f)];

    /// <summary>Positions from which smoke rises, relative to the foot of a village's tower.</summary>
    private static readonly Vector3[] Hearths = [new(-4.4f, 1.1f, -.6f), new(4.1f, 1.1f, .2f)];

    /// <summary>Points that a view of all villages must contain: the ground beside them, and the tips of their towers.</summary>
    public static Vector3[] Landmarks { get; } =
    [
        .. CampaignVillage.All.SelectMany(static place => new[]
        {
            place.Ground + new Vector3(0, FarVillage.TowerHeight, 0), place.Ground + new Vector3(-4, 0, -2),
            place.Ground + new Vector3(4, 0, -2),
        }),
    ];

    /// <param name="near">Number of the village in the foreground, which is built in detail; -1 for none.</param>
    public static Camera Build(IReadOnlyList<VillageProgress> standings, int near = -1)
    {
        CampaignLight.Apply();
        var land = CampaignLand.Whole.Land;
        CloudShadows clouds = new(standings);
        Material stone = new(Shader.Find("Campaign/Relief")), mist = new(Shader.Find("Campaign/Fog")),
            smoke = new(Shader.Find("Campaign/Fog")), fire = new(Shader.Find("Roguelike/FlameCard"));
        (mist.Colour, smoke.Colour) = (new(1.03f, 1.03f, 1.03f, .62f), new(1.3f, 1.28f, 1.25f, 1.25f));
        foreach (var mesh in CampaignLand.Whole.Meshes) Show(mesh.Under(clouds), stone);
        if (near < 0) Show(CampaignLand.Whole.Grove.Under(clouds), stone);

        Shadows shadows = new(land);
        var smokeMesh = Smoke.CreateMesh();
        for (var i = 0; i < standings.Count; i++)
        {
            if (i > 0) ShowShape(Road.Lay(land, i - 1, standings[i] != VillageProgress.Locked), "Road");
            if (i == near)
            {
                ShowShape(NearVillage.BuildYard(CampaignVillage.All[i]), "Yard");
                var firePlace = NearVillage.Build(land, shadows, CampaignVillage.All[i]);
                if (standings[i] == VillageProgress.Open) Show(CreateSignalFire(), fire, firePlace);
                continue;
            }
            // A village between the camera and the one in the foreground would show how few stones it has.
            if (near >= 0 && CampaignVillage.All[i].Spot.Y < CampaignVillage.All[near].Spot.Y) continue;
            ShowShape(FarVillage.Build(land, shadows, i, standings[i]), BattleTable.Campaign[i].Scene);
            var tower = land.On(CampaignVillage.All[i].Spot.X, CampaignVillage.All[i].Spot.Y + .6f);
            foreach (var hearth in standings[i] == VillageProgress.Locked ? [] : Hearths)
                Show(smokeMesh, smoke, tower + hearth).Add<Smoke>();
            if (standings[i] == VillageProgress.Won)
                Show(Flag.CreateMesh(), stone, tower + Vector3.UnitY * (FarVillage.TowerHeight - .1f)).Add<Flag>();
            if (standings[i] == VillageProgress.Open)
                Show(CreateSignalFire(), fire, tower + Vector3.UnitY * FarVillage.TowerHeight * .755f);
        }
        Show(shadows.Shape.CreateMesh("Shadows", land, .9f, isShaded: true).Under(clouds), stone);
        foreach (var (height, thick) in FogBanks) Show(Fog.Lay(land, clouds, height, thick), mist);

        var camera = new SceneObject("Map Camera") { Tag = Camera.MainTag }.Add<Camera>();
        (camera.Far, camera.Near) = (900, 1);
        return camera;

        void ShowShape(Shape shape, string name) => Show(shape.CreateMesh(name, land).Under(clouds), stone);
    }

    private static MeshRenderer Show(Mesh mesh, Material material, Vector3 at = default)
    {
        var shown = new SceneObject(mesh.Name).Add<MeshRenderer>();
        (shown.Mesh, shown.Material, shown.Transform.Position) = (mesh, material, at);
        // The land's shadows are baked into it.
        (shown.Shadows, shown.TakesShadows) = (ShadowMode.Off, false);
        return shown;
    }

    /// <summary>Makes the signal fire on the tower of the village that is next.</summary>
    private static Mesh CreateSignalFire() => new Mesh("Beacon")
    {
        Positions = [new(-1.25f, 0, 0), new(-1.25f, 3.7f, 0), new(1.25f, 3.7f, 0), new(1.25f, 0, 0)],
        Triangles = [0, 1, 2, 0, 2, 3],
        Uv0 = [new(0, 0, 0, 0), new(0, 1, 0, 0), new(1, 1, 0, 0), new(1, 0, 0, 0)],
    }.WithBounds();
}

using Content.Land;
using Content.Places;
using Content.Plants;
using Content.Props;

namespace Roguelike.Casting;

/// <summary>The family's village, which the title shows. It stands far from every arena and is switched off until then.</summary>
public static class HomeVillage
{
    /// <summary>Where it stands, and how it is turned: the evening sun comes from the left and a little from behind.</summary>
    private static readonly Vector3 Place = new(0, 0, -4000);
    private const float Turn = 40;

    private static readonly Lazy<Mesh> Ground = new(VillageLand.Ground), Buildings = new(static () => Village.Buildings().ToMesh("Village"));
    private static readonly Lazy<Mesh>[] Towers = [.. Enumerable.Range(0, VillageTower.Tiers).Select(static tier => new Lazy<Mesh>(() => VillageTower.Raise(tier).ToMesh($"Tower_{tier}")))];

    /// <summary>Makes all meshes on all cores, so that <see cref="Build"/> only has to stand them up.</summary>
    public static void Prepare() => Parallel.ForEach([Ground, Buildings, .. Towers], static mesh => _ = mesh.Value);

    public static void Build(Transform? parent)
    {
        SceneObject root = new("HomeVillage", parent);
        root.Transform.Place(Place, Turns.About(Vector3.UnitY, Turn));
        SceneObject content = new("Scenery", root.Transform);
        var stone = Clear(Surfaces.Masonry);
        Show("Ground", Ground.Value, Soil(root.Transform), content.Transform).Shadows = ShadowMode.Off;
        Show("Buildings", Buildings.Value, stone, content.Transform);
        for (var tier = 0; tier < Towers.Length; tier++)
        {
            var tower = Show($"Tower_{tier}", Towers[tier].Value, stone, content.Transform);
            tower.Transform.PlaceLocally(Village.Tower, Turns.About(Vector3.UnitY, 8));
            tower.Owner.SetActive(tier == 3);
        }
        SceneObject far = new("Far", content.Transform);
        foreach (var piece in new Vista(Surfaces.Ridge, Surfaces.Mist, Mountains.Painting).Build())
        {
            var shown = Show(piece.Name, piece.Mesh, piece.Material, far.Transform);
            (shown.Shadows, shown.TakesShadows) = (ShadowMode.Off, false);
        }
        Aim("View_0", new(.5f, 9.5f, -33), new(0, 9.5f, 8));
        Aim("View_1", new(1, 12, -2), Village.Tower + new Vector3(0, 8, 0));
        Aim("View_2", Village.Smithy + new Vector3(1.5f, 2.4f, -9), Village.Smithy + new Vector3(0, 1.6f, 0));
        Aim("View_3", Village.Hearth + new Vector3(1.5f, 2.6f, -8), Village.Hearth + new Vector3(0, 1.2f, 0));

        Transform Aim(string name, Vector3 eye, Vector3 at)
        {
            var view = new SceneObject(name, root.Transform).Transform;
            view.PlaceLocally(eye, Turns.About(Vector3.UnitY, 8.5f) * Turns.Look(at - eye));
            return view;
        }
    }

    private static MeshRenderer Show(string name, Mesh mesh, Material material, Transform under)
    {
        var shown = new SceneObject(name, under).Add<MeshRenderer>();
        (shown.Mesh, shown.Material) = (mesh, material);
        return shown;
    }

    /// <summary>A material that never thins out before a hero, who is far away here.</summary>
    private static Material Clear(Material shared)
    {
        Material own = new(shared) { Name = "Village" + shared.Name };
        own.Switch("RL_NO_DITHER", true);
        return own;
    }

    private static Material Soil(Transform root)
    {
        Material soil = new(Surfaces.Ground) { Name = "VillageGround" };
        const float side = VillageLand.MaskSide / 2;
        Matrix4x4 toMask = new(1 / side, 0, 0, 0, 0, 0, 0, 0, 0, 1 / side, 0, 0, .5f, .5f, 0, 1);
        soil.Set("_WorldMapped", 1);
        soil.Set("_RLDiscUV", root.ToLocal * toMask);
        soil.Set("_RLGroundMask", VillageLand.Mask());
        soil.Colour = ArenaTheme.Get("moor").GroundTint;
        return soil;
    }
}

using Content.Places;

namespace Roguelike.Scenes;

/// <summary>The chest that waits in every arena.</summary>
public static class HoardTemplates
{
    private static readonly Lazy<(Mesh Body, Mesh Treasure, Mesh Lid, Mesh Seal)> Shapes = new(static () =>
        (Content.Props.Chest.Body().ToMesh("ChestBody"), Content.Props.Chest.Treasure().ToMesh("ChestTreasure"),
            Content.Props.Chest.Lid().ToMesh("ChestLid"), Content.Props.Chest.Seal().ToMesh("ChestSeal")));

    /// <summary>Material of the gold, which looks the same in every season, since the lid kept snow and soot off it.</summary>
    private static readonly Lazy<Material> Sheltered = new(static () =>
    {
        Material material = new(SharedMaterials.Timber) { Name = "Treasure" };
        material.Set("_RLSeason", Vector4.UnitW);
        return material;
    });

    private static readonly Lazy<Mesh> Ray = new(static () => Content.Props.Chest.Ray().ToMesh("Ray"));

    public static readonly Template Chest = new("Hoard", static made =>
    {
        var (body, treasure, lid, seal) = Shapes.Value;
        SceneObject wood = new("Chest", made.Transform);
        wood.Add<OcclusionGroup>();
        // Round, so that nobody gets stuck at a flat side, and higher than the wood, so that whoever stands where a chest is set down is pushed
        // aside, and not up onto it.
        var solid = wood.Add<CapsuleCollider>();
        (solid.Radius, solid.Height) = (.6f, 3.4f);
        Show("Body", body, default);
        Show("Lid", lid, Content.Props.Chest.LidPlace);
        Show("Seal", seal, Content.Props.Chest.SealPlace);
        Show("Treasure", treasure, default).Material = Sheltered.Value;
        SceneObject lamp = new("BeaconLight", made.Transform), beam = new("BeaconBeam", made.Transform);
        lamp.Transform.LocalPosition = new(0, 1.1f, 0);
        lamp.Add<Light>().Colour = new(1, .82f, .5f);
        (beam.Transform.LocalPosition, beam.Transform.LocalScale) = (new(0, 4, 0), new(.5f, 4, .5f));
        var ray = beam.Add<MeshRenderer>();
        ray.Mesh = Ray.Value;
        ray.Material = new(Shader.Find("Sprites/Default")) { Colour = new(1, .86f, .5f, .22f), Blend = BlendMode.Additive };
        ray.Shadows = ShadowMode.Off;
        var reach = made.Add<SphereCollider>();
        (reach.Radius, reach.IsTrigger) = (3, true);
        made.Add<RewardChest>();

        MeshRenderer Show(string name, Mesh mesh, Vector3 at)
        {
            SceneObject part = new(name, wood.Transform);
            part.Transform.LocalPosition = at;
            var renderer = part.Add<MeshRenderer>();
            (renderer.Mesh, renderer.Material) = (mesh, SharedMaterials.Timber);
            return renderer;
        }
    });
}

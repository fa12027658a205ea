using System.Numerics;
using Battlefield.Land;
using Battlefield.Land.Cover;

namespace Harness.Probes;

/// <summary>
/// Draws each plant of a battle by itself. The game merges all plants of a region into one mesh, and this shows what that saves.
/// </summary>
internal static class LoosePlants
{
    private const string Trees = "Trees";

    private static readonly string[] Merged = [Trees, "Undergrowth", "Tufts"];

    private static readonly PropertyId Tint = "_Color";

    public static bool IsMerged(Renderer thing) => Array.Exists(Merged, name => thing.Name.StartsWith(name, StringComparison.Ordinal));

    /// <param name="shared">
    /// Whether plants of a kind share one mesh and cast shadows. Otherwise each looks just as it does in the merged mesh.
    /// </param>
    public static void Show(Battleground land, bool shared)
    {
        MeshRenderer[] merged = [.. Find.All<MeshRenderer>(includeInactive: true).Where(IsMerged)];
        if (merged.Length == 0) return;
        foreach (var renderer in merged) renderer.Enabled = false;
        var root = new SceneObject("Loose plants").Transform;
        var (growth, leaves) = (land.Landscape.Growth, land.Landscape.Battle.Country.Theme.Season.Leaves);
        foreach (var (plants, isTree) in new[] { (growth.Trees, true), (growth.Undergrowth, false) })
        {
            var material = merged.First(thing => thing.Name.StartsWith(Trees, StringComparison.Ordinal) == isTree).Material!;
            foreach (var plant in plants)
                if (shared) Stand(plant, material, root);
                else
                {
                    MeshMerger merger = new("Plant", leaves);
                    merger.Add(plant.Mesh, plant.Place, plant.Tint);
                    _ = root.Show(merger.ToMesh(arePlants: true), material, isTree ? ShadowMode.On : ShadowMode.Off);
                }
        }
    }

    private static void Stand(in PlacedMesh plant, Material material, Transform root)
    {
        var renderer = new SceneObject("Plant", root).Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = (plant.Mesh, material);
        Matrix4x4.Decompose(plant.Place, out var size, out var rotation, out var position);
        renderer.Transform.Place(position, rotation);
        renderer.Transform.LocalScale = size;
        ValueBlock values = new();
        values.Set(Tint, new Vector4(plant.Tint, 1));
        renderer.Write(values);
    }
}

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
        foreach (var thing in merged) thing.Enabled = false;
        var root = new SceneObject("Loose plants").Transform;
        var (grown, leaves) = (land.Landscape.Growth, land.Landscape.Battle.Country.Theme.Season.Leaves);
        foreach (var (plants, isTree) in new[] { (grown.Trees, true), (grown.Undergrowth, false) })
        {
            var surface = merged.First(thing => thing.Name.StartsWith(Trees, StringComparison.Ordinal) == isTree).Material!;
            foreach (var plant in plants)
                if (shared) Stand(plant, surface, root);
                else
                {
                    MeshMerger alone = new("Plant", leaves);
                    alone.Add(plant.Mesh, plant.Place, plant.Tint);
                    _ = root.Show(alone.ToMesh(arePlants: true), surface, isTree ? ShadowMode.On : ShadowMode.Off);
                }
        }
    }

    private static void Stand(in PlacedMesh plant, Material surface, Transform root)
    {
        var shown = new SceneObject("Plant", root).Add<MeshRenderer>();
        (shown.Mesh, shown.Material) = (plant.Mesh, surface);
        Matrix4x4.Decompose(plant.Place, out var size, out var turn, out var at);
        shown.Transform.Place(at, turn);
        shown.Transform.LocalScale = size;
        ValueBlock own = new();
        own.Set(Tint, new Vector4(plant.Tint, 1));
        shown.Write(own);
    }
}

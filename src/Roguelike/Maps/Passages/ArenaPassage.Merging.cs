using System.Diagnostics;

namespace Roguelike.Maps;

public partial class ArenaPassage
{
    private static bool IsMerging => !DeveloperSettings.PassMerge.Is("off");

    /// <summary>
    /// Joins all meshes that have the same material, tint and shadows, so that hundreds of stones take a handful of draw calls.
    /// </summary>
    public void MergeDressing()
    {
        var renderers = Owner.GetAllInChildren<MeshRenderer>();
        var castingCount = renderers.Count(static renderer => renderer.Shadows != ShadowMode.Off);
        if (!IsMerging)
        {
            Log.Info($"[ArenaMap] {Name} dressing not merged (passmerge=off): {renderers.Length} renderers, {castingCount} casting");
            return;
        }
        var started = Stopwatch.GetTimestamp();
        int merged = 0, mergedCasting = 0, groups = 0, groupsCasting = 0;
        var alike = renderers.Where(IsMergeable)
            .GroupBy(renderer => (OnRoad(renderer), renderer.Material, renderer.OwnTint(), renderer.Shadows, renderer.Name == Pebble));
        foreach (var group in alike.ToList())
        {
            var (onRoad, material, tint, shadows, small) = group.Key;
            var under = onRoad ? Road!.Transform : Transform;
            var toParent = under.ToLocal;
            MeshPiece[] pieces = [.. group.Select(renderer => new MeshPiece(renderer.Mesh!, 0, renderer.Transform.ToWorld * toParent))];
            SceneObject whole = new($"Merged_{material!.Name}", under);
            var joined = whole.Add<MeshRenderer>();
            joined.Mesh = MeshPiece.Join($"{Name}_{material.Name}", pieces);
            joined.Mesh.Seal();
            (joined.Material, joined.Shadows) = (material, shadows);
            if (tint is { } colour) joined.Tint(colour);
            if (small) detail!.Add(joined);
            if (material == kit.Ground) grounds.Add(joined);
            merged += pieces.Length;
            groups++;
            if (shadows != ShadowMode.Off) (mergedCasting, groupsCasting) = (mergedCasting + pieces.Length, groupsCasting + 1);
            foreach (var renderer in group) Remove(renderer);
        }
        Log.Info(
            $"[ArenaMap] {Name} dressing merged: {renderers.Length} renderers ({castingCount} casting) -> {renderers.Length - merged + groups} "
            + $"({castingCount - mergedCasting + groupsCasting} casting), {Stopwatch.GetElapsedTime(started).TotalMilliseconds:0.0} ms");
    }

    private static void Remove(MeshRenderer renderer)
    {
        if (renderer.Transform.ChildCount == 0 && renderer.Owner.Components.Length == 2) renderer.Owner.DestroyNow();
        else renderer.DestroyNow();
    }

    private bool OnRoad(MeshRenderer renderer) => Road != null && renderer.Transform.IsUnder(Road.Transform);

    private bool IsMergeable(MeshRenderer renderer) =>
        renderer.Mesh is { Readable: true, Parts.Length: 1 } && renderer.Materials.Length == 1 && renderer.Material is { } material
        && (material == kit.Stone || material == kit.Wood || material == kit.Ground)
        && renderer.Owner.GetInParents<OcclusionGroup>(includeInactive: true) == null;
}

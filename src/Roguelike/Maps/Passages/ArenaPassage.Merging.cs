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
        var shown = Owner.GetAllInChildren<MeshRenderer>();
        var casting = shown.Count(static one => one.Shadows != ShadowMode.Off);
        if (!IsMerging)
        {
            Log.Info($"[ArenaMap] {Name} dressing not merged (passmerge=off): {shown.Length} renderers, {casting} casting");
            return;
        }
        var started = Stopwatch.GetTimestamp();
        int merged = 0, mergedCasting = 0, groups = 0, groupsCasting = 0;
        var alike = shown.Where(IsMergeable).GroupBy(one => (OnRoad(one), one.Material, one.OwnTint(), one.Shadows, one.Name == Pebble));
        foreach (var group in alike.ToList())
        {
            var (onRoad, material, tint, shadows, small) = group.Key;
            var under = onRoad ? Road!.Transform : Transform;
            var toParent = under.ToLocal;
            MeshPiece[] pieces = [.. group.Select(one => new MeshPiece(one.Mesh!, 0, one.Transform.ToWorld * toParent))];
            SceneObject whole = new($"Merged_{material!.Name}", under);
            var joined = whole.Add<MeshRenderer>();
            joined.Mesh = MeshPiece.Join($"{Name}_{material.Name}", pieces);
            joined.Mesh.Seal();
            (joined.Material, joined.Shadows) = (material, shadows);
            if (tint is { } own) joined.Tint(own);
            if (small) detail!.Add(joined);
            merged += pieces.Length;
            groups++;
            if (shadows != ShadowMode.Off) (mergedCasting, groupsCasting) = (mergedCasting + pieces.Length, groupsCasting + 1);
            foreach (var one in group) Remove(one);
        }
        Log.Info(
            $"[ArenaMap] {Name} dressing merged: {shown.Length} renderers ({casting} casting) -> {shown.Length - merged + groups} "
            + $"({casting - mergedCasting + groupsCasting} casting), {Stopwatch.GetElapsedTime(started).TotalMilliseconds:0.0} ms");
    }

    private static void Remove(MeshRenderer one)
    {
        if (one.Transform.ChildCount == 0 && one.Owner.Components.Length == 2) one.Owner.DestroyNow();
        else one.DestroyNow();
    }

    private bool OnRoad(MeshRenderer one) => Road != null && one.Transform.IsUnder(Road.Transform);

    private bool IsMergeable(MeshRenderer one) =>
        one.Mesh is { Readable: true, Parts.Length: 1 } && one.Materials.Length == 1 && one.Material is { } worn
        && (worn == kit.Stone || worn == kit.Wood || worn == kit.Ground);
}

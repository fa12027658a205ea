using System.Numerics;
using Content.Plants;
using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>
/// Checks every tree that a hero can reach, in all arenas: whether its trunk stops him, and whether it stands where he should walk.
/// Then he pushes against a small tree and strikes it.
/// </summary>
internal sealed class TreeAudit(RunDriver driver)
{
    private const float MaxTreeWidth = 12, HalfPassageWidth = 2.8f;

    private readonly ArenaMapDirector director = Find.First<ArenaMapDirector>()!;
    private readonly Dictionary<string, int> totals = [];

    public IEnumerator<Wait> Play()
    {
        StageKit.Empty(driver);
        string?[] arenas = [null, .. director.MapAssets.Select(static map => map.Name)];
        foreach (var arena in arenas)
        {
            ArenaMapDirector.ForcedMapName = arena;
            director.BuildForWave(arena is null ? 1 : 2, force: true);
            yield return Wait.Frames(5);
            Look(arena ?? "open");
        }
        ArenaMapDirector.ForcedMapName = null;
        driver.LogEvent(
            $"tree audit total: {Total("reachable")} reachable tree-like plants over {arenas.Length} arenas, {Total("bare")} trees (not low plants) "
            + $"without a collider, {Total("way")} solid trees in a passage way, {Total("path")} solid trees on the dirt paths");
        yield return Wait.For(new SmallTreeTake(driver).Play());
        driver.Report.EndReason = "tree audit";
    }

    /// <summary>Whether an object is a tree, by the name of its mesh or of an object above it.</summary>
    internal static bool IsTreeLike(string mesh, params IEnumerable<string> owners) =>
        owners.Prepend(mesh).Any(static name =>
            Flora.HasTreeName(name) || name.Contains("Tree", StringComparison.Ordinal) || name.Contains("Juniper", StringComparison.Ordinal));

    /// <summary>Returns the names of the two topmost objects that a thing belongs to.</summary>
    internal static string SourceOf(Component component)
    {
        List<string> names = [];
        for (var ancestor = component.Transform.Parent; ancestor != null; ancestor = ancestor.Parent) names.Insert(0, ancestor.Name);
        return names.Count > 0 ? string.Join('/', names.Take(2)) : "(root)";
    }

    private int Total(string category) => totals.GetValueOrDefault(category);

    private void Look(string arena)
    {
        var palisade = Find.First<ArenaPalisade>();
        var (arenaRadius, totalsBefore) = (palisade != null ? palisade.Radius : 27.5f, new Dictionary<string, int>(totals));
        var swaying = FoliageMotion.Trees.Select(static tree => tree.Renderer).ToHashSet();
        SortedDictionary<string, List<(float Height, float Trunk, bool IsSolid, bool Sways)>> groups = new(StringComparer.Ordinal);
        foreach (var plant in Find.All<MeshRenderer>())
        {
            if (!plant.Enabled || plant.Mesh is not { } mesh || !IsTreeLike(mesh.Name, Owners(plant))) continue;
            var (size, place) = (plant.Bounds.Size, plant.Transform.Position);
            var arenaPlace = director.ToArena(place);
            var centreDistance = new Vector2(arenaPlace.X, arenaPlace.Z).Length();
            if (size.X > MaxTreeWidth || size.Z > MaxTreeWidth || centreDistance > arenaRadius - .3f) continue;
            var collider = plant.Owner.GetInParents<Collider>();
            var isSolid = collider != null && collider.IsActiveAndEnabled && !collider.IsTrigger;
            var (isLowPlant, source) = (Flora.IsLow(mesh.Name), SourceOf(plant));
            var trunkRadius = collider is CapsuleCollider capsule
                ? capsule.Radius * MathF.Max(collider.Transform.Scale.X, collider.Transform.Scale.Z)
                : 0;
            var group = $"{source} [{(isLowPlant ? "low" : "tree")}]";
            if (!groups.ContainsKey(group)) groups[group] = [];
            groups[group].Add((size.Y, trunkRadius, isSolid, swaying.Contains(plant)));
            Count("reachable");
            var position = $"at ({arenaPlace.X:0.0},{arenaPlace.Z:0.0})";
            if (!isSolid && !isLowPlant)
                Count(
                    "bare",
                    $"BARE {mesh.Name} h={size.Y:0.0}m {position} r={centreDistance:0.0} src={source} registered={swaying.Contains(plant)}");
            if (!isSolid) continue;
            if (centreDistance < 24.5f && MeadowGrass.SurfaceAt(place) == GroundSurface.Surface.Dirt)
                Count("path", $"ON PATH {mesh.Name} {position} src={source}");
            foreach (var passage in ArenaPassage.All)
            {
                var placeInPassage = passage.Transform.PointToLocal(place);
                if (MathF.Abs(placeInPassage.X) < HalfPassageWidth && placeInPassage.Z is > -10 and < 14)
                    Count("way", $"IN PASSAGE {mesh.Name} {position} src={source} visible={plant.Enabled}");
            }
        }
        foreach (var (group, trees) in groups)
            driver.LogEvent(
                $"tree audit {arena}: {group} n={trees.Count} collider={trees.Count(static tree => tree.IsSolid)} "
                + $"registered={trees.Count(static tree => tree.Sways)} "
                + $"h={trees.Min(static tree => tree.Height):0.0}-{trees.Max(static tree => tree.Height):0.0}m "
                + $"trunk r={trees.Min(static tree => tree.Trunk):0.00}-{trees.Max(static tree => tree.Trunk):0.00}m");
        driver.LogEvent(
            $"tree audit {arena}: {Here("reachable")} reachable, {Here("bare")} trees without a collider, {Here("way")} in a passage way, "
            + $"{Here("path")} on the dirt paths");

        int Here(string category) => Total(category) - totalsBefore.GetValueOrDefault(category);

        void Count(string category, string? message = null)
        {
            totals[category] = Total(category) + 1;
            if (message is not null) driver.LogEvent($"tree audit {arena}: {message}");
        }
    }

    private static IEnumerable<string> Owners(MeshRenderer plant)
    {
        var ancestor = plant.Transform;
        for (var i = 0; i < 3 && ancestor != null; i++, ancestor = ancestor.Parent) yield return ancestor.Name;
    }
}

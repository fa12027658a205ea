namespace Roguelike.Maps;

public sealed partial class ArenaMapDirector
{
    /// <summary>Number of passages that the grass's shader can keep free.</summary>
    private const int KeepOutSlots = 8;

    /// <summary>Metres around the hoard that stay free.</summary>
    private const float HoardClear = 3.3f;

    /// <summary>Metres of width from which scenery is too large to be hidden.</summary>
    private const float LargestClutter = 12;

    private readonly Vector4[] keepOut = new Vector4[KeepOutSlots];
    private readonly List<Component> hidden = [];
    private List<(Component Part, Vector3 Point, float Reach)>? clutter;

    private static bool IsHearth(Component part)
    {
        for (var ancestor = part.Transform; ancestor != null; ancestor = ancestor.Parent)
            if (ancestor.Name.Contains("campfire", StringComparison.OrdinalIgnoreCase)
                || ancestor.Name.Contains("brazier", StringComparison.OrdinalIgnoreCase))
                return true;
        return false;
    }

    /// <summary>
    /// Hides small scenery that would stand on a path, in a gorge or around the hoard, and shows again what was hidden for the previous
    /// arena.
    /// </summary>
    private void HideClutter(Layout layout)
    {
        foreach (var part in hidden)
            if (part != null && !Brazier.HasFallen(part)) part.Enabled = true;
        hidden.Clear();
        List<ArenaPassage> passages = [.. layout.Passages];
        if (layout.WayBack != null) passages.Add(layout.WayBack);
        PublishKeepOut(passages);
        var hoard = HoardWorld;
        foreach (var (part, point, reach) in clutter ??= CollectClutter())
        {
            if (part == null || !part.Enabled) continue;
            var world = shell != null ? shell.PointToWorld(point) : point;
            var blocksPath = (Ground.Distance(part.Transform.Position, hoard) < HoardClear || GroundRoads.InTheWay(world, reach))
                && !IsHearth(part);
            if (!blocksPath && !passages.Exists(passage => Blocks(passage, world, reach))) continue;
            part.Enabled = false;
            hidden.Add(part);
        }
    }

    private static bool Blocks(ArenaPassage passage, Vector3 world, float reach)
    {
        var local = passage.Transform.PointToLocal(world);
        return MathF.Abs(local.X) - reach < PassageLayout.ClearHalfWidth
            && local.Z + reach > -PassageLayout.ApproachLane && local.Z - reach < PassageLayout.Length + 1.5f;
    }

    /// <summary>Tells the grass where it must not grow.</summary>
    private void PublishKeepOut(List<ArenaPassage> passages)
    {
        var count = Math.Min(passages.Count, KeepOutSlots);
        for (var i = 0; i < count; i++)
            keepOut[i] = new(passages[i].Mouth.X, passages[i].Mouth.Z, passages[i].Out.X, passages[i].Out.Z);
        ShaderGlobals.Set("_RLKeepOut", keepOut);
        ShaderGlobals.Set("_RLKeepOutCount", count);
    }

    /// <summary>Finds the small scenery that stays from arena to arena, each piece with its place and its size.</summary>
    private List<(Component Part, Vector3 Point, float Reach)> CollectClutter()
    {
        List<(Component, Vector3, float)> found = [];
        foreach (var renderer in Find.All<Renderer>(includeInactive: true)) Consider(renderer, renderer.Bounds);
        // A trunk has the bounds of its whole tree, so that it is hidden together with the crown. Bodies would run into it unseen otherwise.
        foreach (var collider in Find.All<Collider>(includeInactive: true))
            if (!collider.IsTrigger) Consider(collider, collider.Get<MeshRenderer>() is { } shown ? shown.Bounds : collider.Bounds);
        foreach (var light in Find.All<Light>(includeInactive: true))
            if (!light.IsSun) Consider(light, default);
        // Disabled as well, so that a hidden brazier can't be knocked over.
        foreach (var brazier in Find.All<Brazier>(includeInactive: true)) Consider(brazier, default);
        return found;

        void Consider(Component part, Bounds bounds)
        {
            // These systems themselves lie in the middle of the arena, where the paths begin.
            if (AmbientLife.IsEverywhere(part)) return;
            // The light and the sparks of a brazier are mere points. They take the bounds of its bowl, so that they are hidden together
            // with it.
            if (part.Owner.GetInParents<Brazier>(includeInactive: true).OrNull()?.Get<MeshRenderer>() is { } bowl) bounds = bowl.Bounds;
            if (bounds.IsEmpty) bounds = Bounds.Around(part.Transform.Position, Vector3.Zero);
            if (MathF.Max(bounds.Size.X, bounds.Size.Z) >= LargestClutter || !BelongsToShell(part.Transform)
                || part.Owner.GetInParents<CharacterBody>(includeInactive: true) != null
                || part.Owner.GetInParents<CombatTargetComponent>(includeInactive: true) != null
                || part.Owner.GetInParents<ArenaPassage>(includeInactive: true) != null
                || part.Owner.GetInParents<MeadowGrass>(includeInactive: true) != null) return;   // the meadow itself leaves paths free
            var centre = shell != null ? shell.PointToLocal(bounds.Centre) : bounds.Centre;
            found.Add((part, centre, .8f * MathF.Max(bounds.Extents.X, bounds.Extents.Z)));
        }
    }

    private bool BelongsToShell(Transform part) => shell == null || part.IsUnder(shell) || shellLife != null && part.IsUnder(shellLife);
}

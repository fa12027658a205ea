namespace Roguelike.World;

public sealed partial class WorldLife
{
    /// <summary>Metres of width above which a thing is ground or a wall, and not in the way.</summary>
    private const float WidestBlocker = 4;

    private List<Vector3>? blockers;
    private List<Renderer>? areaRenderers;
    private List<Collider>? areaSolids;
    private SceneObject? breakableRoot;

    /// <summary>Positions of the small solid things that a scene has from the start.</summary>
    private List<Vector3> Blockers => blockers ??= CollectBlockers();

    /// <summary>Places an arena's props, and removes those of the last one.</summary>
    private void BuildBreakables(int wave, ArenaMap? map, Transform? frame, float arenaRadius, Vector3 entrance)
    {
        Breakable.Live.Clear();
        Breakable.BrokenPlaces.Clear();
        if (breakableRoot != null) breakableRoot.Destroy();
        breakableRoot = new($"Breakables_w{wave}", Transform);
        // Another seed than that of the arena itself, so that the props don't repeat its random numbers.
        Dice dice = new(ArenaPlan.Seed(wave, ArenaMapDirector.RunSeed) + 17);
        var spots = Breakable.Layout(dice, map, arenaRadius, Blockers, FindGates(frame, entrance), FindOccupiedAreas(frame));
        var yaw = frame != null ? frame.Rotation.Euler().Y : 0;
        List<string> labels = [];
        foreach (var spot in spots)
        {
            var place = Ground.Flat(spot.Position);
            Breakable.Build(spot.Kind, frame != null ? frame.PointToWorld(place) : place, yaw + spot.Yaw, breakableRoot.Transform);
            labels.Add($"{spot.Kind}@({spot.Position.X:0.0},{spot.Position.Z:0.0})");
        }
        Log.Info($"[WorldLife] wave {wave}: {spots.Count} breakables {string.Join(' ', labels)}");
    }

    private static List<Vector3> CollectBlockers()
    {
        List<Vector3> found = [];
        foreach (var solid in SceneQuery.All<Collider>())
            if (!solid.IsTrigger && solid is not CharacterBody && solid.Bounds.Size is { X: <= WidestBlocker, Z: <= WidestBlocker }
                && solid.Owner.GetInParents<CombatTargetComponent>() == null)
                found.Add(solid.Bounds.Centre);
        return found;
    }

    private static List<Renderer> CollectAreaRenderers()
    {
        List<Renderer> found = [];
        foreach (var renderer in Find.All<Renderer>(includeInactive: true))
            if (renderer.Name is "BogPond" or "Hummock" or "Snag" || IsUnder(renderer.Transform, "ForegroundFraming")) found.Add(renderer);
        return found;
    }

    private static List<Collider> CollectAreaSolids()
    {
        List<Collider> found = [];
        foreach (var solid in Find.All<Collider>(includeInactive: true))
            if (!solid.IsTrigger && (IsUnder(solid.Transform.Parent, "Boulders") || IsUnder(solid.Transform.Parent, "GroveDressing")))
                found.Add(solid);
        return found;
    }

    /// <summary>Returns the way in and the mouths of all passages, with points on the ground in front of them.</summary>
    private static List<Vector3> FindGates(Transform? frame, Vector3 entrance)
    {
        List<Vector3> gates = [ToFrame(frame, entrance)];
        foreach (var passage in ArenaPassage.All)
            for (var inward = 0; inward <= 10; inward += 5) gates.Add(ToFrame(frame, passage.Mouth - passage.Out * inward));
        return gates;
    }

    private List<Bounds> FindOccupiedAreas(Transform? frame)
    {
        List<Bounds> areas = [];
        foreach (var renderer in areaRenderers ??= CollectAreaRenderers())
        {
            if (renderer == null || !renderer.Owner.Active) continue;
            var pondWidth = 1.15f * renderer.Transform.Scale.X;
            areas.Add(renderer.Name == "BogPond"
                ? Bounds.Around(ToFrame(frame, renderer.Bounds.Centre), new(pondWidth, 1, pondWidth))
                : Footprint(renderer.Bounds, frame));
        }
        foreach (var solid in areaSolids ??= CollectAreaSolids())
            if (solid != null && solid.IsActiveAndEnabled) areas.Add(Footprint(solid.Bounds, frame));
        return areas;
    }

    /// <summary>Returns a square footprint that is large enough however the arena is turned.</summary>
    private static Bounds Footprint(Bounds world, Transform? frame)
    {
        var side = MathF.Max(world.Size.X, world.Size.Z);
        return Bounds.Around(ToFrame(frame, world.Centre), new(side, world.Size.Y, side));
    }

    private static Vector3 ToFrame(Transform? frame, Vector3 place) => frame != null ? frame.PointToLocal(place) : place;
}

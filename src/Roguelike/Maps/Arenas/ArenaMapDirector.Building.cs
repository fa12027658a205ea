using Content.Places;

namespace Roguelike.Maps;

public sealed partial class ArenaMapDirector
{
    private const int PropsPerFrame = 6;

    /// <summary>Metres of the radius in which a tree blocks the way. Its crown doesn't.</summary>
    private const float TreeColliderRadius = .55f;

    /// <summary>Metres of the watchtower's height. Its template is a metre high.</summary>
    private const float WatchtowerHeight = 15;

    /// <summary>Where arenas are built: too far away to be seen or touched.</summary>
    private static readonly Vector3 Offstage = new(4000, 0, 0);

    private float PalisadeRadius => palisade != null ? palisade.Radius : ArenaRadius + 1.5f;

    /// <summary>
    /// Builds an arena in small steps. Everything random comes from the wave and the run's seed, so that every machine builds the same
    /// arena.
    /// </summary>
    private IEnumerator<bool> Construct(Layout layout)
    {
        var theme = ArenaTheme.Get(layout.Map?.ThemeName);
        layout.Root = new($"ArenaLayout_{layout.MapName}");
        var root = layout.Root.Transform;
        root.Place(Offstage, layout.Frame.Rotation);
        var seed = ArenaPlan.Seed(layout.Wave, layout.Seed);
        if (layout.Map is { } map)
            foreach (var prop in ArenaPlan.Props(map, layout.Spots, ArenaRadius, CenterClearRadius, seed, Trees.Length))
            {
                Furnish(root, map, theme, prop);
                if (++layout.Obstacles % PropsPerFrame == 0) yield return true;
            }
        for (var i = 0; i < layout.Spots.Count; i++)
        {
            layout.Passages.Add(BuildPassage(layout, i, theme, seed));
            yield return true;
        }
        if (layout.Kind == RouteNode.Watchtower) RaiseWatchtower(root, layout.Spots[0]);
        if (RoutePlace.Of(layout.Kind).Offers is var (first, second)) PlaceRouteStops(root, first, second, layout.Spots[0]);
        yield return true;
        Lazy<Mesh>? stockade = null;
        if (palisade != null)
        {
            layout.Gaps = ArenaPlan.StockadeGaps(layout.Spots, PalisadeRadius);
            stockade = palisade.Opened(layout.Gaps);
        }
        layout.Roads = GroundRoads.For(layout.Spots);
        foreach (var step in GroundRoads.Wear(layout.Roads)) yield return step;
        layout.Stockade = stockade?.Value;
        layout.Done = true;
    }

    private ArenaPassage BuildPassage(Layout layout, int index, ArenaTheme theme, int seed)
    {
        var spot = layout.Spots[index];
        SceneObject host = new(spot.Exit ? $"ExitPassage_{index - 1}" : "EntrancePassage", layout.Root!.Transform);
        ArenaPassage passage = spot.Exit ? host.Add<ExitGate>() : host.Add<ArenaPassage>();
        passage.Build(
            spot, layout.Spots, PassageKit, new(ArenaPlan.PassageSeed(seed, index)), joined: layout.Beyond != null, theme.GroundTint,
            theme.PropTint);
        if (passage is ExitGate gate)
            gate.BuildGate(ArenaPlan.SignSide(layout.Spots.Count - 1, index - 1), ArenaPlan.GateSeed(seed, index));
        passage.MergeDressing();
        return passage;
    }

    private void Furnish(Transform root, ArenaMap map, ArenaTheme theme, in ArenaProp plan)
    {
        if (plan.Kind == ArenaMap.Cell.Ember)
        {
            var bed = HazardPatch.Spawn(
                root.PointToWorld(plan.Position), radius: 1.7f, damagePerTick: 3, lifetime: 0, immuneTeam: null, root);
            Pyre?.Spawn(bed.Transform);
            return;
        }
        var isTree = plan.Kind == ArenaMap.Cell.Tree;
        var prop = TemplateOf(plan, map) is { } template ? template.Spawn(root) : PlainBlock(root);
        var transform = prop.Transform;
        transform.PlaceLocally(plan.Position, Rotations.About(Vector3.UnitY, plan.Turn));
        transform.LocalScale *= plan.Scale;
        Bounds bounds = default;
        foreach (var renderer in prop.GetAllInChildren<Renderer>())
        {
            renderer.Multiply(theme.PropTint);
            bounds = bounds.With(renderer.Bounds);
        }
        if (bounds.IsEmpty) bounds = Bounds.Around(transform.Position, Vector3.One);
        var (scale, extents) = (Vector3.Max(transform.Scale, new(.01f)), bounds.Extents);
        var radius = isTree ? TreeColliderRadius : MathF.Max(.5f, .8f * MathF.Min(extents.X, extents.Z));
        var collider = prop.Add<CapsuleCollider>();
        (collider.Radius, collider.Height) = (radius / scale.X, MathF.Max(2 * extents.Y, 2 * radius) / scale.Y);
        var middle = transform.PointToLocal(bounds.Centre);
        collider.Centre = isTree ? new(0, middle.Y, 0) : middle;
        if (!isTree) PropCorners.Cover(prop, collider);
    }

    private Template? TemplateOf(in ArenaProp plan, ArenaMap map)
    {
        if (plan.Kind == ArenaMap.Cell.Tree) return Trees.Length > 0 ? Trees[plan.Variant] : null;
        // The turn is random, so it also decides among the landmarks.
        if (Landmarks.TryGetValue(map.Name, out var landmarks)) return landmarks[(int)plan.Turn % landmarks.Length];
        return plan.Kind == ArenaMap.Cell.Rock ? Rock : Stump;
    }

    private static SceneObject PlainBlock(Transform root)
    {
        SceneObject block = new("Block", root);
        block.Transform.LocalScale = new(2, 1.6f, 2);
        var renderer = block.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = (Primitives.Cube, new(Shader.Find("Standard")));
        return block;
    }

    private void RaiseWatchtower(Transform root, PassageSpot entrance)
    {
        if (Watchtower is null) return;
        var foot = ArenaPlan.Watchtower(entrance, PalisadeRadius);
        var tower = Watchtower.Spawn(root);
        tower.Name = "Watchtower";
        tower.Transform.PlaceLocally(foot, Rotations.Look(-Ground.Flat(foot)));
        tower.Transform.LocalScale = new(WatchtowerHeight);
    }

    private void PlaceRouteStops(Transform root, RouteOffer first, RouteOffer second, PassageSpot entrance)
    {
        var toWayIn = Ground.Flat(entrance.Out);
        var spots = ArenaPlan.RestStops(entrance);
        RouteStop.Build(root, first, spots[0], toWayIn, PassageKit);
        RouteStop.Build(root, second, spots[1], toWayIn, PassageKit);
        Log.Info($"[Roguelike] rest stop offers stood: {first} | {second}");
    }
}

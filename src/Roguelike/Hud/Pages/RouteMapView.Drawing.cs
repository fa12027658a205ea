using Content.InterfaceArt.Pieces;

namespace Roguelike.Hud;

public sealed partial class RouteMapView
{
    /// <summary>Distance between the middles of two stops side by side.</summary>
    private const float Spacing = 112;

    /// <summary>Size of a stop, and of the boss above all of them.</summary>
    private const float TokenSize = 56, BossSize = 84;

    /// <summary>From the map's lower edge to the middle of the first stop, and from its upper edge to that of the boss.</summary>
    private const float RowMargin = 46;

    /// <summary>Distance between the trails of two great bosses that share a road.</summary>
    private const float LaneSpacing = 5;

    private static readonly Colour Ember = new(.86f, .5f, .16f);
    private static readonly Dictionary<Texture, Sprite> Glyphs = [];

    private Vector2 PlaceOf(RouteMap.Graph graph, int tier, int index)
    {
        var height = field.Size.Y;
        var step = (height - 2 * RowMargin) / (Tiers - 1);
        return new((index - (graph.Nodes[tier].Length - 1) / 2f) * Spacing, RowMargin - height / 2 + step * tier);
    }

    /// <summary>Draws the act's map anew. Pieces that are drawn later cover the earlier ones.</summary>
    private void Rebuild()
    {
        if (content != null) content.Owner.DestroyNow();
        content = field.Group("Nodes");
        glows.Clear();
        builtAt = RouteTrail.Current;
        var (tier, index) = builtAt;
        // At an act's boss the map already shows the next act.
        var act = tier / Tiers + (tier % Tiers == Tiers - 1 ? 1 : 0);
        var standsAt = tier - act * Tiers;
        var seed = ArenaMapDirector.RunSeed;
        var graph = RouteMap.Generate(seed, act);
        var walked = RouteTrail.Visited.Where(node => node.Tier / Tiers == act)
            .Select(node => (node.Tier - act * Tiers, node.Index)).ToHashSet();
        var reachable = Reachable(graph, standsAt, index);
        var routes = UltimateRoute.Routes(seed, act);

        foreach (var (linkTier, lower, upper) in Links(graph))
        {
            if (walked.Contains((linkTier, lower)) && walked.Contains((linkTier + 1, upper))) continue;
            var (from, to) = (PlaceOf(graph, linkTier, lower), PlaceOf(graph, linkTier + 1, upper));
            var reachableLink = reachable.Contains((linkTier, lower)) && reachable.Contains((linkTier + 1, upper));
            if (linkTier == standsAt && lower == index) Road(from, to, width: 5, UiFactory.Bronze, gap: 6);
            else Road(from, to, 2.5f, UiFactory.Ink.Faded(reachableLink ? .45f : .15f), 7);
        }
        DrawLanes(graph, routes);
        foreach (var (linkTier, lower, upper) in Links(graph))
        {
            if (!walked.Contains((linkTier, lower)) || !walked.Contains((linkTier + 1, upper))) continue;
            var (from, to) = (PlaceOf(graph, linkTier, lower), PlaceOf(graph, linkTier + 1, upper));
            Road(from, to, 13, UiFactory.Ink.Faded(.8f), 0);
            Road(from, to, 9, UiFactory.Bronze, 0);
        }
        var allies = SceneQuery.All<AllyFollower>().Length;
        for (var row = 0; row < Tiers; row++)
            for (var node = 0; node < graph.Nodes[row].Length; node++)
            {
                var visited = walked.Contains((row, node));
                var isNext = row == standsAt + 1 && (standsAt < 0 || graph.Next[standsAt][index].Contains(node));
                var onMap = graph.Nodes[row][node];
                var kind = visited ? RouteTrail.KindOf(new(act * Tiers + row, node), onMap) : RouteMap.Effective(onMap, allies);
                var position = PlaceOf(graph, row, node);
                var strength = visited || reachable.Contains((row, node)) ? 1 : .35f;
                Token(position, kind, isHere: row == standsAt && node == index, isNext, strength);
                // All trails start from the first stop, so a ring there would say nothing.
                if (row > 0 && row < Tiers - 1)
                    Rim(position, TokenSize * 1.04f, [.. routes.Where(route => route.Nodes[row].Index == node)], Strength, static _ => 1);
            }
        DrawGoals(PlaceOf(graph, Tiers - 1, 0), [.. routes.Where(static route => UltimateRoute.Alive(route, RouteTrail.Visited))]);
    }

    private static float Strength(EpicRoute route) => UltimateRoute.Alive(route, RouteTrail.Visited) ? 1 : .3f;

    private static IEnumerable<(int Tier, int From, int To)> Links(RouteMap.Graph graph) =>
        from tier in Enumerable.Range(0, Tiers - 1)
        from start in Enumerable.Range(0, graph.Nodes[tier].Length)
        from end in graph.Next[tier][start]
        select (tier, start, end);

    /// <summary>Draws the trails to the great bosses, side by side where they share a road.</summary>
    private void DrawLanes(RouteMap.Graph graph, IReadOnlyList<EpicRoute> routes)
    {
        var lanes = routes.SelectMany(static route => route.Nodes.Select((node, tier) =>
            (Link: (tier, node.Index, tier + 1 < route.Nodes.Count ? route.Nodes[tier + 1].Index : 0), route)));
        foreach (var shared in lanes.GroupBy(static lane => lane.Link, static lane => lane.route))
        {
            var (tier, lower, upper) = shared.Key;
            var (from, to) = (PlaceOf(graph, tier, lower), PlaceOf(graph, tier + 1, upper));
            var sideways = new Vector2(from.Y - to.Y, to.X - from.X).Unit();
            var offset = (1 - shared.Count()) / 2f * LaneSpacing;
            foreach (var route in shared)
            {
                var shift = sideways * offset;
                Road(from + shift, to + shift, 4.5f, UiFactory.Ink.Faded(.6f * Strength(route)), 0);
                Road(from + shift, to + shift, 2.5f, route.Boss.TrailColour.Faded(Strength(route)), 0);
                offset += LaneSpacing;
            }
        }
    }

    /// <summary>Draws rings around the act's boss that show how much of each trail to a great boss is done.</summary>
    private void DrawGoals(Vector2 centre, EpicRoute[] alive)
    {
        Rim(centre, BossSize * 1.3f, alive, static _ => .3f, static _ => 1);
        Rim(centre, BossSize * 1.3f, alive, static _ => 1, Done);
        var signs = 0;
        foreach (var route in alive)
            if (Done(route) > 0) RouteSign(centre + new Vector2(63 + 40 * signs++, 16.8f), route.Boss);

        static float Done(EpicRoute route) => (float)UltimateRoute.Taken(route, RouteTrail.Visited) / route.Length;
    }

    /// <param name="gap">Length of the gaps between dashes, which are twice as long. 0 draws an unbroken line.</param>
    private void Road(Vector2 from, Vector2 to, float width, Colour colour, float gap)
    {
        var length = Vector2.Distance(from, to);
        if (length <= 0) return;
        var direction = (to - from) / length;
        for (var start = 0f; start < length; start += gap > 0 ? 3 * gap : length)
        {
            var dash = gap > 0 ? MathF.Min(2 * gap, length - start) : length;
            var line = content!.Sprite("Road", null, Centre, from + direction * (start + dash / 2), new(dash, width), colour);
            line.Box.Rotation = MathF.Atan2(direction.Y, direction.X) * Angles.ToDegrees;
        }
    }

    private void Token(Vector2 position, RouteNode kind, bool isHere, bool isNext, float strength)
    {
        var boss = kind == RouteNode.Boss;
        var size = boss ? BossSize : TokenSize;
        var token = new SceneObject($"Node{kind}", content!.Transform).Add<Box>().Place(Centre, Centre, position, new(size));
        if (isHere) glows.Add(Piece("FxGlow", skin.GlowSoft, 2.3f, Ember));
        else if (isNext) Piece("FxGlow", skin.GlowSoft, 1.8f, UiFactory.Bronze.Faded(.55f));
        Piece("Face", skin.Disc, boss ? .74f : .84f, RoutePlace.Of(kind).Wash.Faded(strength));
        Piece("Icon", skin.RouteSign(kind), boss ? .66f : .8f, Colour.White.Faded(strength));
        var shine = isHere || isNext ? 1 : .62f;
        Piece("Ring", boss ? skin.RouteBossFrame : skin.RouteRing, 1 + 2 * RoundPieces.StopMargin / size, new(shine, shine, shine, strength));
        if (isHere) Piece("HereRing", Glyph(EpicRouteArt.ThickRing), 1.32f, Ember);

        Image Piece(string name, Sprite? sprite, float share, Colour colour) =>
            token.Sprite(name, sprite, Centre, default, new(share * size), colour);
    }

    /// <summary>Draws a ring around a stop, divided among the trails that lead through it.</summary>
    /// <param name="filled">Returns how much of a trail's part of the ring is drawn, from 0 to 1.</param>
    private void Rim(Vector2 centre, float size, EpicRoute[] routes, Func<EpicRoute, float> strength, Func<EpicRoute, float> filled)
    {
        var sector = 360f / Math.Max(routes.Length, 1);
        var gap = routes.Length < 2 ? 0 : 14;
        for (var i = 0; i < routes.Length; i++)
        {
            var colour = routes[i].Boss.TrailColour.Faded(strength(routes[i]));
            var rim = content!.Sprite("RouteRim", Glyph(EpicRouteArt.Ring), Centre, centre, new(size), colour);
            (rim.Fill, rim.Amount) = (ImageFill.WithTheClock, (sector - gap) / 360 * filled(routes[i]));
            rim.Box.Rotation = -sector * i - gap / 2f;
        }
    }

    private void RouteSign(Vector2 position, UltimateBoss boss)
    {
        const float scale = 1.25f;
        content!.Sprite("RouteSignEdge", skin.Disc, Centre, position, new(32 * scale), UiFactory.Ink.Faded(.85f));
        content!.Sprite("RouteSignFace", skin.Disc, Centre, position, new(28 * scale), RoutePlace.Of(RouteNode.Battle).Wash);
        content!.Sprite("RouteSign", Glyph(EpicRouteArt.Sign(boss)), Centre, position, new Vector2(18, 24) * scale, boss.TrailColour);
    }

    /// <summary>Returns the picture of a gate's board as a sprite, with its colours multiplied by alpha, as the interface needs them.</summary>
    private static Sprite Glyph(Texture board)
    {
        if (Glyphs.TryGetValue(board, out var known)) return known;
        byte[] pixels = [.. board.Pixels];
        for (var i = 0; i < pixels.Length; i++)
            if (i % 4 != 3) pixels[i] = (byte)(pixels[i] * pixels[i | 3] / 255);
        return Glyphs[board] = new(new Texture(board.Width, board.Height, pixels, name: board.Name));
    }
}

namespace Roguelike.Maps;

/// <summary>The nodes that the party has stood on in this run, in order.</summary>
public static class RouteTrail
{
    private static readonly List<RouteAddress> visited = [default];

    // What the party found at its nodes. A full party finds a watchtower where the map has a village.
    private static readonly Dictionary<RouteAddress, RouteNode> found = [];

    public static IReadOnlyList<RouteAddress> Visited => visited;

    public static RouteAddress Current => visited[^1];

    /// <summary>Puts the party back to the start of the map.</summary>
    public static void Reset()
    {
        visited.Clear();
        visited.Add(default);
        found.Clear();
    }

    /// <summary>Returns what the party found at a node, or what the map has there if that isn't known.</summary>
    public static RouteNode KindOf(RouteAddress node, RouteNode onMap) => found.GetValueOrDefault(node, onMap);

    /// <summary>Moves the party to a node. One that isn't in the next tier starts the trail anew.</summary>
    /// <param name="kind">What the party finds there, if that is known.</param>
    public static void MoveTo(int tier, int index, RouteNode? kind = null)
    {
        var node = new RouteAddress(tier, index);
        if (kind is { } known) found[node] = known;
        if (node == Current) return;
        if (tier != Current.Tier + 1) visited.Clear();
        visited.Add(node);
    }
}

namespace Roguelike.Maps;

/// <summary>The nodes that the party has stood on in this run, in order.</summary>
public static class RouteTrail
{
    private static readonly List<RouteAddress> visited = [default];

    public static IReadOnlyList<RouteAddress> Visited => visited;

    public static RouteAddress Current => visited[^1];

    /// <summary>Puts the party back to the start of the map.</summary>
    public static void Reset()
    {
        visited.Clear();
        visited.Add(default);
    }

    /// <summary>Moves the party to a node. One that isn't in the next tier starts the trail anew.</summary>
    public static void MoveTo(int tier, int index)
    {
        var node = new RouteAddress(tier, index);
        if (node == Current) return;
        if (tier != Current.Tier + 1) visited.Clear();
        visited.Add(node);
    }
}

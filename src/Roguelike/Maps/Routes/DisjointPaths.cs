using static Roguelike.Maps.RouteMap;

namespace Roguelike.Maps;

/// <summary>
/// Finds ways through an act that share no link except those out of its first node. It computes a flow through the links, which grows
/// by one way at a time.
/// </summary>
internal sealed class DisjointPaths
{
    private const int BossTier = TiersPerAct - 1;

    private readonly Graph graph;
    private readonly int maxPaths;
    private readonly HashSet<(int Tier, int Node)> seen = [];

    /// <summary>Number of ways that use a link. Tier and From name its lower node, To the index of its upper one.</summary>
    private readonly Dictionary<(int Tier, int From, int To), int> flow = [];

    private DisjointPaths(Graph graph, int maxPaths) => (this.graph, this.maxPaths) = (graph, maxPaths);

    /// <summary>Returns up to this many ways, each as the nodes that it takes from the first tier to the one before the boss.</summary>
    public static int[][] FindDisjoint(Graph graph, int maxPaths, ref RouteDraws draws)
    {
        var search = new DisjointPaths(graph, maxPaths);
        var count = 0;
        while (count < maxPaths && search.AddPath(0, 0, ref draws))
        {
            count++;
            search.seen.Clear();
        }
        return [.. Enumerable.Range(0, count).Select(_ => search.RemovePath())];
    }

    /// <summary>
    /// Searches for one more way from a node to the boss, if need be by taking back links that other ways use. Returns whether there is
    /// one, which is then part of the flow.
    /// </summary>
    private bool AddPath(int tier, int node, ref RouteDraws draws)
    {
        if (tier == BossTier) return true;
        if (!seen.Add((tier, node))) return false;

        // Steps up along links that are still free, and steps back down along links that another way uses.
        var steps = new List<(int Tier, int Node)>();
        foreach (var above in graph.Next[tier][node])
            if (Flow(tier, node, above) < (tier == 0 ? maxPaths : 1)) steps.Add((tier + 1, above));
        if (tier > 0)
            for (var below = 0; below < graph.Nodes[tier - 1].Length; below++)
                if (Flow(tier - 1, below, node) > 0) steps.Add((tier - 1, below));
        // Shuffles the steps.
        for (var remaining = steps.Count; remaining > 1; remaining--)
        {
            var chosen = (int)(draws.Next() % (uint)remaining);
            (steps[chosen], steps[remaining - 1]) = (steps[remaining - 1], steps[chosen]);
        }

        foreach (var step in steps)
        {
            if (!AddPath(step.Tier, step.Node, ref draws)) continue;
            if (step.Tier > tier) flow[(tier, node, step.Node)] = Flow(tier, node, step.Node) + 1;
            else flow[(step.Tier, step.Node, node)]--;
            return true;
        }
        return false;
    }

    /// <summary>Removes a way from the flow, and returns its nodes.</summary>
    private int[] RemovePath()
    {
        var walk = new int[BossTier];
        for (var tier = 0; tier < BossTier - 1; tier++)
        {
            var from = walk[tier];
            var to = graph.Next[tier][from].First(above => Flow(tier, from, above) > 0);
            flow[(tier, from, to)]--;
            walk[tier + 1] = to;
        }
        return walk;
    }

    private int Flow(int tier, int from, int to) => flow.GetValueOrDefault((tier, from, to));
}

namespace Roguelike.Maps;

/// <summary>
/// The map of a run: acts of ten tiers, each with a few nodes that lead on to the next tier. It is never stored or sent, since every
/// machine works it out from the run's seed. The order of the random draws must therefore not change.
/// </summary>
public static class RouteMap
{
    public const int TiersPerAct = 10;

    /// <summary>Number of tiers from one with stops for rest to the next of that kind.</summary>
    public const int Cycle = 5;

    /// <summary>Most kinsmen in a party's war-band.</summary>
    public const int MaxAllies = 6;

    /// <summary>Stands in a packed offer for the second kind of node, if there is only one.</summary>
    public const int NoSecond = 15;

    /// <summary>Returns a hash of a number, so that similar numbers give unlike results.</summary>
    public static uint Mix(uint h)
    {
        h = (h ^ h >> 16) * 0x85EBCA6B;
        h = (h ^ h >> 13) * 0xC2B2AE35;
        return h ^ h >> 16;
    }

    public static Graph Generate(int runSeed, int act)
    {
        var draws = new Draws(Mix((uint)runSeed * 0x9E3779B1 ^ (uint)act * 0x85EBCA77 ^ 0x5A17));

        var nodes = new RouteNode[TiersPerAct][];
        for (var tier = 0; tier < TiersPerAct; tier++)
        {
            // Two to four nodes, but no more than the tier below can reach, whose nodes lead to two each.
            var width = tier is 0 or TiersPerAct - 1 ? 1 : Math.Min((int)(draws.Next() % 3) + 2, 2 * nodes[tier - 1].Length);
            var stopOrder = draws.Next();
            nodes[tier] = new RouteNode[width];
            for (var node = 0; node < width; node++)
                nodes[tier][node] = tier switch
                {
                    0 => RouteNode.Battle,
                    TiersPerAct - 1 => RouteNode.Boss,
                    _ when tier % Cycle == 2 => (stopOrder + node) % 2 == 0 ? RouteNode.Watchtower : RouteNode.Village,
                    // Four in ten of the other nodes are camps.
                    _ => draws.Next() % 10 > 5 ? RouteNode.UlmarCamp : RouteNode.Battle,
                };
        }

        var next = new int[TiersPerAct][][];
        for (var tier = 0; tier < TiersPerAct - 1; tier++)
            next[tier] = Staircase(nodes[tier].Length, nodes[tier + 1].Length, ref draws);
        next[^1] = [[]];
        return new(nodes, next);
    }

    public static bool Has(int runSeed, int tier, int index) =>
        tier >= 0 && index >= 0 && index < Generate(runSeed, tier / TiersPerAct).Nodes[tier % TiersPerAct].Length;

    /// <summary>Returns the one or two nodes to which a node leads. An act's boss leads to the start of the next act.</summary>
    public static IReadOnlyList<RouteExit> Exits(int runSeed, int tier, int index)
    {
        var (act, tierInAct) = Math.DivRem(tier, TiersPerAct);
        if (tierInAct == TiersPerAct - 1) return [new(tier + 1, 0, Generate(runSeed, act + 1).Nodes[0][0])];
        var graph = Generate(runSeed, act);
        return [.. graph.Next[tierInAct][index].Select(above => new RouteExit(tier + 1, above, graph.Nodes[tierInAct + 1][above]))];
    }

    public static bool IsFight(RouteNode node) => RoutePlace.Of(node).Offers is null;

    /// <summary>
    /// Returns what a node offers a party with this many allies. A full party finds a watchtower instead of a village, since no further
    /// kinsman could join it.
    /// </summary>
    public static RouteNode Effective(RouteNode node, int allies) =>
        node == RouteNode.Village && allies >= MaxAllies ? RouteNode.Watchtower : node;

    /// <summary>Packs one or two kinds of node into a byte.</summary>
    public static byte Pack(IReadOnlyList<RouteNode> offers) =>
        (byte)((int)offers[0] | (offers.Count < 2 ? NoSecond : (int)offers[1]) << 4);

    public static RouteNode[] Unpack(byte packed)
    {
        var first = (RouteNode)(packed & 15);
        return packed >> 4 == NoSecond ? [first] : [first, (RouteNode)(packed >> 4)];
    }

    /// <summary>
    /// Links a tier to the one above by one walk along both, so that every node is used, no two links cross and no node leads to more
    /// than two.
    /// </summary>
    /// <param name="lowers">Number of nodes in the tier; <paramref name="uppers"/> is that in the one above.</param>
    private static int[][] Staircase(int lowers, int uppers, ref Draws draws)
    {
        var links = new List<int>[lowers];
        for (var node = 0; node < lowers; node++) links[node] = [];
        int lower = 0, upper = 0;
        links[0].Add(0);

        // Each step of the walk goes on along one tier or along both, and links the two nodes at which it arrives.
        Span<(int Lower, int Upper)> moves = stackalloc (int, int)[3];
        while (lower < lowers - 1 || upper < uppers - 1)
        {
            var count = 0;
            if (lower < lowers - 1 && Fits(lower + 1, upper, 1))
                moves[count++] = (lower + 1, upper);
            if (upper < uppers - 1 && links[lower].Count < 2 && Fits(lower, upper + 1, links[lower].Count + 1))
                moves[count++] = (lower, upper + 1);
            if (lower < lowers - 1 && upper < uppers - 1 && Fits(lower + 1, upper + 1, 1))
                moves[count++] = (lower + 1, upper + 1);
            (lower, upper) = moves[(int)(draws.Next() % (uint)count)];
            links[lower].Add(upper);
        }
        return [.. links.Select(list => list.ToArray())];

        // Whether all remaining nodes above can be reached if each one below leads to two at most.
        bool Fits(int nextLower, int nextUpper, int linksUsed) => uppers - nextUpper <= 2 * (lowers - nextLower) + 1 - linksUsed;
    }

    /// <summary>One act.</summary>
    /// <param name="Nodes">Kinds of the nodes, by tier and index.</param>
    /// <param name="Next">For each node, by tier and index: the indices of the nodes in the next tier to which it leads.</param>
    public sealed record Graph(RouteNode[][] Nodes, int[][][] Next);

    private struct Draws(uint state)
    {
        public uint Next() => state = Mix(state + 0x9E3779B9);
    }
}

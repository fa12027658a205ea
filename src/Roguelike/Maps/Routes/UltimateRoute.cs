using static Roguelike.Maps.RouteMap;

namespace Roguelike.Maps;

/// <summary>The routes that lead to the ultimate bosses. Like the map itself they follow from the run's seed alone.</summary>
public static class UltimateRoute
{
    public const string RouteBroken = "The route goes cold.";
    public const string RoutesTogether = "Two routes still run together.";

    private const int WavesPerActPair = 16;

    /// <summary>Without routes the party meets no ultimate boss but a forced one.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>Gives routes also to bosses that aren't ready to be fought.</summary>
    public static bool AllRoutes { get; set; }

    /// <summary>The boss of every map's end, whatever route the party took.</summary>
    public static UltimateBoss? Forced { get; set; }

    /// <summary>The emblem that an automatic player follows.</summary>
    public static string? FollowSign { get; set; }

    /// <summary>The tier at which an automatic player leaves its route.</summary>
    public static int BreakAtTier { get; set; } = -1;

    /// <summary>The act whose routes decide who waits at a map's last wave.</summary>
    public static int ActOfMapEnd(int wave) => wave / WavesPerActPair * 2 - 1;

    /// <summary>The routes that run through an act, in the order of their bosses.</summary>
    public static IReadOnlyList<EpicRoute> Routes(int runSeed, int act)
    {
        if (!Enabled) return [];

        var pair = act / 2;
        var draws = new RouteDraws((((uint)runSeed * 0x2545F491 ^ (uint)(pair + 1) * 0x9E3779B9) & ~1u) ^ 0xE3B3);
        var bosses = UltimateBoss.All.Where(boss => boss.FightReady || AllRoutes).ToList();
        var most = Math.Min(3, bosses.Count);
        var lowerWalks = RouteWalks.Disjoint(Generate(runSeed, 2 * pair), most, ref draws);
        var upperWalks = RouteWalks.Disjoint(Generate(runSeed, 2 * pair + 1), most, ref draws);

        var routes = new List<EpicRoute>();
        foreach (var (lower, upper) in lowerWalks.Zip(upperWalks))
        {
            var chosen = (int)(draws.Next() % (uint)bosses.Count);
            var start = 2 * pair * TiersPerAct;
            RouteAddress[] whole = [.. Addresses(lower, start), .. Addresses(upper, start + TiersPerAct)];
            routes.Add(new(bosses[chosen], whole, [.. whole.Where(node => node.Tier / TiersPerAct == act)]));
            bosses.RemoveAt(chosen);
        }
        return [.. UltimateBoss.All.SelectMany(boss => routes.Where(route => route.Boss == boss))];

        static IEnumerable<RouteAddress> Addresses(int[] walk, int start) =>
            walk.Select((index, tier) => new RouteAddress(start + tier, index));
    }

    /// <summary>Whether the party has never stood beside the route.</summary>
    public static bool Alive(EpicRoute route, IReadOnlyList<RouteAddress> visited) =>
        !visited.Any(node => route.Whole.Any(own => own.Tier == node.Tier && own.Index != node.Index));

    /// <summary>How many of the nodes that count the party has stood on; none once it left the route.</summary>
    public static int Taken(EpicRoute route, IReadOnlyList<RouteAddress> visited) =>
        Alive(route, visited) ? route.Whole.Count(node => node.Tier % TiersPerAct != 0 && visited.Contains(node)) : 0;

    public static bool Complete(EpicRoute route, IReadOnlyList<RouteAddress> visited) => Taken(route, visited) == route.Length;

    /// <summary>The boss that a party with this trail meets at the end of a map, if any.</summary>
    public static UltimateBoss? AtMapEnd(int runSeed, int wave, IReadOnlyList<RouteAddress> visited) =>
        Forced ?? Routes(runSeed, ActOfMapEnd(wave)).FirstOrDefault(route => Complete(route, visited))?.Boss;

    /// <summary>The routes of the party's act that it has never left.</summary>
    public static IReadOnlyList<EpicRoute> AliveRoutes(int runSeed, IReadOnlyList<RouteAddress> visited) =>
        [.. Routes(runSeed, visited[^1].Tier / TiersPerAct).Where(route => Alive(route, visited))];

    /// <summary>The routes that the party stays on by going to a node.</summary>
    public static IReadOnlyList<EpicRoute> RoutesOnto(int runSeed, IReadOnlyList<RouteAddress> visited, RouteAddress target)
    {
        var (act, local) = Math.DivRem(target.Tier, TiersPerAct);
        return [.. Routes(runSeed, act).Where(route => Alive(route, visited) && LeadsOn(route))];

        bool LeadsOn(EpicRoute route) => local switch
        {
            0 => false,
            TiersPerAct - 1 => visited.Contains(route.Nodes[^1]),
            _ => route.Nodes[local] == target,
        };
    }

    /// <summary>Whether the party may still reach the smith.</summary>
    public static bool OnLiveTrail(int runSeed, IReadOnlyList<RouteAddress> visited) =>
        AliveRoutes(runSeed, visited).Any(route => route.Boss == UltimateBoss.Pkharmat);
}

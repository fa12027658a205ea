using static Roguelike.Maps.RouteMap;

namespace Roguelike.Maps;

/// <summary>The routes that lead to the great bosses. Like the map itself, they follow from the run's seed alone.</summary>
public static class UltimateRoute
{
    public const string RouteBroken = "The route goes cold.";
    public const string RoutesTogether = "Two routes still run together.";

    /// <summary>Whether there are routes at all. Without them the party meets no great boss except a forced one.</summary>
    public static bool Enabled { get; set; } = true;

    /// <summary>Whether bosses that aren't ready to be fought get routes as well.</summary>
    public static bool AllRoutes { get; set; }

    /// <summary>The boss at the end of every map, whatever route the party took.</summary>
    public static UltimateBoss? Forced { get; set; }

    /// <summary>The emblem of the route that an automatic player follows.</summary>
    public static string? FollowSign { get; set; }

    /// <summary>The tier at which an automatic player leaves its route; -1 if it never does.</summary>
    public static int BreakAtTier { get; set; } = -1;

    /// <summary>Returns the act whose routes decide which great boss waits at a map's last wave. Each map has two acts.</summary>
    public static int ActOfMapEnd(int wave) => wave / WaveManager.MapLength * 2 - 1;

    /// <summary>Returns the routes that run through an act, in the order of their bosses.</summary>
    public static IReadOnlyList<EpicRoute> Routes(int runSeed, int act)
    {
        if (!Enabled) return [];

        var firstAct = act / 2 * 2;
        // The state is always odd, since it must not be zero.
        var draws = new RouteDraws((((uint)runSeed * 0x2545F491 ^ (uint)(act / 2 + 1) * 0x9E3779B9) & ~1u) ^ 0xE3B3);
        var bosses = UltimateBoss.All.Where(boss => boss.FightReady || AllRoutes).ToList();
        var maxRoutes = Math.Min(3, bosses.Count);
        var lowerWalks = DisjointPaths.FindDisjoint(Generate(runSeed, firstAct), maxRoutes, ref draws);
        var upperWalks = DisjointPaths.FindDisjoint(Generate(runSeed, firstAct + 1), maxRoutes, ref draws);

        var routes = new List<EpicRoute>();
        foreach (var (lower, upper) in lowerWalks.Zip(upperWalks))
        {
            var chosen = (int)(draws.Next() % (uint)bosses.Count);
            var start = firstAct * TiersPerAct;
            RouteAddress[] whole = [.. Addresses(lower, start), .. Addresses(upper, start + TiersPerAct)];
            routes.Add(new(bosses[chosen], whole, [.. whole.Where(node => node.Tier / TiersPerAct == act)]));
            bosses.RemoveAt(chosen);
        }
        return [.. UltimateBoss.All.SelectMany(boss => routes.Where(route => route.Boss == boss))];

        static IEnumerable<RouteAddress> Addresses(int[] walk, int start) =>
            walk.Select((index, tier) => new RouteAddress(start + tier, index));
    }

    /// <summary>Whether the party has never left the route.</summary>
    public static bool Alive(EpicRoute route, IReadOnlyList<RouteAddress> visited) =>
        !visited.Any(node => route.Whole.Any(step => step.Tier == node.Tier && step.Index != node.Index));

    /// <summary>Returns how many of the nodes that count the party has visited; 0 once it has left the route.</summary>
    public static int Taken(EpicRoute route, IReadOnlyList<RouteAddress> visited) =>
        Alive(route, visited) ? route.Whole.Count(node => node.Tier % TiersPerAct != 0 && visited.Contains(node)) : 0;

    public static bool Complete(EpicRoute route, IReadOnlyList<RouteAddress> visited) => Taken(route, visited) == route.Length;

    /// <summary>Returns the great boss that a party with this trail meets at the end of a map, if there is one.</summary>
    public static UltimateBoss? AtMapEnd(int runSeed, int wave, IReadOnlyList<RouteAddress> visited) =>
        Forced ?? Routes(runSeed, ActOfMapEnd(wave)).FirstOrDefault(route => Complete(route, visited))?.Boss;

    /// <summary>Returns the routes of the party's act that it has never left.</summary>
    public static IReadOnlyList<EpicRoute> AliveRoutes(int runSeed, IReadOnlyList<RouteAddress> visited) =>
        [.. Routes(runSeed, visited[^1].Tier / TiersPerAct).Where(route => Alive(route, visited))];

    /// <summary>Returns the routes on which the party stays by going to a node.</summary>
    public static IReadOnlyList<EpicRoute> RoutesOnto(int runSeed, IReadOnlyList<RouteAddress> visited, RouteAddress target)
    {
        var (act, tierInAct) = Math.DivRem(target.Tier, TiersPerAct);
        return [.. Routes(runSeed, act).Where(route => Alive(route, visited) && LeadsOn(route))];

        bool LeadsOn(EpicRoute route) => tierInAct switch
        {
            0 => false,
            TiersPerAct - 1 => visited.Contains(route.Nodes[^1]),
            _ => route.Nodes[tierInAct] == target,
        };
    }

    /// <summary>Whether the party can still reach <see cref="UltimateBoss.Pkharmat"/>, the smith.</summary>
    public static bool OnLiveTrail(int runSeed, IReadOnlyList<RouteAddress> visited) =>
        AliveRoutes(runSeed, visited).Any(route => route.Boss == UltimateBoss.Pkharmat);
}

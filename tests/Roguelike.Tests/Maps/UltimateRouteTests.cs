using Roguelike.Foes;
using Roguelike.Maps;

namespace Roguelike.Tests.Maps;

public sealed class UltimateRouteTests : IDisposable
{
    public void Dispose() => (UltimateRoute.Enabled, UltimateRoute.Forced) = (true, null);

    [Fact]
    public void The_first_routes_of_seed_0_are_the_same_on_every_machine()
    {
        var routes = UltimateRoute.Routes(0, 0);

        Assert.Equal([UltimateBoss.Seska, UltimateBoss.Sarmak], routes.Select(route => route.Boss));
        Assert.Equal(
            ["011000000 000000001", "012111111 001212212"],
            routes.Select(route => Indices(route.Whole.Take(9)) + " " + Indices(route.Whole.Skip(9))));
        Assert.Equal(Enumerable.Range(0, 9).Concat(Enumerable.Range(10, 9)), routes[0].Whole.Select(node => node.Tier));
        Assert.Equal(routes[0].Whole.Skip(9), UltimateRoute.Routes(0, 1)[0].Nodes);

        static string Indices(IEnumerable<RouteAddress> nodes) => string.Concat(nodes.Select(node => node.Index));
    }

    [Fact]
    public void Routes_follow_the_map_and_share_no_link_past_an_acts_first_node()
    {
        for (var seed = -100; seed < 100; seed++)
        {
            var links = new HashSet<(RouteAddress, RouteAddress)>();
            var routes = UltimateRoute.Routes(seed * 104_729, 3);
            Assert.InRange(routes.Count, 1, 3);
            foreach (var route in routes)
                foreach (var (from, to) in route.Whole.Zip(route.Whole.Skip(1)))
                {
                    if (from.Tier % 10 == 8) continue;
                    Assert.Contains(to, RouteMap.Exits(seed * 104_729, from.Tier, from.Index).Select(exit => exit.Address));
                    Assert.True(from.Tier % 10 == 0 || links.Add((from, to)));
                }
        }
    }

    [Fact]
    public void A_route_followed_to_its_end_calls_its_boss()
    {
        var route = UltimateRoute.Routes(0, 1)[1];
        var trail = WithBosses(route.Whole);

        Assert.Equal((16, 16), (route.Length, UltimateRoute.Taken(route, trail)));
        Assert.Equal(UltimateBoss.Sarmak, UltimateRoute.AtMapEnd(0, 16, trail));
        Assert.Null(UltimateRoute.AtMapEnd(0, 16, trail[..^2]));
        Assert.Null(UltimateRoute.AtMapEnd(0, 32, trail));
    }

    [Fact]
    public void Leaving_a_boss_route_once_ends_it_for_good()
    {
        var route = UltimateRoute.Routes(0, 0)[0];
        List<RouteAddress> trail = [.. route.Whole.Take(4)];
        Assert.Equal(3, UltimateRoute.Taken(route, trail));

        trail[2] = new(2, 0);

        Assert.False(UltimateRoute.Alive(route, trail));
        Assert.Equal(0, UltimateRoute.Taken(route, trail));
        Assert.Empty(UltimateRoute.AliveRoutes(0, trail));
    }

    [Fact]
    public void Signs_show_the_routes_that_a_node_continues()
    {
        List<RouteAddress> trail = [new(0, 0), new(1, 1)];

        Assert.Equal([UltimateBoss.Seska], Onto(2, 1));
        Assert.Equal([UltimateBoss.Sarmak], Onto(2, 2));
        Assert.Empty(Onto(10, 0));
        Assert.Empty(Onto(9, 0));
        trail = [.. UltimateRoute.Routes(0, 0)[0].Nodes];
        Assert.Equal([UltimateBoss.Seska], Onto(9, 0));

        IEnumerable<UltimateBoss> Onto(int tier, int index) =>
            UltimateRoute.RoutesOnto(0, trail, new(tier, index)).Select(route => route.Boss);
    }

    [Fact]
    public void Without_routes_only_a_forced_boss_comes()
    {
        var trail = WithBosses(UltimateRoute.Routes(0, 1)[1].Whole);
        UltimateRoute.Enabled = false;
        Assert.Null(UltimateRoute.AtMapEnd(0, 16, trail));

        UltimateRoute.Forced = UltimateBoss.ById("pkharmat");
        Assert.Equal(UltimateBoss.Pkharmat, UltimateRoute.AtMapEnd(0, 16, trail));
    }

    private static RouteAddress[] WithBosses(IReadOnlyList<RouteAddress> route) =>
        [.. route.Take(9), new(9, 0), .. route.Skip(9), new(19, 0)];
}

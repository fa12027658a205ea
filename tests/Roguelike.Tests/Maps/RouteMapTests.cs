using Roguelike.Maps;
using static Roguelike.Maps.RouteNode;

namespace Roguelike.Tests.Maps;

public class RouteMapTests
{
    /// <summary>
    /// Whoever changes the road on purpose, as with a new kind of place, writes the new one down here and raises <c>Protocol</c>: friends with
    /// an older version would see other roads.
    /// </summary>
    [Fact]
    public void The_first_act_of_seed_0_is_the_same_on_every_machine()
    {
        var graph = RouteMap.Generate(0, 0);

        Assert.Equal(
            "B|UB|WVW|UB|BB|UUB|BUB|VWV|BU|!",
            string.Join('|', graph.Nodes.Select(tier => string.Concat(tier.Select(Sign)))));
        Assert.Equal(
            "01 | 01 12 | 0 0 01 | 0 1 | 01 12 | 0 1 2 | 01 1 12 | 01 1 1 | 0 0 | ",
            string.Join(" | ", graph.Next.Select(tier => string.Join(' ', tier.Select(links => string.Concat(links))))));

        static string Sign(RouteNode node) => node == Boss ? "!" : node <= Village ? $"{node}"[..1] : $"({node})";
    }

    [Fact]
    public void Every_node_can_be_reached_and_none_leads_to_more_than_two()
    {
        for (var seed = -200; seed < 200; seed++)
            for (var act = 0; act < 4; act++)
            {
                var graph = RouteMap.Generate(seed * 7_919_191, act);
                Assert.Equal((1, 2, 1), (graph.Nodes[0].Length, graph.Nodes[1].Length, graph.Nodes[9].Length));
                for (var tier = 0; tier < 9; tier++)
                {
                    var links = graph.Next[tier];
                    Assert.Equal(graph.Nodes[tier].Length, links.Length);
                    Assert.All(links, own => Assert.InRange(own.Length, 1, 2));
                    Assert.Equal(Enumerable.Range(0, graph.Nodes[tier + 1].Length), links.SelectMany(own => own).Distinct());
                    for (var node = 1; node < links.Length; node++) Assert.True(links[node - 1][^1] <= links[node][0]);
                }
            }
    }

    [Fact]
    public void Exits_lead_on_and_from_a_boss_into_the_next_act()
    {
        Assert.Equal([new(2, 1, Village), new(2, 2, Watchtower)], RouteMap.Exits(0, 1, 1));
        Assert.Equal([new(10, 0, Battle)], RouteMap.Exits(0, 9, 0));
        Assert.All(RouteMap.Exits(0, 10, 0), exit => Assert.Equal(11, exit.Tier));
    }

    [Theory]
    [InlineData(0xF3, Village)]
    [InlineData(0xF0, Battle)]
    [InlineData(0x21, UlmarCamp, Watchtower)]
    [InlineData(0x34, Boss, Village)]
    public void Route_offers_are_packed_into_one_byte(byte packed, params RouteNode[] offers)
    {
        Assert.Equal(packed, RouteMap.Pack(offers));
        Assert.Equal(offers, RouteMap.Unpack(packed));
    }

    [Fact]
    public void A_full_party_finds_a_watchtower_where_a_village_was()
    {
        Assert.Equal([Village, Watchtower], new[] { 5, 6 }.Select(allies => RouteMap.Effective(Village, allies)));
        Assert.Equal(UlmarCamp, RouteMap.Effective(UlmarCamp, 6));
        Assert.Equal([Battle, UlmarCamp, Boss], new[] { Battle, UlmarCamp, Watchtower, Village, Boss }.Where(RouteMap.IsFight));
    }

    [Fact]
    public void The_trail_grows_tier_by_tier_and_starts_anew_after_a_jump()
    {
        RouteTrail.Reset();
        RouteTrail.MoveTo(1, 1);
        RouteTrail.MoveTo(1, 1);
        RouteTrail.MoveTo(2, 0);
        Assert.Equal([new(0, 0), new(1, 1), new(2, 0)], RouteTrail.Visited);

        RouteTrail.MoveTo(4, 2);
        Assert.Equal([new(4, 2)], RouteTrail.Visited);

        RouteTrail.Reset();
        Assert.Equal(new(0, 0), RouteTrail.Current);
    }

    /// <summary>On the map, a watchtower where the party had rested used to turn into the village that it stood in for.</summary>
    [Fact]
    public void The_trail_remembers_what_the_party_found()
    {
        RouteTrail.Reset();
        RouteTrail.MoveTo(1, 0, Battle);
        RouteTrail.MoveTo(2, 1, Watchtower);
        RouteTrail.MoveTo(2, 1);
        RouteTrail.MoveTo(3, 0, Battle);
        Assert.Equal(Watchtower, RouteTrail.KindOf(new(2, 1), Village));

        RouteTrail.Reset();
        Assert.Equal(Village, RouteTrail.KindOf(new(2, 1), Village));
    }
}

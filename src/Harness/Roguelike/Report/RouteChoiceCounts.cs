namespace Harness.Roguelike;

/// <summary>Number of times that the party took a way to each kind of place.</summary>
public sealed class RouteChoiceCounts : Dictionary<string, int>
{
    public RouteChoiceCounts()
    {
        ReadOnlySpan<RouteNode> places = [RouteNode.Battle, RouteNode.UlmarCamp, RouteNode.Watchtower, RouteNode.Village, RouteNode.Boss];
        foreach (var place in places)
            Add(place.ToString(), 0);
    }

    public new void Count(string place)
    {
        if (ContainsKey(place)) this[place]++;
    }
}

namespace Harness.Roguelike;

/// <summary>Number of times that the party took a way to each kind of place.</summary>
public sealed class RouteChoiceCounts : Dictionary<string, int>
{
    public RouteChoiceCounts()
    {
        foreach (var place in Enum.GetNames<RouteNode>()) Add(place, 0);
    }

    public new void Count(string place)
    {
        if (ContainsKey(place)) this[place]++;
    }
}

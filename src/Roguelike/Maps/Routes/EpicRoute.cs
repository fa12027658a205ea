namespace Roguelike.Maps;

/// <summary>A route through two acts that leads to a great boss, if the party never leaves it.</summary>
/// <param name="Whole">Nodes in both acts, without those of the acts' own bosses.</param>
/// <param name="Nodes">Nodes in the act for which the route was asked.</param>
public sealed record EpicRoute(UltimateBoss Boss, IReadOnlyList<RouteAddress> Whole, IReadOnlyList<RouteAddress> Nodes)
{
    /// <summary>Number of nodes that count. The first one of each act doesn't, since every party stands on it.</summary>
    public int Length => Whole.Count - 2;
}

namespace Roguelike.Maps;

/// <summary>A way through two acts that leads to a boss, if the party never leaves it.</summary>
/// <param name="Whole">Its nodes in both acts, without those where the acts' own bosses stand.</param>
/// <param name="Nodes">Those in the act that was asked about.</param>
public sealed record EpicRoute(UltimateBoss Boss, IReadOnlyList<RouteAddress> Whole, IReadOnlyList<RouteAddress> Nodes)
{
    /// <summary>How many nodes count: everybody stands on the first of each act.</summary>
    public int Length => Whole.Count - 2;
}

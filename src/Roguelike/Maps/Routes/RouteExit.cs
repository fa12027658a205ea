namespace Roguelike.Maps;

/// <summary>A node to which the party can go next.</summary>
public readonly record struct RouteExit(int Tier, int Index, RouteNode Kind)
{
    public RouteAddress Address => new(Tier, Index);
}

namespace Roguelike.Maps;

/// <summary>A node that can be reached next.</summary>
public readonly record struct RouteExit(int Tier, int Index, RouteNode Kind)
{
    public RouteAddress Address => new(Tier, Index);
}

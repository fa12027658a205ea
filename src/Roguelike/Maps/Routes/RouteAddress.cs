namespace Roguelike.Maps;

/// <summary>Where a node lies on the route map: its tier, counted on from act to act, and its index within the tier.</summary>
public readonly record struct RouteAddress(int Tier, int Index);

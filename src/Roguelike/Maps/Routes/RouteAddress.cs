namespace Roguelike.Maps;

/// <summary>The place of a node on the route map: its tier, counted on from act to act, and its index within the tier.</summary>
public readonly record struct RouteAddress(int Tier, int Index);

namespace Roguelike.Maps;

/// <summary>An opening of the stockade, in degrees about the arena's middle: counted from the far side to the right.</summary>
public readonly record struct StockadeGap(float Bearing, float HalfWidth);

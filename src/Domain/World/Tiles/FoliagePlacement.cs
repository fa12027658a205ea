using System.Numerics;

namespace Domain.World.Tiles;

/// <summary>A plant on a cell: how far from its middle, how it is turned in degrees and how much it has grown.</summary>
public readonly record struct FoliagePlacement<T>(T Template, int X, int Z, Vector2 Offset, float Yaw, float Scale);

using Domain.World.Generation;

namespace Battlefield.Land.Form;

/// <summary>Level ground on which people build: its middle, its radius, and its height.</summary>
/// <param name="Turn">Degrees about the up axis by which a building turns whose front looks south, so that it faces its road.</param>
public readonly record struct LevelGround(MapPoint Cell, Vector2 At, float Turn, float Reach, float Height);

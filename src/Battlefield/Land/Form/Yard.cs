using Domain.World.Generation;

namespace Battlefield.Land.Form;

/// <summary>Ground that people keep level for what they build: its middle, how far it reaches, and how high it lies.</summary>
/// <param name="Turn">
/// In degrees about the up axis: so much turns a building whose front looks south towards its road.
/// </param>
public readonly record struct Yard(MapPoint Cell, Vector2 At, float Turn, float Reach, float Height);

using Domain.World.Generation;

namespace Battlefield.Land;

/// <summary>Level ground on which something is built.</summary>
/// <param name="Turn">
/// Degrees about the up axis by which a building turns whose front looks south, so that it faces its road. No front turns so far that
/// the camera, which looks north, wouldn't see it.
/// </param>
/// <param name="Reach">Metres from the middle to the edge of the level ground.</param>
public readonly record struct BuildingSite(MapPoint Cell, Vector3 At, float Turn, float Reach);

using Domain.World.Generation;

namespace Battlefield.Land;

/// <summary>Level ground where something is built.</summary>
/// <param name="Turn">
/// In degrees about the up axis: so much turns a building whose front looks south towards its road. No front is turned so far that
/// the camera, which looks north, wouldn't see it.
/// </param>
/// <param name="Reach">How far the level ground reaches, in metres.</param>
public readonly record struct Site(MapPoint Cell, Vector3 At, float Turn, float Reach);

using Battlefield.Land.Form;
using Domain.World.Generation;

namespace Battlefield.Land.Cover;

/// <summary>
/// Finds the places beside roads that villagers light at night: at every other cell, as far from home as they dare to go. Foes come out
/// of the dark beyond.
/// </summary>
internal static class RoadLights
{
    /// <summary>Most cells of road from a village to a light, metres that lights keep from camps, and least metres between two lights.</summary>
    private const int MaxRoadCells = 9;
    private const float CampDistance = 38, Spacing = 15;

    public static Vector3[] Along(LandForm land, float waterHeight)
    {
        List<Vector3> lights = [];
        Dictionary<MapPoint, int> distances = [];
        Queue<MapPoint> ahead = [];
        foreach (var yard in land.Yards)
            if (land.Map[yard.Cell.X, yard.Cell.Z].HasVillage && distances.TryAdd(yard.Cell, 0)) ahead.Enqueue(yard.Cell);
        while (ahead.TryDequeue(out var here))
        {
            var distance = distances[here];
            if (distance > 1 && distance % 2 == 0 && FindSpotBeside(land, here, waterHeight) is { } spot
                && !lights.Exists(light => Vector3.Distance(light, spot) < Spacing)) lights.Add(spot);
            if (distance == MaxRoadCells) continue;
            foreach (var direction in Enum.GetValues<Direction>())
                if (here.Next(direction) is var next && RoadNet.HasRoad(land.Map, next.X, next.Z)
                    && distances.TryAdd(next, distance + 1)) ahead.Enqueue(next);
        }
        return [.. lights];
    }

    /// <summary>Finds a place for a light on the verge, preferably on the far side of the road, where it hides no people.</summary>
    private static Vector3? FindSpotBeside(LandForm land, MapPoint cell, float waterHeight)
    {
        const int spokes = 16;
        const float leastFromRoad = 2.5f, mostFromRoad = 3.1f;
        for (var spoke = 0; spoke < spokes; spoke++)
            for (var distance = 2f; distance < 6; distance += .5f)
            {
                // The search begins in the north and goes on to both sides in turn.
                var (sin, cos) = MathF.SinCos((spoke + 1) / 2 * (spoke % 2 == 0 ? 1 : -1) * MathF.Tau / spokes);
                var at = land.On(cell.X * LandForm.Cell + sin * distance, cell.Z * LandForm.Cell + cos * distance);
                if (land.RoadDistance(at.X, at.Z) is >= leastFromRoad and <= mostFromRoad
                    && land.YardDistance(at.X, at.Z) > 6.5f && at.Y > waterHeight + .3f
                    && !IsNearCamp(land, at)) return at;
            }
        return null;
    }

    private static bool IsNearCamp(LandForm land, Vector3 at)
    {
        foreach (var yard in land.Yards)
            if (land.Map[yard.Cell.X, yard.Cell.Z].HasEnemyCamp && Vector2.Distance(yard.At, new(at.X, at.Z)) < CampDistance) return true;
        return false;
    }
}

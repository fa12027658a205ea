using Battlefield.Land.Form;
using Domain.World.Generation;

namespace Battlefield.Land.Cover;

/// <summary>
/// Finds the places beside roads that villagers light at night: at every other cell, as far from home as they dare to go. Foes come out
/// of the dark beyond.
/// </summary>
internal static class RoadLights
{
    /// <summary>Most cells of road from a village to a light.</summary>
    private const int MaxRoadCells = 9;

    /// <summary>Least metres from a light to a camp, and to another light.</summary>
    private const float CampDistance = 38, Spacing = 15;

    public static Vector3[] Along(LandForm land, float waterHeight)
    {
        List<Vector3> lights = [];
        Dictionary<MapPoint, int> cellsFromVillage = [];
        Queue<MapPoint> ahead = [];
        foreach (var yard in land.Yards)
            if (land.Map[yard.Cell.X, yard.Cell.Z].HasVillage && cellsFromVillage.TryAdd(yard.Cell, 0)) ahead.Enqueue(yard.Cell);
        while (ahead.TryDequeue(out var here))
        {
            var cells = cellsFromVillage[here];
            if (cells > 0 && cells % 2 == 0 && FindSpotBeside(land, here, waterHeight) is { } spot
                && !lights.Exists(light => Vector3.Distance(light, spot) < Spacing)) lights.Add(spot);
            if (cells == MaxRoadCells) continue;
            foreach (var direction in Enum.GetValues<Direction>())
            {
                var next = here.Next(direction);
                if (RoadNet.HasRoad(land.Map, next.X, next.Z) && cellsFromVillage.TryAdd(next, cells + 1)) ahead.Enqueue(next);
            }
        }
        return [.. lights];
    }

    /// <summary>Finds a place for a light on the verge, preferably north of the road: seen from the south, it hides no people.</summary>
    private static Vector3? FindSpotBeside(LandForm land, MapPoint cell, float waterHeight)
    {
        const int spokes = 16;
        const float leastFromRoad = 2.5f, mostFromRoad = 3.1f, leastFromYard = 6.5f, leastAboveWater = .3f;
        for (var spoke = 0; spoke < spokes; spoke++)
            for (var distance = 2f; distance < 6; distance += .5f)
            {
                // The search begins in the north and goes on to both sides in turn: 0, -1, 1, -2, 2 and so on.
                var turns = (spoke + 1) / 2 * (spoke % 2 == 0 ? 1 : -1);
                var (sin, cos) = MathF.SinCos(turns * MathF.Tau / spokes);
                var at = land.On(cell.X * LandForm.Cell + sin * distance, cell.Z * LandForm.Cell + cos * distance);
                if (land.RoadDistance(at.X, at.Z) is >= leastFromRoad and <= mostFromRoad
                    && land.YardDistance(at.X, at.Z) > leastFromYard && at.Y > waterHeight + leastAboveWater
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

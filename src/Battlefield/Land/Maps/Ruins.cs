using Domain.World;
using Domain.World.Generation;

namespace Battlefield.Land.Maps;

/// <summary>Finds places for towers on a land whose author has named none.</summary>
internal static class Ruins
{
    private const int MaxCount = 8, Spacing = 4, CampDistance = 3;

    /// <summary>Returns cells of level ground beside a road, those nearest to a village first.</summary>
    public static MapPoint[] On(BattleMap land)
    {
        List<MapPoint> found = [];
        MapPoint[] settled = [.. land.Villages, .. land.Camps];
        foreach (var cell in land.Cells(TerrainMarker.Empty).Where(cell => LiesByRoad(land.Terrain, cell)).OrderBy(FromHome))
            if (found.Count < MaxCount && settled.All(other => cell.StepsTo(other) >= CampDistance)
                && found.All(other => cell.StepsTo(other) >= Spacing))
                found.Add(cell);
        return [.. found];

        int FromHome(MapPoint cell) => land.Villages.Select(cell.StepsTo).DefaultIfEmpty().Min();
    }

    private static bool LiesByRoad(TerrainMap map, MapPoint cell)
    {
        var terrain = map[cell.X, cell.Z];
        var neighbours = Enum.GetValues<Direction>().Select(cell.Next).ToArray();
        return neighbours.All(next => next.X >= 0 && next.Z >= 0 && next.X < map.Width && next.Z < map.Depth)
            && neighbours.Any(next => map[next.X, next.Z] is { Marker: TerrainMarker.Road } road && road.Height == terrain.Height)
            && neighbours.All(next => Math.Abs(map[next.X, next.Z].Height - terrain.Height) <= 1);
    }
}

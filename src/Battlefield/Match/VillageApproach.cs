using Domain.World;
using Domain.World.Generation;

namespace Battlefield.Match;

/// <summary>Finds the side from which an army on the road enters a village.</summary>
public static class VillageApproach
{
    /// <summary>Metres from a village's middle to where the road meets its houses.</summary>
    private const float Outskirts = 12;

    /// <summary>
    /// Returns where armies that keep to the road from a camp arrive, relative to the middle of the village. Armies that aim at another
    /// side of the village leave the road early, and pass the towers that stand there.
    /// </summary>
    public static Vector3 Arrival(TerrainMap map, MapPoint camp, MapPoint village) =>
        // The road's cell beside the village says from which side the road comes.
        Way(map, camp, village) is [_, var nextCell, ..]
            ? new Vector3(nextCell.X - village.X, 0, nextCell.Z - village.Z) * Outskirts
            : Vector3.Zero;

    /// <summary>Returns the cells of the road from a village to a camp, including both. Empty if no road leads there.</summary>
    public static IReadOnlyList<MapPoint> Way(TerrainMap map, MapPoint camp, MapPoint village)
    {
        Dictionary<MapPoint, MapPoint> cameFrom = new() { [camp] = camp };
        Queue<MapPoint> frontier = new([camp]);
        while (frontier.TryDequeue(out var here) && here != village)
            foreach (var direction in Enum.GetValues<Direction>())
                if (here.Next(direction) is var next && HasRoad(map, next) && cameFrom.TryAdd(next, here)) frontier.Enqueue(next);
        if (!cameFrom.ContainsKey(village)) return [];
        List<MapPoint> way = [village];
        while (way[^1] != camp) way.Add(cameFrom[way[^1]]);
        return way;
    }

    private static bool HasRoad(TerrainMap map, MapPoint cell) =>
        cell.X >= 0 && cell.Z >= 0 && cell.X < map.Width && cell.Z < map.Depth && map[cell.X, cell.Z].HasRoad;
}

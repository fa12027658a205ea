using static Domain.World.Generation.Direction;

namespace Domain.World.Generation;

/// <summary>
/// Lays roads from a village on high ground to camps on the far edge. A seed must always give the same map, so the order of random
/// draws can't change.
/// </summary>
public static class TerrainRoadGenerator
{
    /// <summary>Fewest steps between two camps.</summary>
    private const int MinCampSpacing = 2;

    /// <summary>Number that the random additions to a cell's score stay below.</summary>
    private const int ScoreJitter = 4;

    public static RoadLayout Generate(int[,] heights, int width, int depth, int enemyCampCount, Random random)
    {
        var ground = new RoadGround(heights, width, depth);
        var start = random.Next(4);
        for (var i = 0; i < 4; i++)
            if (TryGenerate(ground, (Direction)((start + i) % 4), Math.Max(1, enemyCampCount), random) is { } layout)
                return layout;
        return StraightRoad(ground);
    }

    private static RoadLayout? TryGenerate(RoadGround ground, Direction enemyEdge, int campCount, Random random)
    {
        var villages = VillageCandidates(ground, Opposite(enemyEdge), random);
        var camps = CampCandidates(ground, enemyEdge, random);
        var mainRoad = villages
            .Where(ground.CanPlaceMarker)
            .Select(village => BestPath(ground, camps, camp => camp != village, cell => cell == village))
            .FirstOrDefault(path => path is not null);
        if (mainRoad is null) return null;

        var layout = new RoadLayout(ground.Width, ground.Depth, mainRoad[^1]);
        layout.Add(mainRoad[0], mainRoad);
        var campsWanted = Math.Min(campCount, camps.Count);
        var spacing = Math.Max(MinCampSpacing, camps.Count / Math.Max(2, campsWanted));
        while (layout.EnemyCamps.Count < campsWanted)
            if (!TryAddCamp(spacing) && !TryAddCamp(MinCampSpacing)) break;
        RemoveBrokenRoads(ground, layout);
        layout.DropLostCamps();
        return layout.EnemyCamps.Count > 0 ? layout : null;

        bool TryAddCamp(int distance)
        {
            var path = BestPath(
                ground, camps,
                camp => !layout.HasRoadAt(camp) && layout.EnemyCamps.All(other => camp.StepsTo(other) >= distance),
                layout.HasRoadAt);
            if (path is not null) layout.Add(path[0], path);
            return path is not null;
        }
    }

    /// <summary>
    /// Returns the cells where the village could stand: the highest first, then those near its edge, then those near the middle.
    /// </summary>
    private static List<MapPoint> VillageCandidates(RoadGround ground, Direction edge, Random random)
    {
        var hasHills = ground.Cells().Any(cell => ground.HeightAt(cell) > 0);
        var found = Candidates(cell => DistanceToEdge(ground, cell, edge) < (LengthAcross(ground, edge) + 1) / 2);
        return found.Count > 0 ? found : Candidates(_ => true);

        // A level of height counts as much as 100 cells of distance to the edge, or 1000 to the middle.
        List<MapPoint> Candidates(Func<MapPoint, bool> isAllowed) => Ranked(
            ground.Cells().Where(cell => (!hasHills || ground.HeightAt(cell) != 0) && isAllowed(cell)),
            cell => -1000f * ground.HeightAt(cell) + 10 * DistanceToEdge(ground, cell, edge)
                + Math.Abs(cell.X - (ground.Width - 1) / 2f) + Math.Abs(cell.Z - (ground.Depth - 1) / 2f),
            random);
    }

    /// <summary>Returns the cells of an edge, its middle first.</summary>
    private static List<MapPoint> CampCandidates(RoadGround ground, Direction edge, Random random)
    {
        var length = edge is North or South ? ground.Width : ground.Depth;
        return Ranked(
            ground.Cells().Where(cell => DistanceToEdge(ground, cell, edge) == 0),
            cell => 10 * Math.Abs((edge is North or South ? cell.X : cell.Z) - (length - 1) / 2f),
            random);
    }

    /// <summary>
    /// Sorts cells by their score, the lowest first. Each score gets a small random addition, drawn in the order of the cells.
    /// </summary>
    private static List<MapPoint> Ranked(IEnumerable<MapPoint> cells, Func<MapPoint, float> score, Random random)
    {
        List<(MapPoint Cell, float Score)> scored = [.. cells.Select(cell => (cell, score(cell) + random.Next(0, ScoreJitter)))];
        return [.. scored.OrderBy(entry => entry.Score).Select(entry => entry.Cell)];
    }

    /// <summary>Returns the shortest path from any of the allowed starts. The earlier start wins a tie.</summary>
    private static List<MapPoint>? BestPath(
        RoadGround ground, List<MapPoint> starts, Func<MapPoint, bool> mayStart, Func<MapPoint, bool> isTarget) =>
        starts
            .Where(start => ground.CanPlaceMarker(start) && mayStart(start))
            .Select(start => ground.FindPath(start, isTarget))
            .Where(path => path is not null)
            .MinBy(path => path!.Count);

    /// <summary>Removes road cells that lead nowhere or run across a slope, until none is left.</summary>
    private static void RemoveBrokenRoads(RoadGround ground, RoadLayout layout)
    {
        bool changed;
        do
        {
            changed = false;
            foreach (var cell in ground.Cells().Where(layout.HasRoadAt))
            {
                var connections = RoadGround.Directions.Where(direction => layout.HasRoadAt(cell.Next(direction)));
                if (connections.Any() && connections.All(direction => ground.Admits(cell, direction))) continue;
                layout.Roads[cell.X, cell.Z] = false;
                changed = true;
            }
        }
        while (changed);
    }

    /// <summary>Returns a road up the middle column, from the southern edge to its highest cell. Used when no other road can be found.</summary>
    private static RoadLayout StraightRoad(RoadGround ground)
    {
        MapPoint[] column = [.. Enumerable.Range(0, ground.Depth).Select(z => new MapPoint(ground.Width / 2, z))];
        var village = column.MaxBy(ground.HeightAt);
        var layout = new RoadLayout(ground.Width, ground.Depth, village);
        layout.Add(column[0], column[..(village.Z + 1)]);
        RemoveBrokenRoads(ground, layout);
        return layout;
    }

    private static Direction Opposite(Direction direction) => (Direction)(((int)direction + 2) % 4);

    private static int LengthAcross(RoadGround ground, Direction edge) => edge is North or South ? ground.Depth : ground.Width;

    private static int DistanceToEdge(RoadGround ground, MapPoint cell, Direction edge) => edge switch
    {
        North => ground.Depth - 1 - cell.Z,
        East => ground.Width - 1 - cell.X,
        South => cell.Z,
        _ => cell.X,
    };
}

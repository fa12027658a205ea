using static Domain.World.Generation.Direction;

namespace Domain.World.Generation;

/// <summary>Tells where roads can run: over flat ground, and straight up and down slopes of one level.</summary>
internal sealed class RoadGround
{
    /// <summary>Most levels that a road climbs from one cell to its neighbour.</summary>
    public const int MaxRoadHeightDelta = 1;

    public static readonly Direction[] Directions = [North, East, South, West];

    private readonly int[,] heights;
    private readonly Relief relief;
    private readonly RoadAccess[,] access;

    public RoadGround(int[,] heights, int width, int depth)
    {
        (this.heights, Width, Depth, access) = (heights, width, depth, new RoadAccess[width, depth]);
        relief = new(width, depth, HeightAt);
        foreach (var cell in Cells()) access[cell.X, cell.Z] = FindAccess(cell);
    }

    public int Width { get; }

    public int Depth { get; }

    /// <summary>Every cell, row by row from the south-west corner.</summary>
    public IEnumerable<MapPoint> Cells() =>
        Enumerable.Range(0, Depth).SelectMany(z => Enumerable.Range(0, Width).Select(x => new MapPoint(x, z)));

    public int HeightAt(MapPoint cell) => heights[cell.X, cell.Z];

    public RoadAccess AccessAt(MapPoint cell) => access[cell.X, cell.Z];

    /// <summary>Whether a village or a camp can stand on the cell.</summary>
    public bool CanPlaceMarker(MapPoint cell) => AccessAt(cell) != RoadAccess.Blocked;

    /// <summary>Whether a road can leave the cell on this side.</summary>
    public bool Admits(MapPoint cell, Direction direction) => AccessAt(cell) switch
    {
        RoadAccess.Flat => true,
        RoadAccess.NorthSouthSlope => direction is North or South,
        RoadAccess.EastWestSlope => direction is East or West,
        _ => false,
    };

    /// <summary>Returns the shortest path from a cell to another that is a target, both ends included; null when there is none.</summary>
    public List<MapPoint>? FindPath(MapPoint start, Func<MapPoint, bool> isTarget)
    {
        var reachedFrom = new Dictionary<MapPoint, MapPoint> { [start] = start };
        var queue = new Queue<MapPoint>([start]);
        while (queue.TryDequeue(out var cell))
        {
            if (cell != start && isTarget(cell)) return Trace(cell);
            foreach (var direction in Directions)
            {
                var next = cell.Next(direction);
                if (relief.Contains(next) && Admits(cell, direction) && Admits(next, direction) && reachedFrom.TryAdd(next, cell))
                    queue.Enqueue(next);
            }
        }
        return null;

        List<MapPoint> Trace(MapPoint end)
        {
            List<MapPoint> path = [end];
            while (path[^1] != start) path.Add(reachedFrom[path[^1]]);
            path.Reverse();
            return path;
        }
    }

    private RoadAccess FindAccess(MapPoint cell)
    {
        if (Relief.Turns.Any(turn => relief.SideRise(cell, turn) > MaxRoadHeightDelta)) return RoadAccess.Blocked;
        bool Rises(Direction direction) => relief.SideRise(cell, (int)direction) > 0;
        return (Rises(North) || Rises(South), Rises(East) || Rises(West)) switch
        {
            (true, false) => RoadAccess.NorthSouthSlope,
            (false, true) => RoadAccess.EastWestSlope,
            (false, false) when Relief.Turns.All(turn => relief.CornerRise(cell, turn) <= 0) => RoadAccess.Flat,
            _ => RoadAccess.Blocked,
        };
    }
}

/// <summary>The directions in which a road can cross a cell.</summary>
internal enum RoadAccess
{
    Flat = 0,
    NorthSouthSlope = 1,
    EastWestSlope = 2,
    Blocked = 3,
}

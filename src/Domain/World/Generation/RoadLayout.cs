namespace Domain.World.Generation;

/// <summary>The roads of a map, with the village and the camps that they connect. The first camp is the main one.</summary>
public sealed class RoadLayout(int width, int depth, MapPoint village)
{
    public bool[,] Roads { get; } = new bool[width, depth];

    public MapPoint Village => village;

    public List<MapPoint> EnemyCamps { get; } = [];

    public bool HasRoadAt(MapPoint cell) =>
        cell.X >= 0 && cell.Z >= 0 && cell.X < width && cell.Z < depth && Roads[cell.X, cell.Z];

    /// <summary>Adds a camp and the road that leads there.</summary>
    public void Add(MapPoint camp, IEnumerable<MapPoint> road)
    {
        EnemyCamps.Add(camp);
        foreach (var cell in road) Roads[cell.X, cell.Z] = true;
    }

    /// <summary>Removes the camps from which no road leads to the village any more.</summary>
    public void DropLostCamps()
    {
        HashSet<MapPoint> connected = [];
        Stack<MapPoint> frontier = new([village]);
        while (frontier.TryPop(out var cell))
            if (HasRoadAt(cell) && connected.Add(cell))
                foreach (var direction in RoadGround.Directions) frontier.Push(cell.Next(direction));
        EnemyCamps.RemoveAll(camp => !connected.Contains(camp));
    }
}

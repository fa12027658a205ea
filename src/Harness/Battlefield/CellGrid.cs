using System.Numerics;
using System.Text;
using Battlefield.Land;
using Domain.World;
using Domain.World.Generation;
using Domain.World.Pathfinding;

namespace Harness.Battlefield;

/// <summary>
/// Draws a battle's land as a grid of letters, for authors of maps: where people can walk, and how many steps lead from the village to
/// each camp and tower.
/// </summary>
internal sealed class CellGrid
{
    private readonly Battleground ground;
    private readonly Node[,] nodes;
    private readonly HashSet<Node> onRoutes = [];
    private readonly StringBuilder distances = new();

    public CellGrid(Battleground ground)
    {
        this.ground = ground;
        var map = ground.Map;
        nodes = new Node[map.Width, map.Depth];
        for (var z = 0; z < map.Depth; z++)
            for (var x = 0; x < map.Width; x++)
            {
                var middle = new Vector2(x, z) * Battleground.CellSize;
                nodes[x, z] = new() { I = x, J = z, Position = middle,
                    IsWalkable = ground.WalkGround.TryNearest(middle, Battleground.CellSize / 4, out _) };
                if (x > 0) Link(nodes[x, z], nodes[x - 1, z]);
                if (z > 0) Link(nodes[x, z], nodes[x, z - 1]);
            }
        // A route to a building ends in front of it, so its square must count as walkable.
        foreach (var site in ground.Villages.Concat(ground.Camps).Concat(ground.Towers)) nodes[site.Cell.X, site.Cell.Z].IsWalkable = true;
        foreach (var village in ground.Villages.Take(1))
            foreach (var site in ground.Camps.Concat(ground.Towers)) Measure(village.Cell, site.Cell);
    }

    /// <summary>
    /// Returns the squares from north to south, then the distances. V is a village, E a camp, T a tower, # can't be walked on, and o
    /// lies on a route.
    /// </summary>
    public override string ToString()
    {
        StringBuilder text = new();
        for (var z = ground.Map.Depth - 1; z >= 0; z--)
        {
            for (var x = 0; x < ground.Map.Width; x++) text.Append(LetterOf(x, z));
            text.Append('\n');
        }
        return $"{text}{distances}".TrimEnd();
    }

    private static void Link(Node first, Node second)
    {
        first.AddNeighbourNode(second);
        second.AddNeighbourNode(first);
    }

    private void Measure(MapPoint from, MapPoint to)
    {
        AStar search = new(static (one, other) => Vector2.Distance(one.Position, other.Position) / Battleground.CellSize,
            static (here, end) => Vector2.Distance(here.Position, end.Position) / Battleground.CellSize);
        var (start, end) = (nodes[from.X, from.Z], nodes[to.X, to.Z]);
        var route = search.FindShortestPath(nodes.Cast<Node>(), start, end);
        onRoutes.UnionWith(route);
        var kind = ground.Map[to.X, to.Z].Marker == TerrainMarker.EnemyCamp ? "camp" : "tower";
        distances.Append($"{kind} ({to.X}, {to.Z}): {(route[0] == start ? $"{route.Count - 1} steps from the village" : "can't be reached")}\n");
    }

    private char LetterOf(int x, int z) =>
        ground.Map[x, z].Marker switch
        {
            TerrainMarker.Village => 'V',
            TerrainMarker.EnemyCamp => 'E',
            _ when ground.Towers.Any(site => site.Cell == new MapPoint(x, z)) => 'T',
            _ when !nodes[x, z].IsWalkable => '#',
            _ => onRoutes.Contains(nodes[x, z]) ? 'o' : '.',
        };
}

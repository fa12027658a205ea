namespace Roguelike.Maps;

/// <summary>Tells which cells of an arena get a prop, which can be walked on, and which of those the party can reach.</summary>
public static class ArenaReach
{
    /// <summary>Metres from the arena's rim within which no prop is built.</summary>
    internal const float PropMargin = 2.5f;

    /// <summary>Metres that a prop takes to each side.</summary>
    private const float PropReach = 2;

    /// <summary>Usual place of the hoard, which moves only if the party can't get there.</summary>
    public static Vector3 HoardSpot { get; } = new(4.9f, 0, 0.6f);

    /// <summary>
    /// Whether the map's prop on a cell is really built. Props in the middle, at the rim or in the way of a passage are left out.
    /// </summary>
    public static bool Placed(
        ArenaMap map, int x, int z, IReadOnlyList<PassageSpot> spots, float arenaRadius, float centreClearRadius)
    {
        if (map.Cells[x, z] == ArenaMap.Cell.Open) return false;
        var centre = Centre(map, new(x, z));
        var distance = Ground.Flat(centre).Length();
        return distance >= centreClearRadius
            && distance <= arenaRadius - PropMargin
            && !PassageLayout.KeepsClear(spots, centre, PropReach);
    }

    public static bool Walkable(
        ArenaMap map, int x, int z, IReadOnlyList<PassageSpot> spots, float arenaRadius, float centreClearRadius) =>
        x >= 0 && x < map.Width && z >= 0 && z < map.Depth
        && PassageLayout.Walkable(Centre(map, new(x, z)), arenaRadius)
        && (map.Cells[x, z] == ArenaMap.Cell.Ember || !Placed(map, x, z, spots, arenaRadius, centreClearRadius));

    /// <summary>Returns the walkable cell nearest to a position.</summary>
    public static GridCell NearestWalkable(
        ArenaMap map, Vector3 position, IReadOnlyList<PassageSpot> spots, float arenaRadius, float centreClearRadius)
    {
        var walkable = AllCells(map).Where(cell => Walkable(map, cell.X, cell.Z, spots, arenaRadius, centreClearRadius));
        if (Nearest(map, walkable, position) is { } nearest) return nearest;
        var fallback = map.WorldToCell(position, Vector3.Zero);
        return new(Math.Clamp(fallback.X, 0, map.Width - 1), Math.Clamp(fallback.Z, 0, map.Depth - 1));
    }

    /// <summary>Returns the cells that the party can reach from the way in, in the order in which a flood from there would fill them.</summary>
    public static IReadOnlyList<GridCell> Reachable(
        ArenaMap map, IReadOnlyList<PassageSpot> spots, float arenaRadius, float centreClearRadius)
    {
        var seen = new bool[map.Width, map.Depth];
        var reached = new List<GridCell>();
        var borderOpen = false;

        Reach(NearestWalkable(map, spots[0].Mouth - spots[0].Out, spots, arenaRadius, centreClearRadius));
        for (var next = 0; next < reached.Count; next++)
        {
            var (x, z) = reached[next];
            if (!borderOpen && OnBorder(map, reached[next]))
            {
                // Beyond the grid lies only open ground, so a party that reaches the border can walk round to all of it.
                borderOpen = true;
                foreach (var cell in AllCells(map))
                    if (OnBorder(map, cell)) TryReach(cell);
            }
            TryReach(new(x + 1, z));
            TryReach(new(x - 1, z));
            TryReach(new(x, z + 1));
            TryReach(new(x, z - 1));
        }
        return reached;

        void TryReach(GridCell cell)
        {
            if (Walkable(map, cell.X, cell.Z, spots, arenaRadius, centreClearRadius) && !seen[cell.X, cell.Z]) Reach(cell);
        }

        void Reach(GridCell cell)
        {
            seen[cell.X, cell.Z] = true;
            reached.Add(cell);
        }
    }

    /// <summary>Returns where the hoard stands, and whether that isn't its usual place.</summary>
    public static (Vector3 Position, bool Moved) Hoard(
        ArenaMap? map, IReadOnlyList<PassageSpot> spots, float arenaRadius, float centreClearRadius)
    {
        if (map is null) return (HoardSpot, false);
        var reached = Reachable(map, spots, arenaRadius, centreClearRadius);
        return reached.Contains(map.WorldToCell(HoardSpot, Vector3.Zero))
            ? (HoardSpot, false)
            : (Centre(map, Nearest(map, reached, HoardSpot)!.Value), true);
    }

    internal static Vector3 Centre(ArenaMap map, GridCell cell) => map.CellToWorld(cell, Vector3.Zero);

    /// <summary>Returns all cells, column by column.</summary>
    internal static IEnumerable<GridCell> AllCells(ArenaMap map)
    {
        for (var x = 0; x < map.Width; x++)
            for (var z = 0; z < map.Depth; z++)
                yield return new(x, z);
    }

    private static bool OnBorder(ArenaMap map, GridCell cell) =>
        cell.X == 0 || cell.Z == 0 || cell.X == map.Width - 1 || cell.Z == map.Depth - 1;

    private static GridCell? Nearest(ArenaMap map, IEnumerable<GridCell> cells, Vector3 position)
    {
        GridCell? nearest = null;
        var leastDistance = float.PositiveInfinity;
        foreach (var cell in cells)
        {
            var distance = Vector3.Distance(Centre(map, cell), position);
            if (distance < leastDistance) (nearest, leastDistance) = (cell, distance);
        }
        return nearest;
    }
}

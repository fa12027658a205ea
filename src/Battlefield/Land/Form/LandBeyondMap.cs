using Domain.World;

namespace Battlefield.Land.Form;

/// <summary>Continues a map beyond its edges, so that a battle lies in a country and not on a board.</summary>
public static class LandBeyondMap
{
    /// <summary>Number of cells that are added on each side.</summary>
    public const int Margin = 10;

    /// <summary>Returned for a place without a road near by; more than any number of cells that is looked for.</summary>
    private const int NoRoad = 9;

    /// <param name="rims">Levels by which the land climbs with each cell to the north, east, south and west.</param>
    /// <param name="rugged">How much higher and lower single cells lie.</param>
    public static TerrainMap Around(TerrainMap map, Vector4 rims, float rugged)
    {
        var cells = new TerrainCell[map.Width + 2 * Margin, map.Depth + 2 * Margin];
        for (var z = 0; z < cells.GetLength(1); z++)
            for (var x = 0; x < cells.GetLength(0); x++) cells[x, z] = CellAt(map, x - Margin, z - Margin, rims, rugged);
        return new(cells);
    }

    private static TerrainCell CellAt(TerrainMap map, int column, int row, Vector4 rims, float rugged)
    {
        int nearX = Math.Clamp(column, 0, map.Width - 1), nearZ = Math.Clamp(row, 0, map.Depth - 1);
        var edge = map[nearX, nearZ];
        float east = Math.Max(column - nearX, 0), west = Math.Max(nearX - column, 0), north = Math.Max(row - nearZ, 0),
            south = Math.Max(nearZ - row, 0);
        var distance = Math.Max(Math.Max(east, west), Math.Max(north, south));
        if (distance == 0) return edge;
        // A road that reaches the edge goes on, through land as level as the road.
        var roadOffset = NearestRoad(map, nearX, nearZ, column, row);
        if (roadOffset == 0) return new(edge.Height, TerrainMarker.Road);
        var climb = rims.X * north + rims.Y * east + rims.Z * south + rims.W * west;
        var rough = (Noise.Layered(column * .23f + 3.7f, row * .23f - 8.1f, 3) - .5f) * Math.Min(distance, 6) * rugged;
        var height = (int)MathF.Round(MeanEdgeHeight(map, nearX, nearZ, (int)distance) + climb + rough);
        if (roadOffset is > 0 and < 3) height = Math.Min(height, edge.Height + roadOffset - 1);
        return new(edge.Height < 0 && distance < 3 ? Math.Min(height, edge.Height) : height, TerrainMarker.Empty);
    }

    /// <summary>
    /// Returns the mean height of the nearest edge. The farther out, the longer that stretch, so that single cells matter less.
    /// </summary>
    private static float MeanEdgeHeight(TerrainMap map, int x, int z, int reach)
    {
        var (sum, count) = (0f, 0);
        for (var j = Math.Max(z - reach, 0); j <= Math.Min(z + reach, map.Depth - 1); j++)
            for (var i = Math.Max(x - reach, 0); i <= Math.Min(x + reach, map.Width - 1); i++)
                if (i == x && (x == 0 || x == map.Width - 1) || j == z && (z == 0 || z == map.Depth - 1)) (sum, count) =
                    (sum + map[i, j].Height, count + 1);
        return sum / count;
    }

    /// <summary>Returns how many cells to the side a road leaves the map, up to 2, or <see cref="NoRoad"/>.</summary>
    private static int NearestRoad(TerrainMap map, int nearX, int nearZ, int column, int row)
    {
        var isNorthOrSouth = column == nearX;
        if (!isNorthOrSouth && row != nearZ) return NoRoad;
        for (var aside = 0; aside < 3; aside++)
            foreach (var offset in (ReadOnlySpan<int>)[-aside, aside])
            {
                int x = isNorthOrSouth ? nearX + offset : nearX, z = isNorthOrSouth ? nearZ : nearZ + offset;
                if (RoadLeavesMap(map, x, z, isNorthOrSouth)) return aside;
            }
        return NoRoad;
    }

    /// <summary>Whether a road leaves the map at a cell, instead of just running along the edge.</summary>
    private static bool RoadLeavesMap(TerrainMap map, int x, int z, bool isNorthOrSouth)
    {
        if (!HasRoad(x, z) || map[x, z].Marker != TerrainMarker.Road) return false;
        bool runsNorthSouth = HasRoad(x, z - 1) || HasRoad(x, z + 1), runsEastWest = HasRoad(x - 1, z) || HasRoad(x + 1, z);
        return isNorthOrSouth ? runsNorthSouth && !runsEastWest : runsEastWest && !runsNorthSouth;

        bool HasRoad(int column, int row) => RoadNet.HasRoad(map, column, row);
    }
}

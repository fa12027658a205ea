namespace Domain.World.Generation;

/// <summary>Generates a random map: hills, a village on high ground, and the roads to enemy camps.</summary>
public static class RandomTerrainMapGenerator
{
    private const int SmallestSide = 3;

    public static string GenerateMapText(int width, int depth, int maxHeight, int hillCount, int branchCount, Random random)
    {
        (width, depth) = (Math.Max(SmallestSide, width), Math.Max(SmallestSide, depth));
        var heights = new int[width, depth];
        if (maxHeight > 0)
            for (var hill = 0; hill < Math.Max(1, hillCount); hill++) Raise(heights, maxHeight, random);
        var layout = TerrainRoadGenerator.Generate(heights, width, depth, branchCount, random);

        var cells = new TerrainCell[width, depth];
        for (var x = 0; x < width; x++)
            for (var z = 0; z < depth; z++)
                cells[x, z] = new(heights[x, z], MarkerAt(layout, new(x, z)));
        return TerrainMapText.ToText(new(cells));
    }

    /// <summary>Adds a pyramid. It falls by one level per cell, so its slopes are never too steep for a road.</summary>
    private static void Raise(int[,] heights, int maxHeight, Random random)
    {
        var (width, depth) = (heights.GetLength(0), heights.GetLength(1));
        var (middleX, middleZ) = (random.Next(width), random.Next(depth));
        var peak = random.Next(Math.Max(1, maxHeight - 1), maxHeight + 1);
        for (var x = 0; x < width; x++)
            for (var z = 0; z < depth; z++)
                heights[x, z] = Math.Max(heights[x, z], peak - Math.Max(Math.Abs(x - middleX), Math.Abs(z - middleZ)));
    }

    private static TerrainMarker MarkerAt(RoadLayout layout, MapPoint cell) =>
        cell == layout.Village ? TerrainMarker.Village
        : layout.EnemyCamps.Contains(cell) ? TerrainMarker.EnemyCamp
        : layout.HasRoadAt(cell) ? TerrainMarker.Road
        : TerrainMarker.Empty;
}

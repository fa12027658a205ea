namespace Domain.World.Tiles;

/// <summary>From which height on there are snow and rocks, and over how many levels the edge of the snow spreads.</summary>
public sealed record TerrainVariants(int SnowHeight = 3, int SnowTransitionHeightLevels = 2, int RockyHillHeight = 2)
{
    public bool IsSnowy(int height) => height >= SnowHeight;

    /// <summary>Whether the edge of the snow may lie between these levels, both included.</summary>
    public bool HasSnowEdgeWithin(int lowest, int highest)
    {
        var below = (SnowTransitionHeightLevels + 1) / 2;
        var first = SnowHeight - below;
        return SnowTransitionHeightLevels > 0 && highest >= first && lowest < first + SnowTransitionHeightLevels;
    }
}

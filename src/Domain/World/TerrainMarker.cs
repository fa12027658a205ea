namespace Domain.World;

/// <summary>What stands on a cell of a terrain map.</summary>
public enum TerrainMarker
{
    Empty = 0,
    Road = 1,
    Village = 2,
    EnemyCamp = 3,
}

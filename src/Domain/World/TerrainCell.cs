namespace Domain.World;

/// <summary>One cell of a terrain map. Its height counts levels, not metres.</summary>
public readonly record struct TerrainCell
{
    public TerrainCell(int height, TerrainMarker marker)
    {
        if (!Enum.IsDefined(marker)) throw new ArgumentOutOfRangeException(nameof(marker));
        (Height, Marker) = (height, marker);
    }

    public int Height { get; }

    public TerrainMarker Marker { get; }

    /// <summary>A village and a camp always lie on a road.</summary>
    public bool HasRoad => Marker != TerrainMarker.Empty;

    public bool HasVillage => Marker == TerrainMarker.Village;

    public bool HasEnemyCamp => Marker == TerrainMarker.EnemyCamp;
}

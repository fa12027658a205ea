namespace Domain.World;

/// <summary>Heights and markers of a map, cell by cell: x grows to the east and z to the north.</summary>
public sealed class TerrainMap : IEquatable<TerrainMap>
{
    private readonly TerrainCell[,] cells;

    public TerrainMap(TerrainCell[,] cells)
    {
        ArgumentNullException.ThrowIfNull(cells);
        this.cells = (TerrainCell[,])cells.Clone();
    }

    public int Width => cells.GetLength(0);

    public int Depth => cells.GetLength(1);

    public TerrainCell this[int x, int z] => cells[x, z];

    public bool Equals(TerrainMap? other) =>
        other is not null && Width == other.Width && Depth == other.Depth
        && cells.Cast<TerrainCell>().SequenceEqual(other.cells.Cast<TerrainCell>());

    public override bool Equals(object? other) => Equals(other as TerrainMap);

    public override int GetHashCode()
    {
        var hash = new HashCode();
        hash.Add((Width, Depth));
        foreach (var cell in cells) hash.Add(cell);
        return hash.ToHashCode();
    }
}

/// <summary>One cell of a terrain map. Its height is a number of levels, not metres.</summary>
public readonly record struct TerrainCell
{
    public TerrainCell(int height, TerrainMarker marker)
    {
        if (!Enum.IsDefined(marker)) throw new ArgumentOutOfRangeException(nameof(marker));
        (Height, Marker) = (height, marker);
    }

    public int Height { get; }

    public TerrainMarker Marker { get; }

    /// <summary>Whether a road runs over the cell, as it always does under a village or a camp.</summary>
    public bool HasRoad => Marker != TerrainMarker.Empty;

    public bool HasVillage => Marker == TerrainMarker.Village;

    public bool HasEnemyCamp => Marker == TerrainMarker.EnemyCamp;
}

/// <summary>What stands on a cell of a terrain map.</summary>
public enum TerrainMarker
{
    Empty = 0,
    Road = 1,
    Village = 2,
    EnemyCamp = 3,
}

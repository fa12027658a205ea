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

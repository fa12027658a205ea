namespace Roguelike.Maps;

/// <summary>
/// An arena as its author drew it: a grid of cells, whose first row in the text is the far side. Positions are measured from the
/// arena's middle, x to the right and z away from the way in.
/// </summary>
public sealed class ArenaMap
{
    /// <summary>Metres along each side of a cell.</summary>
    public const float CellSize = 4;

    private const string DefaultTheme = "moor";
    private const string ThemeMark = "theme:";

    private ArenaMap(string name, string theme, List<string[]> rows)
    {
        (Name, ThemeName) = (name, theme);
        (Width, Depth) = (rows.Max(row => row.Length), rows.Count);
        Cells = new Cell[Width, Depth];

        // E marks the way in, G the ways out, and 1 to 4 the regions where foes appear.
        var marks = new List<(char Token, GridCell Cell)>();
        for (var row = 0; row < Depth; row++)
            for (var x = 0; x < rows[row].Length; x++)
            {
                var (token, cell) = (char.ToUpperInvariant(rows[row][x][0]), new GridCell(x, Depth - 1 - row));
                Cells[cell.X, cell.Z] = token switch
                {
                    'R' => Cell.Rock,
                    'T' => Cell.Tree,
                    'S' => Cell.Stump,
                    'F' => Cell.Ember,
                    _ => Cell.Open,
                };
                marks.Add((token, cell));
            }

        var marked = marks.ToLookup(mark => mark.Token, mark => mark.Cell);
        (EntranceCells, ExitCells) = ([.. marked['E']], [.. marked['G']]);
        SpawnRegions = new OrderedDictionary<int, IReadOnlyList<GridCell>>(
            from region in marked
            where region.Key is >= '1' and <= '4'
            select KeyValuePair.Create(region.Key - '0', (IReadOnlyList<GridCell>)[.. region]));
    }

    public enum Cell : byte
    {
        Open = 0,
        Rock = 1,
        Tree = 2,
        Stump = 3,
        Ember = 4,
    }

    public string Name { get; }

    public string ThemeName { get; }

    public int Width { get; }

    public int Depth { get; }

    /// <summary>The contents of each cell, by x and z.</summary>
    public Cell[,] Cells { get; }

    /// <summary>The cells where foes appear, by the number of their region from 1 to 4. Regions without cells are left out.</summary>
    public IReadOnlyDictionary<int, IReadOnlyList<GridCell>> SpawnRegions { get; }

    public IReadOnlyList<GridCell> EntranceCells { get; }

    public IReadOnlyList<GridCell> ExitCells { get; }

    /// <summary>Reads a map. Returns null if the text has no row of cells.</summary>
    public static ArenaMap? Parse(string name, string? text)
    {
        var theme = DefaultTheme;
        var rows = new List<string[]>();
        foreach (var piece in (text ?? "").Split(['\r', '\n']))
        {
            var line = piece.Trim();
            if (line.StartsWith('#'))
            {
                var mark = line.IndexOf(ThemeMark, StringComparison.OrdinalIgnoreCase);
                if (mark >= 0) theme = line[(mark + ThemeMark.Length)..].Trim().ToLowerInvariant();
            }
            else if (line.Length > 0)
            {
                rows.Add(line.Split([' ', '\t'], StringSplitOptions.RemoveEmptyEntries));
            }
        }
        return rows.Count > 0 ? new(name, theme, rows) : null;
    }

    public Vector3 CellToWorld(GridCell cell, Vector3 arenaCentre) =>
        arenaCentre + new Vector3(cell.X - (Width - 1) / 2f, 0, cell.Z - (Depth - 1) / 2f) * CellSize;

    /// <summary>Returns the cell at a position, which may lie outside the grid.</summary>
    public GridCell WorldToCell(Vector3 position, Vector3 arenaCentre)
    {
        var steps = (position - arenaCentre) / CellSize;
        return new(
            (int)MathF.Round(steps.X + (Width - 1) / 2f, MidpointRounding.ToEven),
            (int)MathF.Round(steps.Z + (Depth - 1) / 2f, MidpointRounding.ToEven));
    }

    /// <summary>Finds the middle of some cells. Returns false if there are none.</summary>
    public bool TryGetCentroid(IReadOnlyCollection<GridCell>? cells, Vector3 arenaCentre, out Vector3 centroid)
    {
        centroid = default;
        if (cells is not { Count: > 0 }) return false;
        foreach (var cell in cells) centroid += CellToWorld(cell, arenaCentre);
        centroid /= cells.Count;
        return true;
    }
}

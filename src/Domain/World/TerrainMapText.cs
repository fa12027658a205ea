using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Domain.World;

/// <summary>
/// Reads and writes terrain maps as text: a line for each row from north to south, a token such as 0X, 1R, 0V or 2E for each cell. A
/// wrong token causes a warning and is read as flat ground.
/// </summary>
public static class TerrainMapText
{
    private const string MissingCell = "0X";

    /// <summary>Most cells of a map. Even a short text can ask for many, with many rows and a single long one.</summary>
    private const int MostCells = 1 << 18;

    /// <summary>Letters of the markers, in the order of <see cref="TerrainMarker"/>.</summary>
    private const string MarkerLetters = "XRVE";

    public static bool TryParse(string? text, [NotNullWhen(true)] out TerrainMap? map, Action<string>? warningSink = null)
    {
        map = null;
        string[][] rows =
        [
            .. (text ?? "").Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries)
                .Select(line => line.Split([' ', '\t'], StringSplitOptions.RemoveEmptyEntries)),
        ];
        var width = rows.Select(row => row.Length).DefaultIfEmpty().Max();
        if (width == 0)
        {
            warningSink?.Invoke(rows.Length == 0 ? "Terrain map is empty." : "Terrain map has no cells.");
            return false;
        }

        if ((long)width * rows.Length > MostCells)
        {
            warningSink?.Invoke($"Terrain map is too large: {width} by {rows.Length} cells.");
            return false;
        }

        var cells = new TerrainCell[width, rows.Length];
        for (var row = 0; row < rows.Length; row++)
            for (var (x, z) = (0, rows.Length - 1 - row); x < width; x++)
                cells[x, z] = ParseToken(rows[row].ElementAtOrDefault(x) ?? MissingCell, x, z, warningSink);
        map = new(cells);
        return true;
    }

    /// <summary>Reads one cell. Its position appears only in warnings.</summary>
    public static TerrainCell ParseToken(string token, int x, int z, Action<string>? warningSink = null)
    {
        token = token.Trim();
        var letter = token == "" ? '\0' : char.ToUpperInvariant(token[^1]);
        var number = MarkerLetters.Contains(letter) ? token[..^1] : token;
        if (!int.TryParse(number, NumberStyles.Integer, CultureInfo.InvariantCulture, out var height))
            warningSink?.Invoke(
                $"Invalid terrain token '{token}' at ({x}, {z}). Use examples like 0X, 1R, 0V, or 0E.");
        return new(height, ToMarker(letter));
    }

    public static string ToText(TerrainMap? map) =>
        map is null
            ? ""
            : string.Join('\n', Enumerable.Range(1, map.Depth).Select(
                row => string.Join(' ', Enumerable.Range(0, map.Width).Select(x => ToToken(map[x, map.Depth - row])))));

    public static string ToToken(TerrainCell cell) =>
        string.Create(CultureInfo.InvariantCulture, $"{cell.Height}{ToMarkerChar(cell.Marker)}");

    public static char ToMarkerChar(TerrainMarker marker) => MarkerLetters[Enum.IsDefined(marker) ? (int)marker : 0];

    /// <summary>Returns the marker of an upper-case letter. Any other letter counts as an empty cell.</summary>
    public static TerrainMarker ToMarker(char letter) => (TerrainMarker)Math.Max(0, MarkerLetters.IndexOf(letter));
}

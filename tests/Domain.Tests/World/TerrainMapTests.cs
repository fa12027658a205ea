using Domain.World;

namespace Domain.Tests.World;

public class TerrainMapTests
{
    private readonly List<string> warnings = [];

    [Theory]
    [InlineData("1X 2R\n0V 0E", "1X 2R\n0V 0E")]
    [InlineData("\r\n 1x\t 2r \r\n\r\n0v 0e\r", "1X 2R\n0V 0E")]
    [InlineData("1X 1X 1X\n2R", "1X 1X 1X\n2R 0X 0X")]
    [InlineData("3 -2e\n+4v 007", "3X -2E\n4V 7X")]
    [InlineData("1X\n  \n2X", "1X\n0X\n2X")]
    public void Text_is_read_from_north_to_south_and_written_one_way(string text, string written)
    {
        var map = Read(text);

        Assert.Equal(written, TerrainMapText.ToText(map));
        Assert.Equal(map, Read(written));
        Assert.Equal(map.GetHashCode(), Read(written).GetHashCode());
        Assert.Empty(warnings);
    }

    [Theory]
    [InlineData("abc", "0X")]
    [InlineData("1.5R", "0R")]
    [InlineData("R", "0R")]
    [InlineData("Q", "0X")]
    [InlineData("99999999999X", "0X")]
    [InlineData("1,000V", "0V")]
    public void A_broken_height_is_warned_of_and_read_as_flat(string token, string written)
    {
        Assert.Equal(written, TerrainMapText.ToText(Read(token)));
        Assert.Equal([$"Invalid terrain token '{token}' at (0, 0). Use examples like 0X, 1R, 0V, or 0E."], warnings);
        Assert.True(TerrainMapText.TryParse(token, out _));
    }

    [Theory]
    [InlineData(null, "Terrain map is empty.")]
    [InlineData("\r\n\n", "Terrain map is empty.")]
    [InlineData("  \n\t", "Terrain map has no cells.")]
    public void Text_without_cells_is_no_map(string? text, string warning)
    {
        Assert.False(TerrainMapText.TryParse(text, out var map, warnings.Add));
        Assert.Null(map);
        Assert.Equal([warning], warnings);
        Assert.Empty(TerrainMapText.ToText(map));
    }

    [Fact]
    public void A_short_text_that_is_long_and_wide_at_once_is_refused()
    {
        var cross = string.Concat(Enumerable.Repeat("0\n", 4000)) + string.Concat(Enumerable.Repeat("0 ", 4000));
        Assert.False(TerrainMapText.TryParse(cross, out _, warnings.Add));
        Assert.Equal(["Terrain map is too large: 4000 by 4001 cells."], warnings);
    }

    [Fact]
    public void A_warning_names_the_cell_and_a_map_is_its_own()
    {
        Read("0X 0X 7Q\n0X\n0X");
        Assert.Contains("'7Q' at (2, 2)", Assert.Single(warnings));

        var cells = new TerrainCell[2, 3];
        var map = new TerrainMap(cells);
        cells[1, 2] = new(1, TerrainMarker.Road);
        Assert.Equal(default, map[1, 2]);
        Assert.NotEqual(map, new TerrainMap(cells));
        Assert.NotEqual(map, new TerrainMap(new TerrainCell[3, 2]));
        Refused.For("marker", () => new TerrainCell(0, (TerrainMarker)4));
    }

    private TerrainMap Read(string text) =>
        TerrainMapText.TryParse(text, out var map, warnings.Add) ? map : throw new InvalidOperationException(text);
}

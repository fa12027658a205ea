using System.Numerics;
using Roguelike.Maps;

namespace Roguelike.Tests.Maps;

public class ArenaMapTests
{
    [Fact]
    public void An_arena_map_is_read_from_the_far_side_to_the_near_one()
    {
        var map = ArenaMap.Parse("yard", "# THEME: Bog\r\nRock \t .  t\r\n\r\nE\r\n# theme: Frost \r\n2 1 1 f")!;

        Assert.Equal(("yard", "frost", 4, 3), (map.Name, map.ThemeName, map.Width, map.Depth));
        Assert.Equal(
            [ArenaMap.Cell.Rock, ArenaMap.Cell.Tree, ArenaMap.Cell.Ember, ArenaMap.Cell.Open],
            [map.Cells[0, 2], map.Cells[2, 2], map.Cells[3, 0], map.Cells[3, 1]]);
        Assert.Equal([new(0, 1)], map.EntranceCells);
        Assert.Empty(map.ExitCells);
        Assert.Equal([2, 1], map.SpawnRegions.Keys);
        Assert.Equal([new(1, 0), new(2, 0)], map.SpawnRegions[1]);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("\n  \r\n")]
    [InlineData("# theme: bog\n# nothing else")]
    public void A_text_without_cells_is_no_map(string? text) => Assert.Null(ArenaMap.Parse("none", text));

    [Fact]
    public void Cells_and_places_agree()
    {
        var map = ArenaMap.Parse("square", string.Join('\n', Enumerable.Repeat(". . . . .", 5)))!;
        var centre = new Vector3(100, 2, -50);

        Assert.Equal(centre, map.CellToWorld(new(2, 2), centre));
        Assert.Equal(centre + new Vector3(-8, 0, -8), map.CellToWorld(new(0, 0), centre));
        Assert.Equal([2, 4, 0, -1], new[] { 2f, 6f, -10f, -11f }.Select(Column));
        Assert.True(map.TryGetCentroid([new(0, 0), new(4, 4)], centre, out var middle));
        Assert.Equal(centre, middle);
        Assert.False(map.TryGetCentroid([], centre, out _));

        int Column(float x) => map.WorldToCell(centre + new Vector3(x, 0, 0), centre).X;
    }
}

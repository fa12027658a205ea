using Domain.World;
using Domain.World.Generation;
using Domain.World.Pathfinding;

namespace Domain.Tests.World;

public class TerrainGenerationTests
{
    [Fact]
    public void Every_seed_makes_a_map_that_roads_can_be_built_on()
    {
        for (var seed = 0; seed < 200; seed++)
        {
            var text = Text(15, 12, 4, 4, 4, seed);
            Assert.Equal(text, Text(15, 12, 4, 4, 4, seed));
            Assert.True(TerrainMapText.TryParse(text, out var map));
            Assert.Equal((15, 12), (map.Width, map.Depth));

            var cells = Cells(map).ToList();
            Assert.Single(cells, cell => map[cell.X, cell.Z].HasVillage);
            var camps = cells.Where(cell => map[cell.X, cell.Z].HasEnemyCamp).ToList();
            Assert.InRange(camps.Count, 1, 4);
            Func<MapPoint, bool>[] edges = [cell => cell.Z == 11, cell => cell.X == 14, cell => cell.Z == 0, cell => cell.X == 0];
            Assert.Contains(edges, edge => camps.All(edge));
            Assert.All(cells, cell =>
            {
                var height = map[cell.X, cell.Z].Height;
                Assert.InRange(height, 0, 4);
                var neighbours = cells.Where(other => other.StepsTo(cell) == 1).ToList();
                Assert.All(neighbours, other => Assert.InRange(map[other.X, other.Z].Height, height - 1, height + 1));
                if (map[cell.X, cell.Z].HasRoad) Assert.Contains(neighbours, other => map[other.X, other.Z].HasRoad);
            });
        }
    }

    [Fact]
    public void Camps_whose_road_can_not_be_built_are_dropped()
    {
        for (var seed = 0; seed < 300; seed++)
        {
            Assert.True(TerrainMapText.TryParse(Text(15, 12, 4, 4, 4, seed), out var map));
            var heights = new int[map.Width, map.Depth];
            foreach (var (x, z) in Cells(map)) heights[x, z] = map[x, z].Height;
            var layout = TerrainRoadGenerator.Generate(heights, map.Width, map.Depth, 4, new(seed));
            Assert.NotEmpty(layout.EnemyCamps);
            Assert.All(layout.EnemyCamps, camp => Assert.True(layout.HasRoadAt(camp), $"Seed {seed} has a camp without a road."));
        }
    }

    [Fact]
    public void Sizes_and_counts_are_brought_into_bounds()
    {
        var flat = Text(1, 1, -3, 0, -1, 5);

        Assert.Equal([3, 3, 3], flat.Split('\n').Select(line => line.Split(' ').Length));
        Assert.Single(flat, letter => letter == 'E');
        Assert.DoesNotContain(flat, letter => letter is >= '1' and <= '9');
        Assert.InRange(Text(5, 5, 0, 0, 99, 5).Count(letter => letter == 'E'), 1, 5);
    }

    [Theory]
    [InlineData("000 000 000", RoadAccess.Flat)]
    [InlineData("000 010 000", RoadAccess.Flat)]
    [InlineData("010 000 000", RoadAccess.NorthSouthSlope)]
    [InlineData("010 000 010", RoadAccess.NorthSouthSlope)]
    [InlineData("111 000 000", RoadAccess.NorthSouthSlope)]
    [InlineData("000 001 000", RoadAccess.EastWestSlope)]
    [InlineData("010 001 000", RoadAccess.Blocked)]
    [InlineData("001 000 000", RoadAccess.Blocked)]
    [InlineData("020 000 000", RoadAccess.Blocked)]
    [InlineData("010 101 010", RoadAccess.Blocked)]
    public void Roads_run_straight_up_and_down_their_slopes(string rows, object access) =>
        Assert.Equal(access, new RoadGround(Heights(rows), 3, 3).AccessAt(new(1, 1)));

    [Fact]
    public void Where_no_road_can_be_found_one_column_has_to_do()
    {
        // A spike stands on every other cell, so no road can cross this ground.
        var layout = TerrainRoadGenerator.Generate(Heights("090 909 050"), 3, 3, 2, new(1));

        Assert.Equal((new(1, 2), new(1, 0)), (layout.Village, Assert.Single(layout.EnemyCamps)));
        Assert.DoesNotContain(true, layout.Roads.Cast<bool>());
    }

    [Fact]
    public void The_lightest_node_comes_first_and_equals_in_their_order()
    {
        var heap = new MinHeap<Waiting>();
        Waiting[] nodes = [new("a", 2), new("b", 1), new("c", 2)];
        foreach (var node in nodes) heap.Insert(node);

        Assert.Equal("b a c", $"{heap.Extract()?.Name} {heap.Extract()?.Name} {heap.Extract()?.Name}");
        Assert.True(heap.IsEmpty());
        Assert.Null(heap.Extract());
    }

    private static string Text(int width, int depth, int height, int hills, int camps, int seed) =>
        RandomTerrainMapGenerator.GenerateMapText(width, depth, height, hills, camps, new(seed));

    private static IEnumerable<MapPoint> Cells(TerrainMap map) =>
        Enumerable.Range(0, map.Width).SelectMany(x => Enumerable.Range(0, map.Depth).Select(z => new MapPoint(x, z)));

    /// <summary>Reads heights from rows of digits, the northern row first.</summary>
    private static int[,] Heights(string text)
    {
        var rows = text.Split(' ');
        var heights = new int[rows[0].Length, rows.Length];
        for (var x = 0; x < rows[0].Length; x++)
            for (var z = 0; z < rows.Length; z++)
                heights[x, z] = rows[rows.Length - 1 - z][x] - '0';
        return heights;
    }

    private sealed record Waiting(string Name, float Weight) : INode;
}

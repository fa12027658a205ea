using Domain.World;
using Domain.World.Tiles;

namespace Domain.Tests.World;

public class TerrainTilerTests
{
    private readonly List<string> warnings = [];

    [Theory]
    [InlineData("0X 0X 0X\n0X 0X 0X\n0X 0X 0X", "FlatBlank0")]
    [InlineData("0X 0X 0X\n0X 0R 0X\n0X 0X 0X", "FlatStraightRoad0")]
    [InlineData("0X 0X 0X\n0X 0R 0R\n0X 0X 0X", "FlatStraightRoad1")]
    [InlineData("0X 0X 0X\n0R 0R 0X\n0X 0V 0X", "FlatTurnRoad2")]
    [InlineData("0X 0R 0X\n0R 0R 0X\n0X 0R 0X", "FlatTJunctionRoad3")]
    [InlineData("0X 0R 0X\n0R 0R 0E\n0X 0R 0X", "FlatCrossroads0")]
    [InlineData("0X 1X 0X\n0X 0X 0X\n0X 1X 0X", "SlopeBlank0 SlopeBlank2")]
    [InlineData("0X 1R 0X\n0X 0R 0X\n0X 0X 0X", "SlopeStraightRoad0")]
    [InlineData("0X 0X 0X\n1X 0X 0X\n0X 0X 1X", "SlopeBlank3 RaisedCornerBlank1")]
    [InlineData("0X 1X 0X\n0X 0X 1X\n0X 0X 0X", "InvertedCornerBlank0")]
    [InlineData("0X 1X 0X\n1X 0X 1X\n0X 0X 0X", "InvertedCornerBlank0 InvertedCornerBlank3")]
    [InlineData("0X 0X 1X\n0X 0X 0X\n0X 0X 0X", "RaisedCornerBlank0")]
    [InlineData("0X 0X 2X\n0X 0X 0X\n0X 0X 0X", "RockyCornerCliff0")]
    [InlineData("0X 2X 0X\n0X 0X 1X\n0X 0X 0X", "RockyCliff0")]
    [InlineData("0X 2X 0X\n0X 0X 2X\n0X 0X 0X", "RockyCornerCliff0")]
    [InlineData("0X 0X 0X\n2X 0X 2X\n0X 0X 2X", "RockyCliff1 RockyCliff3")]
    public void A_cell_is_built_after_its_neighbours(string text, string pieces)
    {
        Assert.Equal(pieces, Middle(text, new(SnowHeight: 9)));
        Assert.Empty(warnings);
    }

    [Theory]
    [InlineData("0X 0X 0X\n0X 0R 2R\n0X 0X 0X", "RockyCliff1", "A rocky cliff can't carry a road at (1, 1)")]
    [InlineData("0X 1R 0X\n0X 0R 1R\n0X 0X 0X", "InvertedCornerBlank0", "An inverted corner can't carry a road at (1, 1)")]
    [InlineData("0X 0X 1X\n0X 0R 0R\n0X 0X 0X", "RaisedCornerBlank0", "A raised corner can't carry a road at (1, 1)")]
    [InlineData("0X 1X 0X\n0X 0R 0R\n0X 0X 0X", "SlopeBlank0", "The road doesn't run along the slope at (1, 1)")]
    public void A_road_that_the_ground_can_not_carry_is_left_out(string text, string pieces, string warning)
    {
        Assert.Equal(pieces, Middle(text, new(SnowHeight: 9)));
        Assert.StartsWith(warning, Assert.Single(warnings));
    }

    [Theory]
    [InlineData("3X 3X 3X\n3X 3X 3X\n3X 3X 3X", 2, "SnowFlatBlank0")]
    [InlineData("2X 3X 2X\n2X 2X 2X\n2X 2X 2X", 2, "TransitionRockySlopeBlank0")]
    [InlineData("2X 3X 2X\n2X 2X 2X\n2X 2X 2X", 0, "RockySlopeBlank0")]
    [InlineData("3X 4X 3X\n3X 3X 3X\n3X 3X 3X", 2, "SnowRockySlopeBlank0")]
    [InlineData("3X 4R 3X\n3X 3R 3X\n3X 2X 3X", 2, "TransitionSlopeStraightRoad0")]
    [InlineData("1X 2X 1X\n1X 1X 1X\n1X 1X 1X", 2, "SlopeBlank0")]
    [InlineData("1X 4X 1X\n1X 1X 1X\n1X 1X 1X", 2, "TransitionRockyCliff0")]
    [InlineData("1X 4X 1X\n1X 1X 1X\n1X 1X 1X", 0, "RockyCliff0")]
    [InlineData("0X 2X 0X\n0X 0X 0X\n0X 0X 0X", 2, "RockyCliff0")]
    public void Snow_lies_on_high_ground(string text, int transition, string pieces) =>
        Assert.Equal(pieces, Middle(text, new(3, transition)));

    [Fact]
    public void The_example_is_built_without_a_warning()
    {
        var map = Read(TerrainExample.Map);
        var tiler = new TerrainTiler(map, new(), warnings.Add);

        for (var x = 0; x < map.Width; x++)
            for (var z = 0; z < map.Depth; z++) Assert.NotEmpty(tiler.GetTerrainPlacements(x, z));
        Assert.Equal(new(new(TerrainPiece.FlatCrossroads, SnowCover.Snow), 0), Assert.Single(tiler.GetTerrainPlacements(7, 7)));
        Assert.Empty(warnings);
    }

    [Fact]
    public void A_missing_template_has_a_substitute() =>
        Assert.Equal(
            "TransitionRockyCornerCliff SnowRockyCornerCliff RockyCornerCliff RaisedCornerBlank InvertedCornerBlank",
            string.Join(
                ' ', new TerrainPlacement(new(TerrainPiece.RockyCornerCliff, SnowCover.Transition), 0).Choices.Select(Name)));

    [Fact]
    public void Plants_stand_on_open_ground()
    {
        var map = Read("5X 0R 1X 0X 0X\n0X 0X 0X 0X 0X");
        var scatter = new FoliageScatter<string>(new(["bush", null], 1, .9f, .8f), new(["tree"], .3f, 2, 2)) { MaxHeight = 0 };
        List<FoliagePlacement<string>> Plants(FoliageScatter<string> scatter) =>
            [.. Enumerable.Range(0, 100).SelectMany(seed => scatter.Scatter(map, new(seed)))];
        IEnumerable<(int, int)> Cells(FoliageScatter<string> scatter) =>
            Plants(scatter).Select(plant => (plant.X, plant.Z)).Distinct().Order();

        Assert.Equal([(4, 0), (4, 1)], Cells(scatter));
        Assert.Equal([(2, 0), (3, 1), (4, 0), (4, 1)], Cells(scatter with { AllowOnSlopes = true }));
        var plants = Plants(scatter);
        Assert.Equal(plants, Plants(scatter));
        Assert.Equal(["bush", "tree"], plants.Select(plant => plant.Template).Distinct().Order());
        Assert.All(plants, plant =>
        {
            Assert.InRange(plant.Offset.X, -3, 3);
            Assert.InRange(plant.Yaw, 0, 360);
            Assert.InRange(plant.Scale, plant.Template == "tree" ? 2 : .8f, plant.Template == "tree" ? 2 : .9f);
        });
    }

    private static string Name(TerrainTemplate template) =>
        $"{(template.Snow == SnowCover.None ? "" : template.Snow)}{template.Piece}";

    private string Middle(string text, TerrainVariants variants) => string.Join(
        ' ', new TerrainTiler(Read(text), variants, warnings.Add).GetTerrainPlacements(1, 1)
            .Select(placement => $"{Name(placement.Template)}{placement.RotationSteps}"));

    private static TerrainMap Read(string text) =>
        TerrainMapText.TryParse(text, out var map) ? map : throw new InvalidOperationException(text);
}

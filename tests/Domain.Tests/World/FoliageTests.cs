using Domain.World;

namespace Domain.Tests.World;

public class FoliageTests
{
    [Fact]
    public void Plants_stand_on_open_ground()
    {
        Assert.True(TerrainMapText.TryParse("5X 0R 1X 0X 0X\n0X 0X 0X 0X 0X", out var map));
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
}

using Domain.World;

namespace Domain.Tests.World;

public class FoliageTests
{
    private static readonly FoliageScatter<string> Plants = new(new(["bush", null], 1, .9f, .8f), new(["tree"], .3f, 2, 2)) { MaxHeight = 3 };

    /// <param name="rows">Heights of nine cells, the northern row first. The one in the middle is asked about; with an R it has a road.</param>
    [Theory]
    [InlineData("000 000 000", true, true)]
    [InlineData("000 0R0 000", false, false)]
    [InlineData("333 333 333", true, true)]
    [InlineData("444 444 444", false, false)]
    [InlineData("010 000 000", false, true)]
    [InlineData("010 000 010", true, true)]
    [InlineData("010 001 000", false, false)]
    [InlineData("001 000 000", false, false)]
    [InlineData("020 000 000", false, false)]
    [InlineData("012 000 000", false, false)]
    public void Plants_stand_on_open_ground(string rows, bool grow, bool growWithSlopes)
    {
        var text = string.Join('\n', rows.Split(' ').Select(
            static row => string.Join(' ', row.Select(static cell => cell == 'R' ? "0R" : $"{cell}X"))));
        Assert.Equal((grow, growWithSlopes), (Grow(Plants), Grow(Plants with { AllowOnSlopes = true })));

        bool Grow(FoliageScatter<string> scatter) => Scattered(scatter, text).Any(static plant => (plant.X, plant.Z) == (1, 1));
    }

    [Fact]
    public void A_seed_scatters_the_same_plants_again_within_their_bounds()
    {
        var plants = Scattered(Plants, "0X 0X");
        Assert.Equal(plants, Scattered(Plants, "0X 0X"));
        Assert.Equal(["bush", "tree"], plants.Select(plant => plant.Template).Distinct().Order());
        Assert.All(plants, plant =>
        {
            Assert.InRange(plant.Offset.X, -3, 3);
            Assert.InRange(plant.Yaw, 0, 360);
            Assert.InRange(plant.Scale, plant.Template == "tree" ? 2 : .8f, plant.Template == "tree" ? 2 : .9f);
        });
    }

    private static FoliagePlacement<string>[] Scattered(FoliageScatter<string> scatter, string text)
    {
        Assert.True(TerrainMapText.TryParse(text, out var map));
        return [.. Enumerable.Range(0, 100).SelectMany(seed => scatter.Scatter(map, new(seed)))];
    }
}

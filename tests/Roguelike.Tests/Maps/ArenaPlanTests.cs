using System.Numerics;
using Roguelike.Maps;

namespace Roguelike.Tests.Maps;

public class ArenaPlanTests
{
    [Theory]
    [InlineData(2, 5, 3, 2)]
    [InlineData(3, 5, 3, 0)]
    [InlineData(4, 5, 3, 1)]
    [InlineData(2, 0, 6, 0)]
    [InlineData(2, -1, 6, 5)]
    [InlineData(3, -1, 6, 0)]
    [InlineData(2, int.MinValue, 6, 4)]
    [InlineData(9, int.MaxValue, 6, 4)]
    public void Maps_take_turns_whatever_the_seed(int wave, int seed, int maps, int index) =>
        Assert.Equal(index, ArenaPlan.MapIndex(wave, seed, maps));

    [Fact]
    public void The_same_wave_and_seed_build_the_same_arena()
    {
        var map = ArenaMap.Parse("row", "T . F . R . . . . . T . S\n. . . . . . . . . . . . .")!;
        var spots = PassageLayout.Compute(map, 2, 26);

        var props = Props(4, 17);

        Assert.Equal(
            [ArenaMap.Cell.Ember, ArenaMap.Cell.Rock, ArenaMap.Cell.Tree], props.Select(prop => prop.Kind));
        Assert.Equal(props, Props(4, 17));
        Assert.NotEqual(props, Props(5, 17));
        Assert.InRange(props[1].Scale, 1.6f, 2.5f);
        Assert.InRange(props[2].Scale, 0.48f, 0.56f);

        ArenaProp[] Props(int wave, int seed) => [.. ArenaPlan.Props(map, spots, 26, 7, ArenaPlan.Seed(wave, seed), 5)];
    }

    [Fact]
    public void The_stockade_opens_where_a_passage_crosses_it()
    {
        var gaps = ArenaPlan.StockadeGaps(PassageLayout.Compute(null, 2, 26), 27.5f);

        Assert.Equal([180, -24, 24], gaps.Select(gap => MathF.Round(gap.Bearing)));
        Assert.All(gaps, gap => Assert.Equal(5.84f, gap.HalfWidth, 0.01f));
        Assert.Empty(ArenaPlan.StockadeGaps([new(new(0, 0, 24.5f), Vector3.UnitX, true)], 40));
    }

    [Fact]
    public void Offers_stand_on_both_sides_of_the_way_in()
    {
        var entrance = PassageLayout.Compute(null, 1, 26)[0];

        Assert.Equal([new(-4.2f, 0, 1.5f), new(4.2f, 0, 1.5f)], ArenaPlan.RestStops(entrance));
    }
}

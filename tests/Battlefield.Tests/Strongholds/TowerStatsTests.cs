using Battlefield.Strongholds;
using Domain.Strongholds.Towers;

namespace Battlefield.Tests.Strongholds;

public sealed class TowerStatsTests
{
    private static readonly TowerProgressionCatalog Levels = new();

    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, .1)]
    [InlineData(2, .1)]
    [InlineData(3, .195)]
    [InlineData(6, .28525)]
    [InlineData(77, .8624)]
    [InlineData(78, .9)]
    [InlineData(200, .9)]
    public void Each_step_of_armour_asks_for_one_swordsman_more(int swordsmen, double armour) =>
        Assert.Equal(armour, Of(1, 0, swordsmen).ArmorReduction, .0001);

    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(1, 7, 15)]
    [InlineData(2, 12, 19.5)]
    [InlineData(5, 75, 33.25)]
    public void A_full_garrison_shoots_as_far_as_its_level_says(int level, int archers, double range) =>
        Assert.Equal(range, Of(level, archers, 0).AttackRange, .001);

    [Fact]
    public void Archers_add_damage_and_speed_at_once_but_reach_only_from_the_second_level_on()
    {
        var stats = Of(1, 4, 0);
        Assert.Equal(150, stats.Damage);
        Assert.Equal(5 / 1.08f, stats.AttackPeriod);
        Assert.Equal(15, stats.ArtilleryBaseRange);
        Assert.Equal(15 * 1.5f * 1.016f, stats.DetectionRange);
    }

    private static TowerStats Of(int level, int archers, int swordsmen) =>
        new(TowerBaseStats.Standard, Levels.Levels[level], archers, swordsmen);
}

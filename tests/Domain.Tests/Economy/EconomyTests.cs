using Domain.Economy.Production;
using Domain.Economy.Rewards;
using Domain.Economy.Upgrades;

namespace Domain.Tests.Economy;

public class EconomyTests
{
    [Theory]
    [InlineData(Strength.WarriorHealth, Strength.WarriorHealth, 0, true)]
    [InlineData(Strength.WarriorArmor, Strength.WarriorHealth, 2, false)]
    [InlineData(Strength.WarriorArmor, Strength.WarriorHealth, 3, true)]
    [InlineData(Strength.WarriorArmor, Strength.WarriorArmor, 1, true)]
    [InlineData(Strength.TowerRange, Strength.TowerHealth, 9, false)]
    public void An_upgrade_opens_with_its_parent_and_stays_open(Strength upgrade, Strength grown, int level, bool open) =>
        Assert.Equal(open, MetaUpgradeTree.IsUnlocked(upgrade, asked => asked == grown ? level : 0));

    [Fact]
    public void Every_strength_has_its_upgrade() =>
        Assert.Empty(Enum.GetValues<Strength>().Except(MetaUpgradeTree.Nodes.Select(static node => node.Strength)));

    [Fact]
    public void Prices_rise_with_what_is_owned_and_are_rounded_once()
    {
        Assert.Equal(121, ProgressivePricePolicy.CalculateBatchPrice(100, .1f, 2, 1));
        Assert.Equal(331, ProgressivePricePolicy.CalculateBatchPrice(100, .1f, 0, 3));
        Assert.Equal(0, ProgressivePricePolicy.CalculateBatchPrice(100, .1f, 0, -1));
        Assert.Equal(2, ProgressivePricePolicy.CalculateBatchPrice(1, 1.5f, 1, 1));
        Assert.Equal(4, ProgressivePricePolicy.CalculateBatchPrice(1, 2.5f, 1, 1));
    }

    [Theory]
    [InlineData(-1, 1)]
    [InlineData(0, 1)]
    [InlineData(1, 11)]
    [InlineData(2, 16)]
    [InlineData(5, 19.5)]
    [InlineData(6, 19.75)]
    public void Each_further_worker_raises_production_by_less(int contributors, float multiplier) =>
        Assert.Equal(multiplier * 6, ResourceProductionPolicy.CalculateRate(.5f, contributors, 2, 3, 2));

    [Theory]
    [InlineData(3, 1.5, 2, 2)]
    [InlineData(3, 1.5, 0, 2.25)]
    [InlineData(3, .5, 0, 1)]
    [InlineData(0, 1.5, 0, 1)]
    public void Each_further_producer_raises_the_production_of_all(int producers, float growth, float maximum, float multiplier) =>
        Assert.Equal(multiplier, ResourceProductionPolicy.CalculateSynergyMultiplier(producers, growth, maximum));

    [Theory]
    [InlineData(9.5f, 1, UpgradePayment.Conquest)]
    [InlineData(10, 0, UpgradePayment.Meta)]
    [InlineData(10, 3, UpgradePayment.Meta)]
    [InlineData(9.5f, 0, UpgradePayment.Unavailable)]
    public void Meta_points_pay_first(float meta, int conquest, UpgradePayment payment) =>
        Assert.Equal(payment, UpgradeProgressionPolicy.SelectPayment(meta, conquest, 10));

    [Fact]
    public void Every_level_costs_more()
    {
        Assert.Equal(10, UpgradeProgressionPolicy.CalculateCost(0, 10));
        Assert.Equal(50, UpgradeProgressionPolicy.CalculateCost(4, 10));
        Assert.Equal(int.MaxValue, UpgradeProgressionPolicy.CalculateCost(int.MaxValue, 10));
        Assert.Equal(1.5f, UpgradeProgressionPolicy.CalculateMultiplier(2, .25f));
    }

    [Theory]
    [InlineData(-5, 1)]
    [InlineData(0, 1)]
    [InlineData(50, 10)]
    [InlineData(51, 10)]
    [InlineData(150, 20)]
    [InlineData(350, 30)]
    public void Later_bosses_are_worth_more(int wavesPast, int points) =>
        Assert.Equal(points, EndlessBossRewardPolicy.Points(20 + wavesPast, 20));

    [Fact]
    public void A_kill_pays_whole_units()
    {
        Assert.Equal(7, KillRewardPolicy.Calculate(2.5, 3));
        Assert.Equal(long.MaxValue, KillRewardPolicy.Calculate(1e300, 1e300));
        Refused.For("authoredReward", () => KillRewardPolicy.Calculate(double.NaN, -1));
        Refused.For("multiplier", () => KillRewardPolicy.Calculate(1, -1));
    }
}

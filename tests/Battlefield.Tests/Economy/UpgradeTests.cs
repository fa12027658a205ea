using Battlefield.Economy;
using Domain.Economy.Upgrades;
using Engine;

namespace Battlefield.Tests.Economy;

public sealed class UpgradeTests
{
    private readonly MetaProgressionManager progress;

    public UpgradeTests()
    {
        _ = new Field();
        progress = MetaProgressionManager.Instance;
    }

    [Fact]
    public void Points_of_battle_are_spared_while_others_suffice()
    {
        (progress.MetaPoints, progress.ConquestPoints) = (15, 2);
        Assert.True(progress.UpgradeStat("warriorHealth"));
        Assert.True(progress.UpgradeStat("warriorHealth"));
        Assert.Equal((5, 1, 2), (progress.MetaPoints, progress.ConquestPoints, progress.GetUpgradeLevel("warriorHealth")));
        Assert.Equal(1.3f, progress.GetStatMultiplier("warriorHealth"), 1e-5f);
        Assert.Equal(UpgradePayment.Unavailable, progress.GetUpgradePayment("warriorArmor"));
        Assert.True(progress.UpgradeStat("warriorHealth"));
        progress.AddConquestPoints(1);
        Assert.Equal(UpgradePayment.Conquest, progress.GetUpgradePayment("warriorArmor"));
    }

    [Fact]
    public void The_account_replaces_points_and_raises_what_it_knows()
    {
        progress.MetaPoints = 100;
        progress.UpgradeStat("towerHealth");
        progress.ApplyCloudProgress(12.5f, 3, new Dictionary<string, int> { ["towerDamage"] = 250, ["unknown"] = 5, ["killReward"] = -1 });
        Assert.Equal((1, 100), (progress.GetUpgradeLevel("towerHealth"), progress.GetUpgradeLevel("towerDamage")));
        Assert.Equal(12, Preferences.GetInt("v4_MetaPoints"));
        Assert.Throws<ArgumentOutOfRangeException>(() => progress.ApplyCloudProgress(float.NaN, 0, new Dictionary<string, int>()));
        Assert.Equal(12.5f, progress.MetaPoints);
    }
}

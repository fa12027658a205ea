using Battlefield.Economy;
using Battlefield.Match.Shell;
using Domain.Economy.Upgrades;
using Engine;

namespace Battlefield.Tests.Economy;

public sealed class UpgradeTests
{
    private PlayerRecord progress;

    public UpgradeTests()
    {
        _ = new Field();
        progress = PlayerRecord.Instance;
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

    [Fact]
    public void Two_windows_share_one_campaign()
    {
        MapProgressionStore.Replace("");
        progress.AddMetaPoints(12);
        progress.AddConquestPoints(2);
        StoreElsewhere("""{"v4_MetaPoints":"2","v4_ConquestPoints":"9","v4_Upgrade_towerHealth":"1","FinishedVillage":"Veduchi"}""");
        // At first the disk is full.
        var hurdle = Directory.CreateDirectory(Preferences.File + ".new");
        progress.AddConquestPoints(1);
        hurdle.Delete();
        Assert.True(progress.UpgradeStat("warriorHealth"));
        MapProgressionStore.RecordCompleted("Shatoy");

        Restart();
        Assert.Equal((2, 9), (progress.MetaPoints, progress.ConquestPoints));
        Assert.Equal((1, 1), (progress.GetUpgradeLevel("towerHealth"), progress.GetUpgradeLevel("warriorHealth")));
        Assert.Equal("Veduchi", MapProgressionStore.FinishedVillage);
    }

    [Theory]
    [InlineData("-100", 0, 0)]
    [InlineData("2147483647", 100, int.MaxValue)]
    public void No_record_makes_a_debt_or_a_level_that_cannot_be_bought(string written, int level, int points)
    {
        StoreElsewhere($$"""{"v4_MetaPoints":"{{written}}","v4_ConquestPoints":"{{written}}","v4_Upgrade_towerHealth":"{{written}}"}""");
        Restart();
        Assert.Equal((level, points), (progress.GetUpgradeLevel("towerHealth"), progress.ConquestPoints));
        progress.AddConquestPoints(1);
        Assert.InRange(progress.ConquestPoints, 1, int.MaxValue);
        Assert.InRange(progress.MetaPoints, 0, int.MaxValue);
    }

    private static void StoreElsewhere(string record) => File.WriteAllText(Preferences.File, record);

    private void Restart()
    {
        progress.Owner.DestroyNow();
        Preferences.Refresh();
        progress = PlayerRecord.Instance;
    }
}

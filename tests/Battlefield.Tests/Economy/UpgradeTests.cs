using Application.Accounts.Progress;
using Battlefield.Accounts;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match.Shell;
using Battlefield.Strongholds;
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
    public void Conquest_points_are_spent_only_when_meta_points_run_out()
    {
        (progress.MetaPoints, progress.ConquestPoints) = (15, 2);
        Assert.True(progress.UpgradeStat(Strength.WarriorHealth));
        Assert.True(progress.UpgradeStat(Strength.WarriorHealth));
        Assert.Equal((5, 1, 2), (progress.MetaPoints, progress.ConquestPoints, progress.GetUpgradeLevel(Strength.WarriorHealth)));
        Assert.Equal(1.3f, progress.GetMetaStatMultiplier(Strength.WarriorHealth), 1e-5f);
        Assert.Equal(UpgradePayment.Unavailable, progress.GetUpgradePayment(Strength.WarriorArmor));
        Assert.True(progress.UpgradeStat(Strength.WarriorHealth));
        progress.AddConquestPoints(1);
        Assert.Equal(UpgradePayment.Conquest, progress.GetUpgradePayment(Strength.WarriorArmor));
    }

    /// <summary>Players would pay for nothing.</summary>
    [Theory, Each<Strength>]
    public void Every_upgrade_and_every_buff_raises_the_strength_that_it_names(Strength strength)
    {
        var plain = Measure();
        Assert.Equal([strength], Grown(Measure(new("Boost", 0) { [strength] = 2 })));
        progress.StatUpgrades[strength].Level = 50;
        Assert.Equal([strength], Grown(Measure()));

        IEnumerable<Strength> Grown(Dictionary<Strength, double> now) => now.Keys.Where(each => now[each] > 1.001 * plain[each]);

        static Dictionary<Strength, double> Measure(BuffData? buff = null)
        {
            var village = Field.Village(default);
            if (buff is not null) village.VillageBuffs!.ActivateBuff(buff);
            var warrior = Field.Warrior(default, WarriorType.Swordsman, new() { Armor = .1f, MostArmor = .9f });
            warrior.SetOwnerVillage(village);
            var site = SceneObject.CreateInactive("Site").Add<TowerSite>();
            (site.TowerTemplate, site.InitialLevel) = (new("Tower", static made => made.Add<Tower>()), 1);
            site.SetInitialOwnerVillage(village);
            site.Owner.SetActive(true);
            Field.Run(.1f);
            var (man, tower, shots, purse) = (warrior.Stats, site.Tower!, site.Tower!.Get<ShotStats>()!, village.Purse!);
            return new()
            {
                [Strength.WarriorHealth] = man.Health, [Strength.WarriorDamage] = man.AttackDamage, [Strength.WarriorSpeed] = man.MovementSpeed,
                [Strength.WarriorAttackSpeed] = 1 / man.AttackSpeed, [Strength.WarriorArmor] = man.Armor,
                [Strength.TowerHealth] = tower.MaxHealth, [Strength.TowerDamage] = shots.Damage, [Strength.TowerRange] = shots.AttackRange,
                [Strength.TowerAttackSpeed] = 1 / shots.AttackPeriod,
                [Strength.Income] = purse.BaseProductionPerSecond, [Strength.KillReward] = purse.CurrentKillRewardMultiplier,
            };
        }
    }

    [Fact]
    public void Account_progress_replaces_points_and_the_upgrades_that_it_names()
    {
        (progress.MetaPoints, progress.ConquestPoints) = (100, 7);
        foreach (var strength in (Strength[])[Strength.TowerHealth, Strength.WarriorHealth, Strength.WarriorHealth]) progress.UpgradeStat(strength);
        progress.ApplyCloudProgress(
            12.5f, 3, new Dictionary<Strength, int> { [Strength.TowerDamage] = 250, [Strength.WarriorHealth] = 1 });
        Assert.Equal(
            [1, 100, 1], new[] { Strength.TowerHealth, Strength.TowerDamage, Strength.WarriorHealth }.Select(progress.GetUpgradeLevel));
        Assert.Equal(12, Preferences.GetInt("v4_MetaPoints"));
        Assert.Throws<ArgumentOutOfRangeException>(() => progress.ApplyCloudProgress(float.NaN, 0, new Dictionary<Strength, int>()));
        Assert.Equal((12.5f, 3), (progress.MetaPoints, progress.ConquestPoints));
    }

    [Fact]
    public void A_complete_upgrade_is_neither_offered_nor_sold()
    {
        progress.MetaPoints = 1e9f;
        var upgrade = progress.StatUpgrades[Strength.WarriorHealth];
        upgrade.Level = upgrade.MaxLevel - 1;
        Assert.Equal(UpgradePayment.Meta, progress.GetUpgradePayment(Strength.WarriorHealth));
        Assert.True(progress.UpgradeStat(Strength.WarriorHealth));
        Assert.Equal(UpgradePayment.Unavailable, progress.GetUpgradePayment(Strength.WarriorHealth));
        Assert.False(progress.UpgradeStat(Strength.WarriorHealth));
        Assert.Equal(upgrade.MaxLevel, progress.GetUpgradeLevel(Strength.WarriorHealth));
    }

    /// <summary>A player may close the game at any time, or go on playing on another device.</summary>
    [Theory]
    [InlineData("meta", 13, 3, 0)]
    [InlineData("conquest", 12, 5, 0)]
    [InlineData("upgrade", 2, 3, 1)]
    [InlineData("reset", 0, 0, 0)]
    public void Every_change_is_saved_at_once_and_sent_to_the_account(string change, float meta, int conquest, int level)
    {
        progress.MetaPoints = 12;
        progress.ConquestPoints = 3;
        progress.SaveProgress(scheduleCloud: false);
        Account account = new();
        progress.InstallCloudProgressSaveScheduler(account);
        if (change == "meta") progress.AddMetaPoints(1);
        else if (change == "conquest") progress.AddConquestPoints(2);
        else if (change == "upgrade") progress.UpgradeStat(Strength.WarriorHealth);
        else progress.ResetProgress();
        Assert.Equal(1, account.Saves);
        Restart();
        Assert.Equal((meta, conquest, level), (progress.MetaPoints, progress.ConquestPoints, progress.GetUpgradeLevel(Strength.WarriorHealth)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_windows_of_the_game_share_one_saved_campaign(bool isSmallSaveBetween)
    {
        progress.AddMetaPoints(12);
        progress.AddConquestPoints(2);
        StoreElsewhere("""{"v4_MetaPoints":"2","v4_ConquestPoints":"9","v4_Upgrade_towerHealth":"1","FinishedVillage":"Veduchi"}""");
        // The first attempt to save fails, as it does on a full disk.
        var hurdle = Directory.CreateDirectory(Preferences.File + ".new");
        progress.AddConquestPoints(1);
        hurdle.Delete();
        if (isSmallSaveBetween)
        {
            Preferences.SetInt("small", 1);
            Preferences.Save();
            Restart();
        }
        Assert.True(progress.UpgradeStat(Strength.WarriorHealth));
        MapProgressionStore.RecordCompleted("Shatoy");

        Restart();
        Assert.Equal((2, 9), (progress.MetaPoints, progress.ConquestPoints));
        Assert.Equal((1, 1), (progress.GetUpgradeLevel(Strength.TowerHealth), progress.GetUpgradeLevel(Strength.WarriorHealth)));
        Assert.Equal("Veduchi", MapProgressionStore.FinishedVillage);
    }

    [Fact]
    public void Saved_upgrade_levels_keep_their_keys_on_device_and_account()
    {
        Strength[] order =
        [
            Strength.WarriorHealth, Strength.WarriorDamage, Strength.WarriorSpeed, Strength.WarriorAttackSpeed, Strength.WarriorArmor,
            Strength.TowerHealth, Strength.TowerDamage, Strength.TowerRange, Strength.TowerAttackSpeed, Strength.Income, Strength.KillReward,
        ];
        StoreElsewhere("""
            {"v4_Upgrade_warriorHealth":"1","v4_Upgrade_warriorDamage":"2","v4_Upgrade_warriorSpeed":"3","v4_Upgrade_warriorAttackSpeed":"4",
            "v4_Upgrade_warriorArmor":"5","v4_Upgrade_towerHealth":"6","v4_Upgrade_towerDamage":"7","v4_Upgrade_towerRange":"8",
            "v4_Upgrade_towerAttackSpeed":"9","v4_Upgrade_resourcePerSecond":"10","v4_Upgrade_killReward":"11"}
            """);
        Restart();
        Assert.Equal(Enumerable.Range(1, 11), order.Select(progress.GetUpgradeLevel));

        MetaProgressionCloudProgressPort account = new(progress);
        var held = account.Capture();
        Assert.Equal(
            [
                "upgrade.warrior-health", "upgrade.warrior-damage", "upgrade.warrior-speed", "upgrade.warrior-attack-speed",
                "upgrade.warrior-armor", "upgrade.tower-health", "upgrade.tower-damage", "upgrade.tower-range",
                "upgrade.tower-attack-speed", "upgrade.resource-per-second", "upgrade.kill-reward",
            ],
            held.Upgrades.Where(static upgrade => upgrade.Value > 0).OrderBy(static upgrade => upgrade.Value).Select(static upgrade => upgrade.Key.Value));
        progress.ResetProgress();
        account.Apply(held);
        Assert.Equal(Enumerable.Range(1, 11), order.Select(progress.GetUpgradeLevel));
    }

    [Theory]
    [InlineData("-100", 0, 0)]
    [InlineData("2147483647", 100, int.MaxValue)]
    public void No_record_makes_a_debt_or_a_level_that_cannot_be_bought(string written, int level, int points)
    {
        StoreElsewhere($$"""{"v4_MetaPoints":"{{written}}","v4_ConquestPoints":"{{written}}","v4_Upgrade_towerHealth":"{{written}}"}""");
        Restart();
        Assert.Equal((level, points), (progress.GetUpgradeLevel(Strength.TowerHealth), progress.ConquestPoints));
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

    private sealed class Account : ICloudProgressSaveScheduler
    {
        public int Saves { get; private set; }

        public void Schedule() => Saves++;

        public void RetryUnsaved() { }
    }
}

using Battlefield.Battles;
using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match.Shell;
using Battlefield.Match.Waves;
using Battlefield.Scenes;
using Domain.Economy.Upgrades;
using Engine;

namespace Battlefield.Tests.Match;

/// <summary>In the tutorial all players begin alike, and nothing that they do there counts for the campaign.</summary>
public sealed class MissionRulesTests
{
    /// <summary>
    /// If this fails, a player with many upgrades learns nothing in the tutorial, and has beaten his rivals before a match begins.
    /// </summary>
    [Fact]
    public void Upgrades_count_in_the_campaign_alone()
    {
        Assert.All(BattleScenes.Campaign, static village => Assert.Null(BattleTable.Of(village).CreateMetaStatSource()));
        Assert.Equal(1, BattleTable.Of("Tutorial").CreateMetaStatSource()!.Value[Strength.TowerDamage]);
        Assert.Equal(1, BattleTable.Of("PvPArena").CreateMetaStatSource()!.Value[Strength.Income]);
    }

    [Theory]
    [InlineData("Shatoy", true)]
    [InlineData("Tutorial", false)]
    public void A_village_takes_its_upgrades_into_the_campaign_but_not_into_the_tutorial(string battle, bool isStronger)
    {
        _ = new Field();
        PlayerRecord.Instance.StatUpgrades[Strength.WarriorDamage].Level = 10;
        BattleScenes.Register();
        Game.Load(battle);
        Game.Step();
        Assert.Equal(isStronger, Find.First<Village>()!.GetMetaStatMultiplier(Strength.WarriorDamage) > 1);
    }

    [Theory]
    [InlineData("Shatoy", true, "Shatoy")]
    [InlineData("Shatoy", false, "")]
    [InlineData("Tutorial", true, "")]
    public void Only_a_village_that_is_won_opens_the_next_one(string battle, bool wins, string finished)
    {
        Field.Open(battle);
        MapProgressionStore.Replace("");
        Find.First<BattleWaves>()!.EndGame(wins);
        Assert.Equal(finished, MapProgressionStore.FinishedVillage);
    }

    [Fact]
    public void Winning_an_earlier_village_again_locks_nothing()
    {
        _ = new Field();
        MapProgressionStore.Replace("ItumKali");
        MapProgressionStore.RecordCompleted("Shatoy");
        MapProgressionStore.RecordCompleted("PvPArena");
        var map = new PlayerPrefsMapAccessPort(BattleScenes.Campaign).Read();
        Assert.Equal([true, true, true, true, false], map.Villages.Take(5).Select(static village => village.Unlocked));
        Assert.Equal([true, true, true, false, false], map.Villages.Take(5).Select(static village => village.Completed));
    }
}

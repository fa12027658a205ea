using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Shell;
using Battlefield.Match.Waves;
using Battlefield.Scenes;
using Domain.Economy.Upgrades;
using Engine;

namespace Battlefield.Tests;

/// <summary>In the tutorial all players begin alike, and nothing that they do there counts for the campaign.</summary>
public sealed class MissionRulesTests
{
    [Fact]
    public void The_tutorial_takes_no_upgrades_in()
    {
        _ = new Field();
        PlayerRecord.Instance.StatUpgrades[Strength.WarriorDamage].Level = 10;
        BattleScenes.Register();
        Game.Load("Tutorial");
        Game.Step();
        var village = Find<Village>();
        Assert.Equal(1, village.GetMetaStatMultiplier(Strength.WarriorDamage));
    }

    [Theory]
    [InlineData("Shatoy", true, "Shatoy")]
    [InlineData("Shatoy", false, "")]
    [InlineData("Tutorial", true, "")]
    public void Only_a_village_that_is_won_opens_the_next_one(string battle, bool wins, string finished)
    {
        _ = new Field();
        MapProgressionStore.Replace("");
        BattleScenes.Register();
        Game.Load(battle);
        Game.Step();
        Game.Step();
        Find<BattleWaves>().EndGame(wins);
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

    private static T Find<T>()
        where T : class => Game.Scene.First<T>()!;
}

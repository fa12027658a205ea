using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Shell;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Engine;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Match;

/// <summary>The campaign's first battle, from its first minute to its end.</summary>
public sealed class CampaignBattleTests : IDisposable
{
    private readonly Undrawn platform = new();
    private readonly Village village;
    private readonly BattleWaves waves;
    private readonly float health;

    public CampaignBattleTests()
    {
        Field.Open("Shatoy");
        MapProgressionStore.Replace("");
        (village, waves) = (Game.Scene.First<Commander>()!.LocalVillage!, Game.Scene.First<BattleWaves>()!);
        health = Health;
    }

    private float Health => village.Get<HealthComponent>()!.CurrentHealth;

    public void Dispose() => platform.Dispose();

    [Fact]
    public void A_village_that_nobody_defends_loses_more_with_each_raid_until_it_falls()
    {
        // The player has time to build before the first raid comes.
        Field.Run(60);
        Assert.Equal((health, 0), (Health, waves.CurrentWave));
        Field.Run(120);
        var early = health - Health;
        Field.Run(120);
        Assert.True(early > 0 && health - Health - early > early);
        for (var waited = 0; waited < 300 && !waves.HasEnded; waited += 10) Field.Run(10);
        Assert.Equal((true, true, ""), (waves.HasEnded, village.IsDefeated, MapProgressionStore.FinishedVillage));
        Assert.True(waves.CurrentWave < waves.TotalWaves);
    }

    [Fact]
    public void A_player_who_spends_his_income_on_towers_and_their_people_wins()
    {
        var (points, highest) = (PlayerRecord.Instance.MetaPoints, 0);
        for (var waited = 0; waited < 900 && !waves.HasEnded; waited += 10)
        {
            foreach (var tower in Find.All<Tower>()) FillUp(tower);
            Field.Run(10);
            highest = Math.Max(highest, Find.All<Tower>().Max(static tower => tower.Level.CurrentLevel));
        }
        Assert.Equal((true, false, "Shatoy"), (waves.HasEnded, village.IsDefeated, MapProgressionStore.FinishedVillage));
        Assert.Equal(waves.TotalWaves, waves.CurrentWave);
        Assert.True(Health > .7f * health && highest >= 3, $"{Health} of {health} health are left, and his best tower has {highest} storeys");
        Assert.True(PlayerRecord.Instance.MetaPoints > points);
    }

    [Fact]
    public void A_player_who_has_taken_every_camp_wins_although_raids_were_still_to_come()
    {
        // The camps that sleep come first, since the battle is also won once the others have been taken.
        foreach (var camp in Find.All<EnemyCamp>().OrderByDescending(static camp => camp.Get<EnemySpawner>()!.IsOptional))
        {
            Assert.False(waves.HasEnded);
            camp.SetOwnerVillage(village);
            camp.Get<Garrison>()!.Restore(camp.Get<Garrison>()!.Room);
            camp.Capture();
            Field.Run(.1f);
        }
        Assert.Equal((true, "Shatoy"), (waves.HasEnded, MapProgressionStore.FinishedVillage));
    }

    private void FillUp(Tower tower)
    {
        var door = tower.Get<WarriorDestination>()!;
        if (!door.CanReceiveOrdersFrom(village)) return;
        var missing = tower.Get<Garrison>()!.Missing - village.GetAssignedWarriors(door);
        foreach (var (trade, count) in (ReadOnlySpan<(WarriorType, int)>)[
            (WarriorType.Builder, missing.Builders), (WarriorType.Archer, missing.Archers), (WarriorType.Swordsman, missing.Swordsmen)])
            for (var sent = 0; sent < count && village.SpawnWarriors(trade, door, 1); sent++)
            {
            }
    }
}

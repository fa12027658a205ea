using Battlefield.Battles;
using Battlefield.Match.Tables;
using Battlefield.Match.Waves;
using Battlefield.Scenes;
using Battlefield.Strongholds;

namespace Battlefield.Tests.Match;

/// <summary>Keeps the villages of the campaign different from one another when their tables are tuned.</summary>
public sealed class CampaignTablesTests
{
    private const int EarlyRaids = 5;

    [Fact]
    public void Every_village_has_an_early_raid_that_no_other_sends()
    {
        var raids = BattleScenes.Campaign.ToDictionary(static village => village, static village => EarlyRaidsOf(village).ToHashSet());
        Assert.All(raids, village => Assert.NotEmpty(
            village.Value.Except(raids.Where(other => other.Key != village.Key).SelectMany(static other => other.Value))));
    }

    /// <summary>
    /// In Itum Kali the narrator tells players about the slingers' range, and that the next level of a tower helps against them.
    /// </summary>
    [Fact]
    public void Slingers_outrange_a_tower_of_the_first_level_only()
    {
        var reach = FoeRow.All.Single(static row => row.Foe == RaiderKind.Slinger).Style.AttackRange;
        var levels = BattleTable.Of("ItumKali").CreateTowerProgression().Levels;
        Assert.InRange(reach, Arrows(1), Arrows(2));

        float Arrows(int level) => TowerBaseStats.Standard.Range * levels[level].AttackRangeMultiplier;
    }

    /// <summary>Returns which foes come in each early raid, and how fast they are.</summary>
    private static IEnumerable<string> EarlyRaidsOf(string village) =>
        from camp in BattleTable.Of(village).Camps
        from number in Enumerable.Range(0, EarlyRaids)
        let raid = WaveConfigScaling.Evaluate(camp.Spawner.Waves, number)
        let foes = raid.BringsBoss(number, camp.Spawner.MinWaveForBoss) ? [raid.Boss!] : raid.EnemyTypes
        select string.Join(" and ", foes.Where(static foes => foes.Count > 0).Select(static foes => $"{foes.Foe} at {foes.Speed}"));
}

using Battlefield.Battles;
using Battlefield.Scenes;
using Domain.Economy.Upgrades;

namespace Battlefield.Tests.Match;

public sealed class MissionTests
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
}

using Battlefield.Match.Tables;

namespace Battlefield.Tests.Match;

public sealed class MissionTests
{
    /// <summary>Or whoever comes back with a rich record learns nothing.</summary>
    [Fact]
    public void Upgrades_count_everywhere_but_in_the_tutorial()
    {
        Assert.All(BattleTable.All.Where(static table => table.Scene != "Tutorial"), static table => Assert.Null(table.CreateMetaStatSource()));
        Assert.Equal(1, BattleTable.Of("Tutorial").CreateMetaStatSource()!("towerDamage"));
    }
}

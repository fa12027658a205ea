using Battlefield.Casting;

namespace Battlefield.Tests;

public sealed class BattleScenesTests
{
    [Theory]
    [InlineData("shatoy", "Shatoy")]
    [InlineData("NOHCHKELOY", "NohchKeloy")]
    [InlineData("Shatoi", null)]
    public void A_battle_is_found_however_it_is_capitalised(string typed, string? name) =>
        Assert.Equal(name, BattleScenes.Match(typed));
}

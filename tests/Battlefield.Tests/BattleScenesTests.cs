using Battlefield.Forces;
using Battlefield.Scenes;
using Engine;

namespace Battlefield.Tests;

public sealed class BattleScenesTests
{
    [Theory]
    [InlineData("shatoy", "Shatoy")]
    [InlineData("NOHCHKELOY", "NohchKeloy")]
    [InlineData("pvparena", "PvPArena")]
    [InlineData("Itum-Kali", "ItumKali")]
    [InlineData("Kezenoy Am", "KezenoyAm")]
    [InlineData("Shatoi", null)]
    public void A_battle_is_found_however_it_is_written(string typed, string? name) =>
        Assert.Equal(name, BattleScenes.Match(typed));

    [Fact]
    public void Each_village_of_an_arena_is_on_a_side_of_its_own()
    {
        _ = new Field();
        BattleScenes.Register();
        Game.Load("PvPCrossroads");
        Game.Step();
        Assert.Equal(4, Find.All<Village>().Select(static village => village.Team).Distinct().Count());
    }
}

using Battlefield.Forces;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Content.Strongholds.Marks;
using Content.Strongholds.Walls;
using Engine;
using Varrow.EngineRuntime;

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

    /// <summary>They once sprang up in all ruins as soon as a match was seen.</summary>
    [Fact]
    public void The_tents_in_the_ruins_of_an_arena_stand_from_the_beginning()
    {
        Field.Open("PvPArena");
        var tents = Find.All<Structure>().Where(static building => building.Name == "Claim").ToArray();
        Assert.NotEmpty(tents);
        Assert.All(tents, static tent => Assert.Equal(1, tent.Transform.LocalScale.Y));
    }

    /// <summary>After the capture of a camp, recruits start there. If this fails, players look for them at home.</summary>
    [Fact]
    public void A_flag_stands_where_recruits_start()
    {
        _ = new Field();
        BattleScenes.Register();
        Game.Load("Shatoy");
        for (var i = 0; i < 2; i++) Game.Step();
        var (village, rally) = (Find.First<Village>()!, Find.First<EnemyCamp>()!.RecallDestination!);
        var flag = village.WarriorSpawnPointMarker!;
        Assert.InRange(Ground.Distance(village.Transform.Position, flag.Position), 0, .01f);
        village.SetWarriorSpawnPoint(rally);
        Assert.InRange(Ground.Distance(rally.Position, flag.Position), 0, .01f);
    }

    /// <summary>If this fails, a new storey just stands there, without its rise out of the dust, its number and its sound.</summary>
    [Fact]
    public void A_tower_that_people_have_completed_is_seen_to_rise()
    {
        Field.Open("Shatoy");
        var village = Find.First<Village>()!;
        var tower = Tower.FindNearestRuin(village)!;
        foreach (var trade in Enum.GetValues<WarriorType>())
            village.SpawnWarriors(trade, tower.Get<WarriorDestination>(), tower.Get<Garrison>()!.Room[trade]);
        for (var waited = 0; waited < 60 && tower.IsRuin; waited++) Field.Run(1);
        Assert.Equal(1, tower.Get<PromotionMark>()?.Level);
    }

    /// <summary>They once stood in the air until the walls under them had risen.</summary>
    [Fact]
    public void The_crews_of_a_towers_engines_come_when_its_decks_are_finished()
    {
        Field.Open("Shatoy");
        var tower = Tower.FindNearestRuin(Find.First<Village>()!)!;
        tower.Level.SetLevel(3);
        Field.Run(.5f);
        Assert.Empty(Find.All<GunCrew>());
        Field.Run(1);
        Assert.Single(Find.All<GunCrew>());
    }
}

using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Land.Maps;
using Battlefield.Match.Waves;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Domain.World;
using Engine;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Land;

public sealed class OwnLandTests : IDisposable
{
    /// <summary>A cliff separates the village from the camp, so the two sides would never meet.</summary>
    private const string Parted = """
        1X 1X 1X 1E 1X 1X 1X
        1X 1X 1X 1X 1X 1X 1X
        9X 9X 9X 9X 9X 9X 9X
        1X 1X 1X 1X 1X 1X 1X
        1X 1V 1R 1R 1R 1R 1X
        1X 1X 1X 1X 1X 1X 1X
        1X 1X 1X 1X 1X 1X 1X
        """;

    /// <summary>The camp lies so high that its foes once stood there for ever, since the way was looked for from the foot of the cliff.</summary>
    private const string HighCamp = """
        1X 1X 8X 8X 8X 1X 1X
        1X 1X 8X 8E 8X 1X 1X
        1X 1X 1X 1X 1X 1X 1X
        1X 1R 1R 1R 1R 1R 1X
        1X 1X 1X 1V 1X 1X 1X
        1X 1X 1X 1X 1X 1X 1X
        """;

    private const string LowVillage = """
        0X 0X 0E 0X 0X 0X 0X
        0X 0X 0R 0X 0X 0X 0X
        0X 0X 0R 0X 0X 0X 0X
        0X 0X 0R 0X 0X 0X 0X
        0X 0X 0R 0R 0R 0R 0X
        0X 0X 0X 0X 0X 0V 0X
        0X 0X 0X 0X 0X 0X 0X
        """;

    private const string SouthernVillage = """
        1X 1X 1X 1X 1E 1X 1X 1X 1X
        1X 1X 1X 1X 1R 1X 1X 1X 1X
        1X 1X 1X 1X 1R 1X 1X 1X 1X
        1X 1X 1X 1X 1R 1X 1X 1X 1X
        1X 1X 1X 1X 1R 1X 1X 1X 1X
        1X 1X 1X 1X 1R 1X 1X 1X 1X
        1X 1X 1X 1X 1V 1X 1X 1X 1X
        1X 1X 1X 1X 1X 1X 1X 1X 1X
        """;

    private readonly string folder = Directory.CreateTempSubdirectory("land").FullName, file;

    public OwnLandTests() => file = Path.Combine(folder, "valley.txt");

    public void Dispose()
    {
        Directory.Delete(folder, recursive: true);
        Game.Load("Nothing");
        Game.Step();
    }

    [Fact]
    public void A_text_becomes_a_battle_with_ruins_beside_its_roads()
    {
        File.WriteAllText(file, """
            2X 2X 2E 2X 2X 2X 2X
            1X 1X 1R 1X 1X 1X 1X
            1X 1X 1R 1X 1X 1X 1X
            1X 1X 1R 1X 1X 1X 1X
            1X 1X 1R 1R 1R 1R 1X
            1X 1X 1X 1X 1X 1V 1X
            1X 1X 1X 1X 1X 1X 1X
            """);
        Assert.Null(BattleScenes.Add(file));
        Game.Register("Nothing", static _ => { });
        Game.Load(BattleScenes.Match(file)!);
        Game.Step();
        Assert.Single(Find.All<Village>());
        Assert.Single(Find.All<EnemyCamp>());
        Assert.NotEmpty(Find.All<Tower>());
    }

    [Fact]
    public void A_camp_at_the_edge_can_be_stormed_wherever_it_opens()
    {
        File.WriteAllText(file, """
            1X 1X 1X 1V 1X 1X 1X
            1X 1X 1X 1R 1X 1X 1X
            1X 1X 1X 1R 1X 1X 1X
            1X 1X 1X 1R 1X 1X 1X
            1R 1E 1R 1R 1X 1X 1X
            """);
        Assert.Null(BattleScenes.Add(file));
        Game.Register("Nothing", static _ => { });
        Game.Load(BattleScenes.Match(file)!);
        Game.Step();
        var camp = Find.First<EnemyCamp>()!;
        var mouth = camp.EntrancePoint.Position;
        Assert.True(BattleArena.Of(camp)!.Crowd.Ground!.TryNearest(new(mouth.X, mouth.Z), 6, out _));
    }

    /// <summary>If this fails, foes of an alarmed camp in a corner stand outside the land for the rest of the battle.</summary>
    [Fact]
    public void All_foes_of_a_large_wave_come_out_on_the_land()
    {
        _ = new Field();
        File.WriteAllText(file, """
            1E 1X 1X 1X 1X
            1R 1X 1X 1X 1X
            1R 1X 1X 1X 1X
            1R 1R 1R 1V 1X
            1X 1X 1X 1X 1X
            """);
        Assert.Null(BattleScenes.Add(file));
        Game.Register("Nothing", static _ => { });
        Game.Load(BattleScenes.Match(file)!);
        Game.Step();
        var camp = Find.First<EnemySpawner>()!;
        camp.SetAlarmMode(true);
        while (camp.CurrentWave < 30) camp.Schedule.RecordWaveStarted();
        Assert.True(camp.TriggerNextWave());
        Field.Run(5);
        var foes = Find.All<Enemy>();
        Assert.InRange(foes.Length, 20, 100);
        Assert.All(foes, static foe => Assert.Equal((true, false), (foe.Fighter.Walker.IsOnGround, foe.Fighter.Walker.IsCutOff)));
    }

    /// <summary>After such a change, playing again once led to a black screen.</summary>
    [Theory, InlineData(LowVillage), InlineData("")]
    public void A_battle_can_be_played_again_after_its_map_was_edited(string edited)
    {
        File.WriteAllText(file, SouthernVillage);
        Assert.Null(BattleScenes.Add(file));
        File.WriteAllText(file, edited);
        Game.Register("Nothing", static _ => { });
        Game.Load(BattleScenes.Match(file)!);
        Game.Step();
        Assert.Single(Find.All<Village>());
        Assert.Single(Find.All<EnemyCamp>());
    }

    [Fact]
    public void Victories_on_a_players_own_map_earn_no_campaign_progress()
    {
        _ = new Field();
        File.WriteAllText(file, string.Join('\n', Enumerable.Repeat("1X 1X 1X 1X 1X 1X 1X", 3).Prepend("1E 1R 1R 1R 1R 1R 1V")));
        Assert.Null(BattleScenes.Add(file));
        Game.Register("Nothing", static _ => { });
        Game.Load(BattleScenes.Match(file)!);
        Game.Step();
        var camp = Find.First<EnemyCamp>()!;
        for (var wave = 0; wave < 5; wave++) camp.Get<EnemySpawner>()!.TriggerNextWave();
        Field.Run(2);
        // A foe who dies without an attacker counts as beaten by the village.
        Find.First<Boss>()!.Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        Assert.True(Find.First<Village>()!.SpawnWarriors(WarriorType.Swordsman, camp.Get<WarriorDestination>(), 1));
        camp.ClaimFor(Find.First<Warrior>()!.Get<UnitOriginComponent>());
        camp.Get<Garrison>()!.Restore(camp.Get<Garrison>()!.Room);
        camp.Capture();
        Assert.True(camp.IsCaptured);
        Assert.Equal((0, 0), (PlayerRecord.Instance.MetaPoints, PlayerRecord.Instance.ConquestPoints));
    }

    /// <summary>
    /// The name of the file chooses the country. In the marsh, the low village once lay under water, and no warrior could leave it. In a
    /// country with fields, their walls and trees closed the gate of the southern one.
    /// </summary>
    [Theory, InlineData(LowVillage), InlineData(SouthernVillage)]
    public void People_get_out_of_the_village_in_every_country(string text)
    {
        using Undrawn screen = new();
        for (var country = 0; country < BattleMap.Names.Count; country++)
        {
            var named = Path.Combine(folder, $"{(char)('a' + country)}.txt");
            File.WriteAllText(named, text);
            Assert.Null(BattleScenes.Add(named));
        }
    }

    /// <summary>
    /// The seed 11 once gave a village in the last row, 433 a land without a place for a tower, and 35 a camp that closed the village's gate.
    /// </summary>
    [Theory, InlineData(11), InlineData(433), InlineData(35)]
    public void The_text_of_a_generated_land_can_be_played(int seed)
    {
        using Undrawn screen = new();
        File.WriteAllText(file, TerrainMapText.ToText(BattleMap.Get($"random-{seed}").Terrain));
        Assert.Null(BattleScenes.Add(file));
    }

    [Fact]
    public void Cells_that_cannot_be_read_are_flat_ground_and_named_in_the_log()
    {
        using Undrawn screen = new();
        File.WriteAllText(file, string.Join('\n', Enumerable.Repeat("1X 1X 1X 1Q 1X 1X \u001b[2J", 2).Prepend("1E 1R 1R 1R 1R 1R 1V")));
        List<string> log = [];
        Log.Written += Listen;
        Assert.Null(BattleScenes.Add(file));
        Log.Written -= Listen;
        Assert.Equal(4, log.Count);
        Assert.Contains("'1Q' at (3, 1)", log[0], StringComparison.Ordinal);
        Assert.Contains("' [2J' at (6, 1)", log[1], StringComparison.Ordinal);
        Assert.Equal(new(0, TerrainMarker.Empty), BattleMap.Get(file).Terrain[3, 1]);

        void Listen(LogLine line) => log.Add(line.Message);
    }

    [Theory]
    [InlineData("1X 1R 1E", "exactly one village")]
    [InlineData("1V 1R 1V 1E", "exactly one village")]
    [InlineData("1V 1R 1R", "at least one camp")]
    [InlineData("1V 1R 1E", "last row")]
    [InlineData("1V 1R 1E\n1X 1X 1X", "tower")]
    [InlineData(Parted, "line 1, place 4")]
    [InlineData(HighCamp, "line 2, place 4")]
    [InlineData("", "empty")]
    [InlineData(null, "find")]
    public void Loading_a_faulty_map_text_reports_what_it_lacks(string? text, string lack)
    {
        using Undrawn screen = new();
        if (text != null) File.WriteAllText(file, text);
        Assert.Contains(lack, BattleScenes.Add(file), StringComparison.Ordinal);
    }
}

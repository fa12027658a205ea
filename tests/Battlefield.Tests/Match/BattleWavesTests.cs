using System.Numerics;
using Battlefield.Economy;
using Battlefield.Economy.Loot;
using Battlefield.Forces;
using Battlefield.Match;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Engine;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Match;

public sealed class BattleWavesTests
{
    private static readonly EnemyTypeConfig Foe = new() { Count = 12, Health = 10, Speed = 3, AttackSpeed = 1, DamageToWarriors = 1 };

    private readonly BattleWaves controller;
    private readonly Village village;
    private readonly List<string> news = [];

    public BattleWavesTests()
    {
        _ = new Field();
        village = Field.Village(new(0, 0, 30));
        new SceneObject("Player").Add<LocalPlayer>().LocalVillage = village;
        controller = new SceneObject("Spawns").Add<BattleWaves>();
        controller.OnGameCompleted += (success, points) => news.Add($"{success} {points}");
    }

    /// <summary>A match server runs for months. If this fails, its waves come at the wrong time.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(60)]
    public void A_wave_comes_when_it_is_due_and_pays_and_its_end_completes_the_battle(int days)
    {
        Clock.Now += days * 86400.0;
        var before = PlayerRecord.Instance.MetaPoints;
        controller.PointsPerWaveMultiplier = 1.5f;
        var spawner = Spawner(new() { Waves = [new() { Index = 1, EnemyTypes = [Foe] }], GracePeriod = 1, SpawnSpread = .4f });
        Field.Run(.9f);
        Assert.Equal((0, 0, 1), (controller.LivingEnemyCount, controller.CurrentWave, controller.TotalWaves));
        Field.Run(.2f);
        Assert.Equal((5, before + 1.5f), (controller.LivingEnemyCount, PlayerRecord.Instance.MetaPoints));
        Field.Run(1);
        Assert.Equal(12, controller.LivingEnemyCount);
        Assert.Equal(village, spawner.Owner.GetInChildren<Enemy>()!.TargetVillage);
        Assert.False(controller.AreAllSpawnersComplete);
        spawner.Owner.GetInChildren<Enemy>()!.Owner.Destroy();
        Field.Run(.1f);
        Assert.Equal(11, controller.ForceKillAllEnemiesAdministrative());
        Assert.Equal((1, true), (controller.CompletedWaves, controller.AreAllSpawnersComplete));
        controller.EndGame(true);
        controller.EndGame(false);
        Assert.Equal(["True 0"], news);
    }

    [Fact]
    public void Raids_come_faster_at_night()
    {
        var waves = Enumerable.Range(1, 20).Select(static index => new WaveConfig { Index = index, EnemyTypes = [Foe with { Count = 1 }] });
        var spawner = Spawner(new() { Waves = [.. waves], GracePeriod = 0, SpawnInterval = 20 });
        MatchDayNightRuntime.Install(controller, controller).Cycle.Begin();
        Field.Run(30);
        Assert.Equal(20, spawner.Schedule.CurrentIntervalSeconds);
        Field.Run(190);
        Assert.InRange(spawner.Schedule.CurrentIntervalSeconds, 10, 16);
    }

    /// <summary>Such a camp once wrote into the log in every frame until the battle's end.</summary>
    [Fact]
    public void A_provoked_camp_that_has_sent_its_last_wave_is_silent()
    {
        var spawner = Spawner(new()
        {
            Waves = [new() { Index = 1, EnemyTypes = [Foe] }], GracePeriod = 0, SpawnInterval = 1, StopsAfterLastWave = true,
        });
        spawner.SetAlarmMode(true);
        Field.Run(1);
        Assert.Equal(1, spawner.CurrentWave);
        var lines = 0;
        Log.Written += Count;
        Field.Run(5);
        Log.Written -= Count;
        Assert.Equal((1, 0), (spawner.CurrentWave, lines));

        void Count(LogLine line) => lines++;
    }

    [Fact]
    public void A_battle_without_active_camps_is_not_complete()
    {
        var spawner = Spawner(new() { Waves = [new() { Index = 1, EnemyTypes = [Foe] }], OptionalUntilActivated = true });
        Assert.True(controller.HasOnlyOptionalSpawners);
        spawner.Enabled = false;
        Assert.False(controller.AreAllSpawnersComplete);
        controller.Spawners = [spawner, Spawner(new() { Waves = [new() { Index = 1, EnemyTypes = [Foe] }] })];
        Assert.False(controller.HasOnlyOptionalSpawners);
    }

    [Theory]
    [InlineData(CombatTeam.Team1, 1)]
    [InlineData(CombatTeam.Team2, 0)]
    [InlineData(null, 1)]
    public void A_boss_mutates_pays_the_player_who_beat_him_and_leaves_loot_on_the_ground_around_him(CombatTeam? killer, int points)
    {
        EnemyTypeConfig boss = Foe with { Foe = RaiderKind.Boss, Count = 1, Health = 1000, PointsReward = 1 };
        var spawner = Spawner(new()
        {
            Waves = [new() { Index = 3, Boss = boss, BossSpawnInterval = -1, EnemyTypes = [Foe with { Count = 0 }] }],
            GracePeriod = 0, SpawnInterval = 1,
        });
        Field.Run(1.2f);
        var fallen = spawner.Owner.GetInChildren<Boss>()!;
        var mutation = BossMutationKind.All.Single(kind => kind == fallen.Mutation.Current).Definition;
        Assert.Equal(1000 * mutation.HealthMultiplier, fallen.Get<HealthComponent>()!.MaxHealth);

        var before = PlayerRecord.Instance.MetaPoints;
        fallen.Get<DamageReceiverComponent>()!.ApplyDamage(new(1e6f, sourceTeam: killer is { } side ? TeamMembership.ToDomain(side) : null));
        Assert.Equal(before + points, PlayerRecord.Instance.MetaPoints);
        var drops = Find.All<LootDrop>();
        Assert.InRange(drops.Length, 3, 5);
        Assert.All(drops, drop => Assert.InRange(Vector3.Distance(drop.Transform.Position, fallen.Transform.Position), 0, 2.1f));
    }

    /// <summary>If this fails, warriors kill him while he stands at his gate and does nothing.</summary>
    [Fact]
    public void A_boss_who_guards_his_camp_never_ignores_warriors()
    {
        Template guard = new("Guard", static made => made.Add<Boss>());
        for (var i = 0; i < 50; i++) guard.Spawn(default, Quaternion.Identity, Game.Scene);
        Game.Step();
        var mutations = Find.All<Boss>().Select(static boss => boss.Mutation.Current!).Distinct().ToArray();
        Assert.Equal(BossMutationKind.All.Count - 1, mutations.Length);
        Assert.DoesNotContain(mutations, static kind => kind.Definition.IgnoreUnits);
    }

    [Fact]
    public void The_rapid_striker_strikes_most_often_and_the_speedster_walks_fastest()
    {
        Assert.Equal("Rapid Striker Mutation", BossMutationKind.All.MinBy(static kind => kind.Definition.AttackPeriodMultiplier)!.Definition.Name);
        Assert.Equal("Speedster Mutation", BossMutationKind.All.MaxBy(static kind => kind.Definition.MovementSpeedMultiplier)!.Definition.Name);
    }

    private EnemySpawner Spawner(SpawnerSettings settings)
    {
        var made = SceneObject.CreateInactive("Spawner");
        var spawner = made.Add<EnemySpawner>();
        Template thrall = new("Thrall", static foe => foe.Add<Enemy>());
        Template boss = new("Boss", static foe =>
            foe.Add<Boss>().Add<BossLootDelivery>().LootTemplate = new("Loot", static loot => loot.Add<LootDrop>()));
        (spawner.Settings, spawner.Foes) =
            (settings, new Dictionary<RaiderKind, Template> { [RaiderKind.Thrall] = thrall, [RaiderKind.Boss] = boss });
        spawner.SetTargetVillage(village);
        made.SetActive(true);
        controller.Spawners = [spawner];
        return spawner;
    }
}

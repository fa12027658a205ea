using Battlefield.Economy;
using Battlefield.Forces;
using Battlefield.Match.Waves;
using Battlefield.Strongholds;
using Engine;
using SharedKernel.Teams;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Strongholds;

public sealed class EnemyCampTests
{
    private readonly Village village;
    private readonly EnemyCamp camp;
    private readonly EnemySpawner spawner;

    public EnemyCampTests()
    {
        _ = new Field();
        village = Field.Village(new(-10, 0, 0));
        new SceneObject("Player").Add<LocalPlayer>().LocalVillage = village;
        var made = SceneObject.CreateInactive("Camp");
        spawner = made.Add<EnemySpawner>();
        spawner.Settings = new()
        {
            Waves = [new() { Index = 5, EnemyTypes = [new() { Count = 1 }] }], GracePeriod = 100, OptionalUntilActivated = true,
        };
        spawner.Foes = new Dictionary<RaiderKind, Template> { [RaiderKind.Thrall] = new("Thrall", static foe => foe.Add<Enemy>()) };
        made.Add<Garrison>().AuthoredRoom = new(1, 1, 2);
        camp = made.Add<EnemyCamp>();
        (camp.AggroTowerLevels, camp.RecallDestination) = (3, Field.Destination(new(0, 0, 3)));
        made.SetActive(true);
    }

    [Fact]
    public void A_camp_wakes_when_the_villages_towers_are_high_enough()
    {
        Towers towers = new();
        village.EconomyCoordinator!.SetProducerActive(towers, true);
        camp.AssignAggroVillage(village, provoked: false);
        Assert.Equal(.667f, spawner.SpawnProgress!.Value, .001f);
        Field.Run(1.1f);
        Assert.False(spawner.IsScheduleBegun);
        towers.TowerLevel = 3;
        Field.Run(1.1f);
        Assert.True(spawner.IsScheduleBegun);
        Assert.False(spawner.IsAlarmed);
    }

    [Fact]
    public void Warriors_provoke_capture_and_lose_a_camp()
    {
        var conquests = PlayerRecord.Instance.ConquestPoints;
        var spawns = new SceneObject("Spawns").Add<BattleWaves>();
        spawns.Spawners = [spawner];
        Send(WarriorType.Builder, 1);
        Assert.Equal((true, true, village), (spawner.IsScheduleBegun, spawner.IsAlarmed, camp.AggroVillage));
        Assert.False(camp.IsCaptured);
        Assert.Equal(5, spawns.TotalWaves);
        spawner.TriggerNextWave();

        Send(WarriorType.Archer, 1);
        Send(WarriorType.Swordsman, 2);
        Assert.True(camp.IsCaptured);
        Assert.Equal(TeamId.Team1, camp.Get<TeamMembership>()!.Team);
        Assert.True(village.IsWarriorSpawnPoint(camp.RecallDestination));
        Assert.Equal(conquests + 1, PlayerRecord.Instance.ConquestPoints);
        Assert.Null(spawner.SpawnProgress);
        Assert.Equal((1, 5), (spawns.CurrentWave, spawns.TotalWaves));
        Assert.Equal(2000, camp.Get<HealthComponent>()!.CurrentHealth);

        camp.Get<DamageReceiverComponent>()!.ApplyDamage(new(100000));
        Assert.Equal((false, false, TeamId.Enemy), (camp.IsCaptured, spawner.IsScheduleBegun, camp.State.Team));
        Assert.Equal((null, null), (camp.OwnerVillage, camp.AggroVillage));
        Assert.False(village.IsWarriorSpawnPoint(camp.RecallDestination));
        Assert.Equal((0, 2), (camp.Get<Garrison>()!.Inside.Swordsmen, camp.Get<Garrison>()!.Room.Swordsmen));
        Assert.True(camp.Get<WarriorDestination>()!.IsAvailable);
    }

    [Fact]
    public void Warriors_recalled_to_a_camp_go_home_when_it_is_lost()
    {
        var home = village.RecallDestination = Field.Destination(new(-10, 0, 3));
        foreach (var trade in Trades.All) Send(trade, 2);
        Assert.True(camp.IsCaptured);
        village.SpawnWarriors(WarriorType.Archer, Field.Destination(new(30, 0, 0)), 1);
        village.RecallIdleWarriors();
        Assert.All(village.OwnedWarriors, man => Assert.Equal(camp.RecallDestination, man.Destination));
        camp.Get<DamageReceiverComponent>()!.ApplyDamage(new(100000));
        Assert.Equal(home, village.OwnedWarriors[^1].Destination);
    }

    [Fact]
    public void A_camp_takes_no_damage_while_it_belongs_to_the_foes()
    {
        camp.Get<DamageReceiverComponent>()!.ApplyDamage(new(100000));
        Assert.Equal(100, camp.Get<HealthComponent>()!.CurrentHealth);
    }

    private void Send(WarriorType type, int amount)
    {
        village.SpawnWarriors(type, camp.Get<WarriorDestination>(), amount);
        Field.Run(6);
    }

    private sealed class Towers : IResourceProducer
    {
        public float CurrentProductionPerSecond => 0;

        public int TowerLevel { get; set; } = 2;
    }
}

using System.Numerics;
using Battlefield.Battles;
using Battlefield.Forces;
using Battlefield.Strongholds;
using Domain.Economy.Upgrades;
using Domain.Strongholds.Towers;
using Engine;
using SharedKernel.Teams;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Strongholds;

public sealed class TowerTests
{
    public TowerTests() => _ = new Field();

    [Fact]
    public void People_of_one_village_raise_a_ruin_and_then_it_is_theirs()
    {
        var (village, other) = (Field.Village(new(-8, 0, 0)), Field.Village(new(0, 0, -12), CombatTeam.Team2));
        var site = Site();
        var tower = site.Tower!;
        Assert.Equal(CombatTeam.Neutral, tower.OwnerTeam);
        Send(village, tower, 9, 1, 1);
        Assert.True(tower.IsRuin);
        Assert.Equal(village, tower.OwnerVillage);
        Send(other, tower, 1, 0, 0);
        Assert.Equal(9, tower.Inside.Builders);
        other.OwnedWarriors.Single().Owner.DestroyNow();
        Send(village, tower, 1, 0, 0);
        Assert.Equal(1, tower.Level.CurrentLevel);
        Assert.Equal((2000, 2000), (tower.Health, tower.MaxHealth));
        Assert.Equal((10, 1, 1), (tower.Inside.Builders, tower.Inside.Archers, tower.Inside.Swordsmen));
        Assert.Equal(1, village.EconomyCoordinator!.GetTotalTowerLevels());
    }

    [Fact]
    public void The_rules_of_a_battle_hold_for_its_towers()
    {
        var tower = Site(BattleTable.Of("Tutorial").CreateTowerProgression()).Tower!;
        var village = Field.Village(new(-8, 0, 0));
        for (var level = 1; level <= 3; level++)
        {
            Send(village, tower, 1, 1, 1);
            Assert.Equal((level, level == 3), (tower.Level.CurrentLevel, tower.Level.IsMaxLevel));
        }
        Assert.Equal(10000, tower.MaxHealth);
    }

    [Fact]
    public void Builders_repair_a_damaged_tower_before_any_join_its_garrison()
    {
        var village = Field.Village(new(-8, 0, 0));
        var tower = Standing(village);
        tower.TakeDamage(300);
        Send(village, tower, 2, 0, 0);
        Assert.Equal(2000, tower.Health);
        Assert.Equal(0, tower.Inside.Builders);
        Send(village, tower, 1, 0, 0);
        Assert.Equal(1, tower.Inside.Builders);
    }

    [Fact]
    public void A_falling_tower_hurts_both_sides_and_leaves_an_empty_ruin_without_owner()
    {
        var village = Field.Village(new(-20, 0, 0));
        var tower = Standing(village);
        Send(village, tower, 0, 2, 3);
        Fighter near = Field.Dummy(new(6.5f, 0, 0), 2100), friend = Field.Dummy(new(0, 0, 6), 2100, CombatTeam.Team1),
            far = Field.Dummy(new(0, 0, -8), 2100);
        List<string> news = [];
        tower.Destroyed += fallen => news.Add($"{fallen.Level.CurrentLevel} {fallen.Inside.Archers} {fallen.BlastRadius}");
        tower.TakeDamage(5000);
        Assert.Equal(["1 2 7"], news);
        Assert.Equal((100, 100, 2100), (near.Health.CurrentHealth, friend.Health.CurrentHealth, far.Health.CurrentHealth));
        Assert.True(tower.IsRuin);
        Assert.Equal((1001, 0, 0), (tower.Health, tower.Inside.Archers, tower.Inside.Swordsmen));
        Assert.Null(tower.OwnerVillage);
        Assert.Equal(TeamId.Neutral, tower.Get<TeamMembership>()!.Team);
    }

    [Fact]
    public void Towers_of_a_village_earn_more_together_and_a_ruin_nothing()
    {
        var village = Field.Village(new(-20, 0, 0));
        var (first, second) = (Standing(village), Standing(village, new(20, 0, 0)));
        Field.Run(.1f);
        var producer = first.Get<TowerResourceProducer>()!;
        Assert.Equal(.75f, producer.CurrentProductionPerSecond);
        first.Get<Garrison>()!.Restore(new(2, 0, 0));
        Assert.Equal(12, producer.CurrentProductionPerSecond);
        second.TakeDamage(5000);
        Assert.Equal(8, producer.CurrentProductionPerSecond);
        Assert.Equal(0, second.Get<TowerResourceProducer>()!.CurrentProductionPerSecond);
        var purse = village.Purse!;
        purse.ResourceGainPerSecond = 0;
        purse.SetResources(0);
        Field.Run(2);
        Assert.InRange(purse.CurrentResources, 15, 16);
    }

    [Fact]
    public void Buffs_strengthen_towers_and_wounds_stay_as_bad_as_they_were()
    {
        var village = Field.Village(new(-20, 0, 0));
        var tower = Standing(village);
        tower.TakeDamage(500);
        var wounds = 0f;
        tower.Damaged += (_, loss) => wounds += loss;
        village.VillageBuffs!.ActivateLootBuff(new("Walls", 0) { [Strength.TowerHealth] = 2, [Strength.TowerDamage] = 3, Duration = 1 });
        Assert.Equal((3000, 4000, 225), (tower.Health, tower.MaxHealth, tower.Get<ShotStats>()!.Damage));
        Field.Run(1.1f);
        Assert.Equal((1500, 2000, 75), (tower.Health, tower.MaxHealth, tower.Get<ShotStats>()!.Damage));
        Assert.Equal(0, wounds);
    }

    private static TowerSite Site(TowerProgressionCatalog? rules = null, Vector3 at = default, int level = 0)
    {
        var site = SceneObject.CreateInactive("Site").Add<TowerSite>();
        site.Transform.Position = at;
        (site.TowerTemplate, site.InitialLevel) = (new("Tower", static made => made.Add<Tower>()), level);
        if (rules is not null) site.ConfigureProgression(rules);
        site.Owner.SetActive(true);
        Field.Run(.1f);
        return site;
    }

    private static Tower Standing(Village owner, Vector3 at = default)
    {
        var tower = Site(at: at, level: 1).Tower!;
        tower.SetOwnerVillage(owner);
        return tower;
    }

    private static void Send(Village village, Tower tower, int builders, int archers, int swordsmen)
    {
        var place = tower.Get<WarriorDestination>();
        if (builders > 0) village.SpawnWarriors(WarriorType.Builder, place, builders);
        if (archers > 0) village.SpawnWarriors(WarriorType.Archer, place, archers);
        if (swordsmen > 0) village.SpawnWarriors(WarriorType.Swordsman, place, swordsmen);
        Field.Run(8);
    }
}

using System.Numerics;
using Battlefield.Forces;
using Battlefield.Match.Tables;
using Battlefield.Match.Waves;
using Battlefield.Scenes;
using Battlefield.Strongholds;
using Domain.Forces;
using Engine;
using Engine.Numerics;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Forces;

public sealed class FoeTests
{
    private readonly Field field = new();

    [Fact]
    public void A_foe_who_gets_into_the_village_hurts_it_once_and_is_gone()
    {
        var village = Field.Village(new(20, 0, 0));
        village.Add<CombatObjectiveComponent>();
        var foe = Field.Foe(Vector3.Zero, new() { AttackRange = 9 }, Field.Arrow);
        foe.SetAttributes(new(100, 10, 10, 10, 25, 8, 1, 0, 0));
        foe.SetTargetVillage(village);
        Field.Run(4);
        Assert.Equal(75, village.Get<HealthComponent>()!.CurrentHealth);
        Assert.True(foe == null);
        Assert.Empty(field.Arena.Crowd.Walkers);
    }

    [Fact]
    public void A_foe_is_gone_as_well_if_the_village_falls_before_he_gets_there()
    {
        var village = Field.Village(new(20, 0, 0));
        var foe = Field.Foe(Vector3.Zero);
        foe.SetTargetVillage(village);
        village.Get<DamageReceiverComponent>()!.ForceKillAdministrative();
        Field.Run(8);
        Assert.True(foe == null);
    }

    [Fact]
    public void A_cannon_that_shoots_at_a_man_before_the_houses_burns_none()
    {
        // The test field has no army in which the cannon could be drawn.
        using Undrawn screen = new();
        var village = Field.Village(Vector3.Zero);
        village.Add<CombatObjectiveComponent>().Target.Radius = 10;
        var man = Field.Dummy(new(9, 0, 0), team: CombatTeam.Team1);
        var cannon = BattleTemplates.Foes[RaiderKind.Cannon].Spawn(new(20, 0, 0), Quaternion.Identity, Game.Scene).Get<Enemy>()!;
        cannon.SetAttributes(new(100, 10, 45, 150, 8, 1, 4, 0, 0));
        cannon.SetTargetVillage(village);
        Field.Run(4);
        Assert.Equal((55, 100), (man.Health.CurrentHealth, village.Get<HealthComponent>()!.CurrentHealth));
    }

    [Fact]
    public void A_foe_besieges_a_tower_on_his_way_and_marches_on_when_it_has_fallen()
    {
        var village = Field.Village(new(30, 0, 0));
        var tower = Field.Building(new(10, 0, 3), radius: 2, health: 35);
        var door = new SceneObject("Door").Transform;
        door.Position = new(10, 0, 0);
        tower.SetApproachPoint(door);
        var foe = Field.Foe(Vector3.Zero);
        foe.SetTargetVillage(village);
        Field.Run(4);
        Assert.True(foe.IsAttacking);
        Assert.InRange(Angles.Between(foe.Transform.Forward, Ground.Direction(foe.Transform.Position, tower.Target.Position)), 0, 5);
        Assert.InRange(tower.Receiver.Health.Snapshot.Current, 1, 30);
        Field.Run(4);
        Assert.False(tower.Target.IsAlive);
        Assert.InRange(foe.Transform.Position.X, 12, 30);
    }

    /// <summary>They struck the air some metres before it.</summary>
    [Fact]
    public void Foes_go_up_to_a_towers_walls_and_those_behind_them_strike_as_well()
    {
        var village = Field.Village(new(40, 0, 0));
        var tower = Field.Building(new(15, 0, 0), radius: 5, health: 1e6f);
        var foes = Enumerable.Range(0, 12).Select(i => Field.Foe(new(-i / 4, 0, i % 4), new() { AttackRange = 1.8f })).ToArray();
        foreach (var foe in foes) foe.SetTargetVillage(village);
        Field.Run(6);
        Assert.All(foes, static foe => Assert.True(foe.IsAttacking));
        Assert.InRange(foes.Min(foe => tower.DistanceFrom(foe.Transform.Position)), 0, .3f);
    }

    [Fact]
    public void A_boss_who_ignores_towers_walks_past_them_and_a_mutation_fills_his_health()
    {
        var tower = Field.Building(new(10, 0, 3), radius: 2);
        var foe = Field.Foe(Vector3.Zero);
        foe.SetTargetVillage(Field.Village(new(40, 0, 0)));
        foe.Add<BossMutation>().ApplyRandomMutation([new(
            new(ForceArchetypeId.Parse("boss.raider"), "Raider", null, 2.5f, 1, 1, 1, ignoreUnits: false, ignoreStructures: true),
            Colour.White)]);
        Assert.Equal((250, 250), (foe.Fighter.Health.CurrentHealth, foe.Fighter.Health.MaxHealth));
        Field.Run(5);
        Assert.Equal(100, tower.Receiver.Health.Snapshot.Current);
        Assert.InRange(foe.Transform.Position.X, 20, 30);
    }

    [Theory]
    [InlineData(RaiderKind.Reaper)]
    [InlineData(RaiderKind.Boss)]
    [InlineData(RaiderKind.Cannon)]
    public void However_broad_a_foe_is_a_builder_gets_near_enough_to_strike_him(RaiderKind kind)
    {
        var foe = Field.Foe(Vector3.Zero, FoeRow.All.Single(row => row.Foe == kind).Style);
        var stats = WarriorRow.All.Single(static row => row.Type == WarriorType.Builder).Stats;
        Field.Warrior(new(6, 0, 0), WarriorType.Builder, stats with { Health = 1e6f, DetectionRange = 12 });
        Field.Run(5);
        Assert.InRange(foe.Fighter.Health.CurrentHealth, 0, foe.Fighter.Health.MaxHealth - 1);
    }

    [Theory]
    [InlineData(0, 5, true)]
    [InlineData(3, 5, true)]
    [InlineData(3, 2, false)]
    public void A_slinger_throws_stones_unless_his_target_is_within_melee_range(float meleeRange, float distance, bool throws)
    {
        var thrown = 0;
        var stone = new Template("Stone", made =>
        {
            made.Add<Projectile>();
            thrown++;
        });
        var foe = Field.Foe(Vector3.Zero, new() { AttackRange = 6, MeleeRange = meleeRange }, stone);
        var victim = Field.Dummy(new(distance, 0, 0), team: CombatTeam.Team1);
        Field.Run(.9f);
        Assert.Equal(90, victim.Health.CurrentHealth);
        Assert.Equal(throws ? 1 : 0, thrown);
        Assert.Equal(0, foe.Transform.Position.X, .01f);
    }

    [Theory]
    [InlineData(3, 3)]
    [InlineData(9, 4)]
    public void A_foes_sweep_hits_the_men_in_front_of_him_but_no_house_and_no_other_foe(int most, int hit)
    {
        Vector3 here = new(-20, 0, 12);
        var men = new[] { -.7f, -.2f, .3f, .8f }
            .Select(aside => Field.Dummy(here + new Vector3(aside, 0, 1.5f), team: CombatTeam.Team1, radius: .1f)).ToArray();
        var behind = Field.Dummy(here - 1.8f * Vector3.UnitZ, team: CombatTeam.Team1, radius: .1f);
        var other = Field.Dummy(here + new Vector3(0, 0, 1.9f), radius: .1f);
        var house = Field.Building(here + new Vector3(0, 0, 3), radius: 1);
        Field.Foe(here, new() { AttackRange = 2.2f, HasAoEAttack = true, MaxTargetsInArc = most });
        Field.Run(.5f);
        Assert.Equal(hit, men.Count(static man => man.Health.CurrentHealth == 90));
        Assert.Equal((100, 100, 100), (behind.Health.CurrentHealth, other.Health.CurrentHealth, house.Receiver.Health.Snapshot.Current));
    }

    [Fact]
    public void A_foe_climbs_slowly_and_goes_down_a_slope_as_fast_as_on_flat_ground()
    {
        const float twentyDegrees = .364f;
        field.Arena.Crowd.Settle(new(new(-50, -50), new(100, 100), static (x, _) => twentyDegrees * (20 - MathF.Abs(x))));
        var foe = Field.Foe(new(-20, 0, 30));
        foe.SetTargetVillage(Field.Village(new(40, 0, 30)));
        Field.Run(2);
        Assert.Equal(4, foe.Fighter.Speed, .1f);
        Field.Run(4);
        Assert.True(foe.Transform.Position.X > 1);
        Assert.Equal(5, foe.Fighter.Speed, .1f);
    }

    [Fact]
    public void A_thicket_slows_down_all_enemies_of_its_owner_who_are_in_it()
    {
        var village = Field.Village(new(40, 0, 30));
        var foe = Field.Foe(new(-20, 0, 30));
        foe.SetTargetVillage(village);
        var goal = Field.Destination(new(40, 0, 10));
        Warrior rival = Field.Warrior(new(-18, 0, 26), WarriorType.Builder), own = Field.Warrior(new(-18, 0, 34), WarriorType.Builder),
            beside = Field.Warrior(new(-18, 0, -5), WarriorType.Builder);
        foreach (var man in new[] { rival, own, beside }) man.SetTarget(goal);
        rival.SetTeam(CombatTeam.Team2);
        beside.SetTeam(CombatTeam.Team2);
        // They would fight instead of walking.
        foreach (var man in new[] { rival, own, beside }) man.BaseStats = man.BaseStats with { DetectionRange = 0 };
        Field.Run(.1f);
        var (foes, mens) = (foe.Stats.MovementSpeed, own.Stats.MovementSpeed);
        var thicket = new SceneObject("Thicket").Add<ModifierRegionComponent>();
        thicket.Transform.Position = new(-17, 0, 30);
        thicket.Configure(
            new(8, 4, Domain.Combat.ModifierRegions.RegionTargetRelation.Hostile, [new(0, .4f)]),
            SharedKernel.Teams.TeamId.Team1, Domain.Combat.Identity.CombatTraitId.Unit);
        Field.Run(.1f);
        Fighter[] all = [foe.Fighter, rival.Fighter, own.Fighter, beside.Fighter];
        Assert.Equal([.4f * foes, .4f * mens, mens, mens], all.Select(static one => one.Walker.Speed));
    }
}

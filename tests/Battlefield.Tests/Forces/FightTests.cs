using System.Numerics;
using Battlefield.Forces;
using Engine;
using Varrow.EngineRuntime;

namespace Battlefield.Tests.Forces;

public sealed class FightTests
{
    private readonly Field field = new();

    [Fact]
    public void A_warrior_strikes_while_he_backs_away_from_a_close_foe()
    {
        var foe = Field.Dummy(new(.4f, 0, 0), radius: .15f);
        var builder = Field.Warrior(Vector3.Zero, WarriorType.Builder, radius: .15f);
        Field.Run(.2f);
        Assert.InRange(builder.Transform.Position.X, -1, -.08f);
        Assert.Equal(100, foe.Health.CurrentHealth);
        Field.Run(.2f);
        Assert.Equal(85, foe.Health.CurrentHealth);
    }

    [Fact]
    public void A_swordsmans_sweep_hits_four_foes_in_front_of_him_and_nobody_else()
    {
        Vector3 here = new(20, 0, -15);
        var before = new[] { 0, 25, -25, 50, -50 }.Select(degrees => Field.Dummy(here + At(degrees, degrees == 0 ? 1 : 1.2f), radius: .1f)).ToArray();
        Fighter[] spared =
        [
            Field.Dummy(here + At(75, 1.2f), radius: .1f), Field.Dummy(here + At(180, 1.3f), radius: .1f),
            Field.Dummy(here + At(-10, 2), radius: .1f), Field.Dummy(here + At(12, 1.4f), radius: .1f, team: CombatTeam.Team1),
        ];
        Field.Warrior(here, WarriorType.Swordsman, new() { AttackRange = 1.5f });
        Field.Run(.5f);
        Assert.Equal([85, 85, 85, 85, 100], before.Select(foe => foe.Health.CurrentHealth).Order());
        Assert.All(spared, one => Assert.Equal(100, one.Health.CurrentHealth));
    }

    [Fact]
    public void An_archer_leads_his_shot_and_his_village_is_paid_once_for_the_kill()
    {
        var village = Field.Village(new(-20, 0, 0), gold: 0);
        village.Purse!.ResourceGainPerSecond = 0;
        var foe = Field.Dummy(new(12, 0, -6), health: 14);
        foe.Walker.SendTo(new(12, 0, 30));
        var miss = float.PositiveInfinity;
        var arrow = new Template("Arrow", made => made.Add<Projectile>().ImpactOccurred +=
            at => miss = Ground.Distance(at.ToVector(), foe.Transform.Position));
        var archer = Field.Warrior(Vector3.Zero, WarriorType.Archer, new() { AttackRange = 15, DetectionRange = 15 }, projectile: arrow);
        archer.SetOwnerVillage(village);
        Field.Run(1.2f);
        Assert.InRange(miss, 0, .5f);
        Assert.True(foe.IsDead);
        Assert.Equal(14, village.Purse.CurrentResources);
    }

    [Fact]
    public void A_blow_at_a_fallen_target_is_heard_but_does_no_damage()
    {
        List<GameplayFeedbackEventType> heard = [];
        void Hear(GameplayFeedbackEvent told) => heard.Add(told.Type);
        var foe = Field.Dummy(new(.9f, 0, 0), health: 10);
        Field.Warrior(Vector3.Zero, WarriorType.Builder);
        GameplayFeedbackEvents.Raised += Hear;
        Field.Run(.1f);
        foe.Target.Receiver.ForceKillAdministrative();
        Field.Run(.4f);
        GameplayFeedbackEvents.Raised -= Hear;
        Assert.Equal([GameplayFeedbackEventType.SwordAttack], heard);
    }

    [Fact]
    public void A_warrior_ignores_an_unreachable_foe_and_goes_on()
    {
        foreach (var side in new[] { -2, 2 }) field.Arena.Crowd.Ground.Close(new(8, side), new(8, 2));
        foreach (var end in new[] { 4, 12 }) field.Arena.Crowd.Ground.Close(new(end, 0), new(2, 6));
        Field.Dummy(new(8, 0, 0));
        var builder = Field.Warrior(Vector3.Zero, WarriorType.Builder);
        builder.SetTarget(Field.Destination(new(25, 0, 0)));
        Field.Run(9);
        Assert.Equal(25, builder.Transform.Position.X, 1f);
        var other = Field.Dummy(new(25, 0, 5));
        Field.Run(3);
        Assert.InRange(other.Health.CurrentHealth, 0, 85);
    }

    [Fact]
    public void A_camp_that_falls_only_to_orders_is_passed_by_and_stormed_by_those_sent_there()
    {
        var camp = Field.Building(new(0, 0, 3), radius: 1, team: CombatTeam.Enemy);
        camp.Configure(null, initiallyAttackable: true, requiresExplicitOrder: true);
        var passing = Field.Warrior(new(-5, 0, 0), WarriorType.Builder);
        passing.SetTarget(Field.Destination(new(20, 0, 0)));
        Field.Run(2);
        Assert.Equal(100, camp.Receiver.Health.Snapshot.Current);
        passing.SetTarget(camp.Add<WarriorDestination>());
        Field.Run(4);
        Assert.InRange(camp.Receiver.Health.Snapshot.Current, 0, 99);
    }

    [Fact]
    public void A_warrior_storms_a_hostile_tower_on_his_way()
    {
        var tower = Field.Building(new(0, 0, 3), radius: 1, team: CombatTeam.Team2);
        Field.Warrior(new(-5, 0, 0), WarriorType.Swordsman).SetTarget(Field.Destination(new(30, 0, 0)));
        Field.Run(4);
        Assert.InRange(tower.Receiver.Health.Snapshot.Current, 0, 99);
    }

    /// <summary>He backed away from the walls, as from a man who comes too near.</summary>
    [Fact]
    public void A_swordsman_goes_up_to_a_towers_walls_and_stays_there()
    {
        var tower = Field.Building(new(10, 0, 0), radius: 5, health: 1e6f, team: CombatTeam.Team2);
        var swordsman = Field.Warrior(Vector3.Zero, WarriorType.Swordsman, new() { AttackRange = 1.8f });
        Field.Run(4);
        Assert.True(swordsman.Get<Fighter>()!.IsAttacking);
        Assert.InRange(tower.DistanceFrom(swordsman.Transform.Position), 0, .3f);
    }

    [Fact]
    public void An_archer_sent_to_a_camp_shoots_at_passing_raiders_but_never_follows_them()
    {
        var camp = Field.Building(new(35, 0, 0), radius: 1, team: CombatTeam.Enemy);
        camp.Configure(null, initiallyAttackable: false, requiresExplicitOrder: true);
        var archer = Field.Warrior(Vector3.Zero, WarriorType.Archer, new() { AttackRange = 11, DetectionRange = 12 }, projectile: Field.Arrow);
        archer.SetTarget(camp.Add<WarriorDestination>());
        var raider = Field.Dummy(new(20, 0, 4), health: 1000);
        raider.Walker.Speed = 3.6f;
        raider.Walker.SendTo(new(-45, 0, 4));
        Field.Run(18);
        Assert.InRange(raider.Health.CurrentHealth, 0, 950);
        Assert.Equal(35, archer.Transform.Position.X, 2f);
        var slinger = Field.Dummy(archer.Transform.Position + new Vector3(0, 0, 11.8f));
        Field.Run(4);
        Assert.InRange(slinger.Health.CurrentHealth, 0, 90);
    }

    [Fact]
    public void Archers_who_back_away_dont_lead_a_swordsman_off_his_way()
    {
        WarriorStats shy = new() { Health = 1000, AttackRange = 11, DetectionRange = 12, RetreatDistance = 3 };
        foreach (var side in new[] { 4, 6 })
            Field.Warrior(new(5, 0, side), WarriorType.Archer, shy, projectile: Field.Arrow).SetTeam(CombatTeam.Team2);
        var swordsman = Field.Warrior(Vector3.Zero, WarriorType.Swordsman, new() { Health = 1000, AttackRange = 1.8f });
        swordsman.SetTarget(Field.Destination(new(35, 0, 0)));
        Field.Run(7);
        Assert.Equal(35, swordsman.Transform.Position.X, 4f);
    }

    [Fact]
    public void The_same_start_and_the_same_orders_lead_to_the_same_end()
    {
        Assert.Equal(Fight(), Fight());

        static string Fight()
        {
            _ = new Field();
            var village = Field.Village(new(-45, 0, 0));
            for (var i = 0; i < 36; i++)
            {
                var type = (WarriorType)(i % 3);
                WarriorStats stats = new() { AttackRange = type == WarriorType.Archer ? 11 : 1.7f, Health = 60 + i };
                Field.Warrior(new(-8 - i / 6, 0, i % 6), type, stats, projectile: type == WarriorType.Archer ? Field.Arrow : null)
                    .SetTarget(Field.Destination(new(40, 0, 0)));
                Field.Foe(new(8 + i / 6, 0, i % 6), new() { AttackRange = 1.8f }).SetTargetVillage(village);
            }
            Field.Run(10);
            return string.Join('\n', Find.All<Fighter>().Select(static who => $"{who.Health.CurrentHealth} at {who.Transform.Position}"));
        }
    }

    [Fact]
    public void The_fallen_make_room_at_once_and_lie_for_a_while()
    {
        var builder = Field.Warrior(Vector3.Zero, WarriorType.Builder);
        builder.TakeDamage(1000);
        Assert.True(builder.IsDead);
        Assert.Empty(field.Arena.Crowd.Walkers);
        Field.Run(2.4f);
        Assert.True(builder != null);
        Field.Run(.3f);
        Assert.True(builder == null);
    }

    private static Vector3 At(float degrees, float distance)
    {
        var (sine, cosine) = MathF.SinCos(degrees * MathF.PI / 180);
        return new Vector3(cosine, 0, sine) * distance;
    }
}

using Domain.Combat.Attacks;
using Domain.Combat.Identity;
using SharedKernel.Identifiers;
using static Domain.Combat.Attacks.AttackDelivery;
using static Domain.Combat.Attacks.ScheduledAttackState;

namespace Domain.Tests.Combat;

public class AttackTests
{
    private static readonly RuntimeEntityId Target = new(2);
    private static readonly CombatAttackProfile Archer = new(10, 4, 2, true, false);

    [Theory]
    [InlineData(2, true, false, 5, Projectile, 10)]
    [InlineData(2, true, false, 2, Direct, 4)]
    [InlineData(2, true, true, 5, Projectile, 10)]
    [InlineData(2, true, true, 2, MeleeArc, 4)]
    [InlineData(0, true, true, 50, MeleeArc, 4)]
    [InlineData(0, true, false, 0, Projectile, 10)]
    [InlineData(0, false, false, 50, Direct, 4)]
    [InlineData(2, false, true, 50, MeleeArc, 4)]
    public void Distance_and_skill_decide_how_a_unit_attacks(
        double reach, bool shoots, bool sweeps, double distance, AttackDelivery delivery, double damage) =>
        Assert.Equal(new(delivery, damage), AttackDecisionPolicy.Decide(new(10, 4, reach, shoots, sweeps), distance));

    [Fact]
    public void A_planned_attack_lands_at_its_time_or_not_at_all()
    {
        var plan = Plan();
        ScheduledAttackState At(double now, bool acts = true, ulong target = 2, bool hurts = true) =>
            ScheduledAttackController.Evaluate(plan, now, acts, new(target), hurts);

        Assert.Equal((Projectile, 3, true), (plan.Delivery, plan.ProjectileCount, plan.ConsumesCooldown));
        Assert.Equal((Direct, 0), (Plan(distance: 1).Delivery, Plan(distance: 1).ProjectileCount));
        Assert.Equal(
            [Pending, Pending, Execute, Cancelled, Cancelled, Cancelled],
            [At(8), At(8, false, 9, false), At(9), At(9, acts: false), At(9, target: 3), At(9, hurts: false)]);
        Refused.For("nowSeconds", () => At(-1));
    }

    [Fact]
    public void Plans_that_make_no_sense_are_refused()
    {
        Refused.For(
            "attackId", "An attack ID is required.",
            () => RangedAttackController.Plan(default, default, default, default, null!, -1, 0, -1));
        Refused.For("attackerId", "An attacker ID is required.", () => Plan(attacker: 0));
        Refused.For("targetId", "A distinct target ID is required.", () => Plan(attacker: 2, count: 0));
        Refused.For("projectileCount", () => Plan(count: 0, at: -1));
        Refused.For("executeAtSeconds", () => Plan(distance: -1, at: double.NaN));
        Refused.For("distance", () => Plan(distance: -1));
        Refused.For("profile", () => AttackDecisionPolicy.Decide(null!, -1));
        Refused.For("meleeDamage", () => new CombatAttackProfile(0, -1, -1, true, true));
    }

    [Theory]
    [InlineData(1, 1.5, 3, WarriorSpacingIntent.Retreat, true)]
    [InlineData(2, 1.5, 3, WarriorSpacingIntent.Hold, true)]
    [InlineData(3, 1.5, 3, WarriorSpacingIntent.Hold, true)]
    [InlineData(4, 1.5, 3, WarriorSpacingIntent.Approach, false)]
    [InlineData(4, 5, 3, WarriorSpacingIntent.Retreat, false)]
    public void A_warrior_keeps_his_distance(
        double distance, double retreat, double range, WarriorSpacingIntent spacing, bool attacks)
    {
        Assert.Equal(new(spacing, attacks), WarriorEngagementPolicy.Decide(distance, retreat, range));
        Refused.For("retreatDistance", () => WarriorEngagementPolicy.Decide(distance, -1, -1));
    }

    private static AttackPlan Plan(ulong attacker = 1, double distance = 5, int count = 3, double at = 9) =>
        RangedAttackController.Plan(
            new("arrow"), attacker == 0 ? default : new(attacker), default, Target, Archer, distance, count, at);
}

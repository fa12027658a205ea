using Domain.Combat.Attacks;
using static Domain.Combat.Attacks.AttackDelivery;

namespace Domain.Tests.Combat;

public class AttackTests
{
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
    public void Skills_that_make_no_sense_are_refused()
    {
        Refused.For("distance", () => AttackDecisionPolicy.Decide(new(10, 4, 2, true, false), -1));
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
}

namespace Domain.Combat.Attacks;

/// <summary>Keeps a warrior at the distance from which he fights best. He also attacks while he backs away.</summary>
public static class WarriorEngagementPolicy
{
    public static WarriorEngagementDecision Decide(double distance, double retreatDistance, double attackRange)
    {
        Require.NotNegative(distance);
        Require.NotNegative(retreatDistance);
        Require.NotNegative(attackRange);
        var inRange = distance <= attackRange;
        var spacing =
            distance <= retreatDistance ? WarriorSpacingIntent.Retreat
            : inRange ? WarriorSpacingIntent.Hold
            : WarriorSpacingIntent.Approach;
        return new(spacing, inRange);
    }
}

public readonly record struct WarriorEngagementDecision(WarriorSpacingIntent Spacing, bool ShouldAttack);

public enum WarriorSpacingIntent
{
    Retreat = 0,
    Hold = 1,
    Approach = 2,
}

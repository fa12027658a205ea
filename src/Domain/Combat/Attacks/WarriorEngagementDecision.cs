namespace Domain.Combat.Attacks;

public readonly record struct WarriorEngagementDecision(WarriorSpacingIntent Spacing, bool ShouldAttack);

namespace Domain.Combat.Attacks;

public enum WarriorSpacingIntent
{
    Retreat = 0,
    Hold = 1,
    Approach = 2,
}

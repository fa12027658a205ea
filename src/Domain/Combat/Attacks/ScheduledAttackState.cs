namespace Domain.Combat.Attacks;

public enum ScheduledAttackState
{
    Pending = 0,
    Execute = 1,
    Cancelled = 2,
}

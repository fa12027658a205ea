namespace Domain.Combat.Health;

public enum HealthRejectionReason
{
    None = 0,
    InvalidAmount = 1,
    TargetDead = 2,
    TargetAlive = 3,
    NoCapacity = 4,
}

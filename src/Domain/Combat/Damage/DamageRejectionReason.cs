namespace Domain.Combat.Damage;

public enum DamageRejectionReason
{
    None = 0,
    InvalidAmount = 1,
    TargetDead = 2,
    MissingTarget = 3,
}

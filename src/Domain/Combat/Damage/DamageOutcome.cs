namespace Domain.Combat.Damage;

public enum DamageOutcome
{
    Uninitialized = 0,
    Rejected = 1,
    Evaded = 2,
    Absorbed = 3,
    Applied = 4,
    Lethal = 5,
}

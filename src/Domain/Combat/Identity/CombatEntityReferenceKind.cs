namespace Domain.Combat.Identity;

public enum CombatEntityReferenceKind
{
    None = 0,
    Scene = 1,
    Runtime = 2,
}

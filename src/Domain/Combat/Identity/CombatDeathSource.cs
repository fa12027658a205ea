namespace Domain.Combat.Identity;

/// <summary>What ended a life: a blow, or the game itself.</summary>
public enum CombatDeathSource
{
    Attack = 0,
    Administrative = 1,
}

namespace Domain.Combat.Artillery;

/// <summary>What players see and hear of an attack. The numbers are shared with what presents it.</summary>
public enum CombatFeedback
{
    ArcherAttack = 10,
    ArtilleryStrike = 12,
    ProjectileImpact = 13,
}

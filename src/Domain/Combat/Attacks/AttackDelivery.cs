namespace Domain.Combat.Attacks;

/// <summary>How a blow reaches its target.</summary>
public enum AttackDelivery
{
    Direct = 1,
    Projectile = 2,

    /// <summary>A sweep that hits everyone in reach.</summary>
    MeleeArc = 3,
}

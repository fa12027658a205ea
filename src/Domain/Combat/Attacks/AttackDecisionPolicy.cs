namespace Domain.Combat.Attacks;

/// <summary>Chooses between shooting, sweeping and striking.</summary>
public static class AttackDecisionPolicy
{
    /// <summary>A shooter with a melee reach shoots beyond it; one without it always shoots, unless he sweeps.</summary>
    public static AttackDecision Decide(CombatAttackProfile profile, double distance)
    {
        ArgumentNullException.ThrowIfNull(profile);
        Require.NotNegative(distance);
        var beyondReach = profile.MeleeRange > 0 && distance > profile.MeleeRange;
        var shoots = profile.HasProjectileCapability && (beyondReach || (profile.MeleeRange == 0 && !profile.UsesAreaMelee));
        return shoots
            ? new(AttackDelivery.Projectile, profile.NormalDamage)
            : new(profile.UsesAreaMelee ? AttackDelivery.MeleeArc : AttackDelivery.Direct, profile.MeleeDamage);
    }
}

public readonly record struct AttackDecision(AttackDelivery Delivery, double Damage);

/// <summary>How a blow reaches its target.</summary>
public enum AttackDelivery
{
    Direct = 1,
    Projectile = 2,

    /// <summary>A sweep that hits everyone in reach.</summary>
    MeleeArc = 3,
}

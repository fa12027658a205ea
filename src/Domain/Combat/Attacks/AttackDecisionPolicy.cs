namespace Domain.Combat.Attacks;

/// <summary>Chooses between a shot, a sweep and a blow at one target.</summary>
public static class AttackDecisionPolicy
{
    /// <summary>A shooter with a melee range shoots at targets beyond it. One without a melee range always shoots, unless he sweeps.</summary>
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

/// <summary>The way in which an attack reaches its target.</summary>
public enum AttackDelivery
{
    Direct = 1,
    Projectile = 2,

    /// <summary>A sweep that hits all foes in reach.</summary>
    MeleeArc = 3,
}

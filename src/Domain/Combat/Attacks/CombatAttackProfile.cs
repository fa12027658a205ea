namespace Domain.Combat.Attacks;

/// <summary>How a unit can attack.</summary>
public sealed class CombatAttackProfile
{
    public CombatAttackProfile(
        double normalDamage, double meleeDamage, double meleeRange, bool hasProjectileCapability, bool usesAreaMelee)
    {
        Require.NotNegative(normalDamage);
        Require.NotNegative(meleeDamage);
        Require.NotNegative(meleeRange);
        (NormalDamage, MeleeDamage, MeleeRange) = (normalDamage, meleeDamage, meleeRange);
        (HasProjectileCapability, UsesAreaMelee) = (hasProjectileCapability, usesAreaMelee);
    }

    /// <summary>Damage of a projectile.</summary>
    public double NormalDamage { get; }

    public double MeleeDamage { get; }

    /// <summary>Distance within which a shooter strikes instead of shooting; at 0 he never does.</summary>
    public double MeleeRange { get; }

    public bool HasProjectileCapability { get; }

    public bool UsesAreaMelee { get; }
}

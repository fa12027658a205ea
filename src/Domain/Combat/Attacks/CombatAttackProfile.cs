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

    /// <summary>What a projectile does.</summary>
    public double NormalDamage { get; }

    public double MeleeDamage { get; }

    /// <summary>How near a shooter lets foes come before he strikes. Zero never strikes.</summary>
    public double MeleeRange { get; }

    public bool HasProjectileCapability { get; }

    public bool UsesAreaMelee { get; }
}

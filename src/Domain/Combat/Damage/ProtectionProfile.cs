namespace Domain.Combat.Damage;

/// <summary>A target's armour and evasion. The default value protects from nothing.</summary>
public readonly record struct ProtectionProfile
{
    public ProtectionProfile(float armor, float evasion)
    {
        if (armor is not (>= 0 and <= 1))
            throw new ArgumentOutOfRangeException(nameof(armor), "Armor must be finite and in [0,1].");
        if (evasion is not (>= 0 and <= 1))
            throw new ArgumentOutOfRangeException(nameof(evasion), "Evasion must be finite and in [0,1].");
        (Armor, Evasion) = (armor, evasion);
    }

    /// <summary>Share of the damage that is taken off.</summary>
    public float Armor { get; }

    /// <summary>Probability that an attack misses, if it can be evaded.</summary>
    public float Evasion { get; }

    public override int GetHashCode() => FieldHash.Of(Armor.GetHashCode(), Evasion.GetHashCode());
}

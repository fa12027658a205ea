namespace Domain.Combat.Damage;

/// <summary>What stands between a blow and a target's health. The default one protects from nothing.</summary>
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

    /// <summary>The share of the damage that is taken off.</summary>
    public float Armor { get; }

    /// <summary>How likely a blow that can be evaded misses.</summary>
    public float Evasion { get; }

    public override int GetHashCode() => FieldHash.Of(Armor.GetHashCode(), Evasion.GetHashCode());
}

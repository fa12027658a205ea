using System.Runtime.CompilerServices;

namespace Domain.Forces;

/// <summary>The strength of a kind of fighter.</summary>
public readonly record struct ForceStats
{
    public ForceStats(
        float maximumHealth,
        float attackDamage,
        float unitDamage,
        float structureDamage,
        float villageDamage,
        float movementSpeed,
        float attackPeriod,
        float armor,
        float evasion)
    {
        MaximumHealth = Stat(maximumHealth);
        AttackDamage = Stat(attackDamage);
        UnitDamage = Stat(unitDamage);
        StructureDamage = Stat(structureDamage);
        VillageDamage = Stat(villageDamage);
        MovementSpeed = Stat(movementSpeed);
        AttackPeriod = Stat(attackPeriod);
        Armor = Probability(armor);
        Evasion = Probability(evasion);
    }

    public float MaximumHealth { get; }

    public float AttackDamage { get; }

    /// <summary>Damage of a blow to warriors.</summary>
    public float UnitDamage { get; }

    /// <summary>Damage of a blow to towers.</summary>
    public float StructureDamage { get; }

    public float VillageDamage { get; }

    public float MovementSpeed { get; }

    /// <summary>Seconds between attacks.</summary>
    public float AttackPeriod { get; }

    public float Armor { get; }

    public float Evasion { get; }

    public override int GetHashCode() => FieldHash.Of(
        MaximumHealth.GetHashCode(), AttackDamage.GetHashCode(), UnitDamage.GetHashCode(), StructureDamage.GetHashCode(),
        VillageDamage.GetHashCode(), MovementSpeed.GetHashCode(), AttackPeriod.GetHashCode(), Armor.GetHashCode(),
        Evasion.GetHashCode());

    private static float Stat(float value, [CallerArgumentExpression(nameof(value))] string name = "")
    {
        Require.NotNegative(value, "A force stat must be finite and non-negative.", name);
        return value;
    }

    private static float Probability(float value, [CallerArgumentExpression(nameof(value))] string name = "") =>
        Stat(value, name) <= 1
            ? value
            : throw new ArgumentOutOfRangeException(name, "A defensive probability must be between zero and one.");
}

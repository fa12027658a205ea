using System.Runtime.CompilerServices;

namespace Domain.Forces;

/// <summary>The differences between a mutated boss and others of its kind.</summary>
public sealed class BossMutationDefinition
{
    public BossMutationDefinition(
        ForceArchetypeId id,
        string name,
        string? description,
        float healthMultiplier,
        float attackDamageMultiplier,
        float movementSpeedMultiplier,
        float attackPeriodMultiplier,
        bool ignoreUnits,
        bool ignoreStructures)
    {
        if (id.IsEmpty) throw new ArgumentException("A mutation ID cannot be empty.", nameof(id));
        if (string.IsNullOrWhiteSpace(name)) throw new ArgumentException("A mutation name is required.", nameof(name));
        (Id, Name, Description) = (id, name, description ?? "");
        HealthMultiplier = Multiplier(healthMultiplier);
        AttackDamageMultiplier = Multiplier(attackDamageMultiplier);
        MovementSpeedMultiplier = Multiplier(movementSpeedMultiplier);
        AttackPeriodMultiplier = Multiplier(attackPeriodMultiplier);
        (IgnoreUnits, IgnoreStructures) = (ignoreUnits, ignoreStructures);
    }

    public ForceArchetypeId Id { get; }

    public string Name { get; }

    public string Description { get; }

    public float HealthMultiplier { get; }

    public float AttackDamageMultiplier { get; }

    public float MovementSpeedMultiplier { get; }

    /// <summary>A factor above 1 makes attacks slower.</summary>
    public float AttackPeriodMultiplier { get; }

    public bool IgnoreUnits { get; }

    public bool IgnoreStructures { get; }

    private static float Multiplier(float value, [CallerArgumentExpression(nameof(value))] string name = "")
    {
        Require.Positive(value, "A mutation multiplier must be finite and positive.", name);
        return value;
    }
}

/// <summary>Applies a boss's mutation to its strength.</summary>
public static class BossMutationPolicy
{
    public const float MaximumMovementSpeedMultiplier = 2;

    public static ForceStats Apply(ForceStats source, BossMutationDefinition mutation)
    {
        ArgumentNullException.ThrowIfNull(mutation);
        return new(
            maximumHealth: source.MaximumHealth * mutation.HealthMultiplier,
            attackDamage: source.AttackDamage * mutation.AttackDamageMultiplier,
            unitDamage: mutation.IgnoreUnits ? 0 : source.UnitDamage * mutation.AttackDamageMultiplier,
            structureDamage: mutation.IgnoreStructures ? 0 : source.StructureDamage * mutation.AttackDamageMultiplier,
            villageDamage: source.VillageDamage,
            movementSpeed: source.MovementSpeed * MathF.Min(mutation.MovementSpeedMultiplier, MaximumMovementSpeedMultiplier),
            attackPeriod: source.AttackPeriod * mutation.AttackPeriodMultiplier,
            armor: source.Armor,
            evasion: source.Evasion);
    }
}

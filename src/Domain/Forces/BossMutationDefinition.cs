using System.Runtime.CompilerServices;

namespace Domain.Forces;

/// <summary>What sets a mutated boss apart from its kind.</summary>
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

    /// <summary>Above one makes attacks slower.</summary>
    public float AttackPeriodMultiplier { get; }

    public bool IgnoreUnits { get; }

    public bool IgnoreStructures { get; }

    private static float Multiplier(float value, [CallerArgumentExpression(nameof(value))] string name = "")
    {
        Require.Positive(value, "A mutation multiplier must be finite and positive.", name);
        return value;
    }
}

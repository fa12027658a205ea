using SharedKernel.Identifiers;

namespace Application.Abilities;

/// <summary>The abilities of a match.</summary>
public static class AbilityCatalog
{
    /// <summary>Shells fall where the player aims.</summary>
    public static AbilityDefinition Artillery { get; } = Define("artillery-strike", cooldownSeconds: 60);

    /// <summary>Thorns on the ground slow down the enemies who walk there.</summary>
    public static AbilityDefinition Thicket { get; } = Define("thicket", cooldownSeconds: 45);

    public static IReadOnlyList<AbilityDefinition> All { get; } = Array.AsReadOnly([Artillery, Thicket]);

    private static AbilityDefinition Define(string name, double cooldownSeconds) =>
        new(CatalogId.Parse($"ability.{name}"), cooldownSeconds, targetingRadius: 10, CatalogId.Parse($"effect.{name}"));
}

/// <summary>One ability that players can use in a match.</summary>
public sealed class AbilityDefinition
{
    public AbilityDefinition(CatalogId id, double cooldownSeconds, double targetingRadius, CatalogId effectId)
    {
        if (id.IsEmpty) throw new ArgumentException("An ability ID is required.", nameof(id));
        if (!double.IsFinite(cooldownSeconds)) throw new ArgumentOutOfRangeException(nameof(cooldownSeconds));
        if (!double.IsFinite(targetingRadius) || targetingRadius < 0)
            throw new ArgumentOutOfRangeException(nameof(targetingRadius));
        if (effectId.IsEmpty) throw new ArgumentException("An effect ID is required.", nameof(effectId));
        (Id, CooldownSeconds, TargetingRadius, EffectId) = (id, Math.Max(0, cooldownSeconds), targetingRadius, effectId);
    }

    public CatalogId Id { get; }

    public double CooldownSeconds { get; }

    public double TargetingRadius { get; }

    /// <summary>Id of what the ability does to the world.</summary>
    public CatalogId EffectId { get; }

    /// <summary>Returns the definitions by their ids. Throws if an id occurs twice.</summary>
    internal static IReadOnlyDictionary<CatalogId, AbilityDefinition> ById(IEnumerable<AbilityDefinition> definitions)
    {
        ArgumentNullException.ThrowIfNull(definitions);
        var byId = new Dictionary<CatalogId, AbilityDefinition>();
        foreach (var definition in definitions)
        {
            if (definition is null) throw new ArgumentException("Ability definitions cannot contain null.", nameof(definitions));
            if (!byId.TryAdd(definition.Id, definition))
                throw new ArgumentException("Ability definitions must have unique IDs.", nameof(definitions));
        }
        return byId.AsReadOnly();
    }
}

using SharedKernel.Identifiers;

namespace Application.Abilities;

/// <summary>The abilities of a match.</summary>
public static class AbilityCatalog
{
    /// <summary>Shells fall on the ground aimed at.</summary>
    public static AbilityDefinition Artillery { get; } = Define("artillery-strike", cooldownSeconds: 60);

    /// <summary>Thorns grow where enemies walk and slow them down.</summary>
    public static AbilityDefinition Thicket { get; } = Define("thicket", cooldownSeconds: 45);

    public static IReadOnlyList<AbilityDefinition> All { get; } = Array.AsReadOnly([Artillery, Thicket]);

    private static AbilityDefinition Define(string name, double cooldownSeconds) =>
        new(CatalogId.Parse($"ability.{name}"), cooldownSeconds, targetingRadius: 10, CatalogId.Parse($"effect.{name}"));
}

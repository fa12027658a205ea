using SharedKernel.Identifiers;

namespace Application.Abilities;

/// <summary>How long one ability still rests. <c>Fill01</c> is one right after its use and nought when it is ready.</summary>
public sealed record AbilityCooldownReadModel(
    CatalogId AbilityId, double ConfiguredCooldownSeconds, double RemainingCooldownSeconds, double Fill01, bool IsReady);

using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>An ability that can be tried.</summary>
public sealed record HarnessAbilityOption(CatalogId AbilityId, bool IsReady);

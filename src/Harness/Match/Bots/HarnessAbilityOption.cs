using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>An ability that a bot can use.</summary>
public sealed record HarnessAbilityOption(CatalogId AbilityId, bool IsReady);

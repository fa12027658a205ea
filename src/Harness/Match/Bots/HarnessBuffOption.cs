using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>A buff on offer.</summary>
public sealed record HarnessBuffOption(CatalogId BuffId, long Cost);

using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>A buff that can be bought.</summary>
public sealed record HarnessBuffOption(CatalogId BuffId, long Cost);

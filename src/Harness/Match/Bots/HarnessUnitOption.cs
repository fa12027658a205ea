using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>Warriors on offer, one by one or as many as usually go together.</summary>
public sealed record HarnessUnitOption(CatalogId UnitId, long SingleCost, int PreferredBatchSize, long PreferredBatchCost);

using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>A kind of warrior that can be recruited, singly or in a batch of the usual size.</summary>
public sealed record HarnessUnitOption(CatalogId UnitId, long SingleCost, int PreferredBatchSize, long PreferredBatchCost);

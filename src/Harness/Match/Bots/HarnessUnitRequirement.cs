using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>Number of warriors of one trade that a place still takes.</summary>
public sealed record HarnessUnitRequirement(CatalogId UnitId, int Remaining)
{
    public int Remaining { get; } = Math.Max(Remaining, 0);
}

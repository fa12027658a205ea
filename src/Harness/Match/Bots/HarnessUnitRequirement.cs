using SharedKernel.Identifiers;

namespace Harness.Match;

/// <summary>How many of a trade a place still takes.</summary>
public sealed record HarnessUnitRequirement(CatalogId UnitId, int Remaining)
{
    public int Remaining { get; } = Math.Max(Remaining, 0);
}

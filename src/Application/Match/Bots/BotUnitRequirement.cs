/*
 * Pairs a unit ID with the number still needed, refusing an empty ID or a negative number; 0 is
 * allowed and stands for a need already met.
 */
using SharedKernel.Identifiers;

namespace Application.Match.Bots;

/// <summary>How many warriors of one kind a place still needs.</summary>
public sealed class BotUnitRequirement
{
    public BotUnitRequirement(CatalogId unitId, int remainingCount)
    {
        if (unitId.IsEmpty) throw new ArgumentException("A unit requirement needs an ID.", nameof(unitId));
        ArgumentOutOfRangeException.ThrowIfNegative(remainingCount);
        (UnitId, RemainingCount) = (unitId, remainingCount);
    }

    public CatalogId UnitId { get; }

    public int RemainingCount { get; }
}

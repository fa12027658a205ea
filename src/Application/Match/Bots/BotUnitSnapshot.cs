using SharedKernel.Identifiers;

namespace Application.Match.Bots;

/// <summary>One kind of warrior that a bot can recruit, and what a batch of each size costs.</summary>
public sealed class BotUnitSnapshot
{
    internal const long Unaffordable = long.MaxValue;

    private readonly long[] costsByCount;

    /// <summary>Warriors that cost nothing.</summary>
    public BotUnitSnapshot(CatalogId unitId, int affordableCount)
        : this(unitId, affordableCount, new long[Math.Max(1, affordableCount + 1)])
    {
    }

    public BotUnitSnapshot(CatalogId unitId, int affordableCount, IEnumerable<long> costsByCount)
    {
        if (unitId.IsEmpty) throw new ArgumentException("A bot unit requires an ID.", nameof(unitId));
        ArgumentOutOfRangeException.ThrowIfNegative(affordableCount);
        ArgumentNullException.ThrowIfNull(costsByCount);
        this.costsByCount = [.. costsByCount];
        if (this.costsByCount is not [0, ..])
            throw new ArgumentException("Batch costs must start with zero.", nameof(costsByCount));
        (UnitId, AffordableCount) = (unitId, affordableCount);
    }

    public CatalogId UnitId { get; }

    /// <summary>How many the bot could pay for at once.</summary>
    public int AffordableCount { get; }

    /// <summary>What a batch costs. One outside the table is more than anyone has.</summary>
    public long CostFor(int count) => count >= 0 && count < costsByCount.Length ? costsByCount[count] : Unaffordable;
}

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

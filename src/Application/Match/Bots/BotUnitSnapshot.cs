using SharedKernel.Identifiers;

namespace Application.Match.Bots;

/// <summary>One kind of warrior that a bot can recruit, and what a batch of each size costs.</summary>
public sealed class BotUnitSnapshot
{
    internal const long Unaffordable = long.MaxValue;

    private readonly long[] costsByCount;

    /// <summary>Describes warriors that cost nothing.</summary>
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

    /// <summary>Most warriors that the bot could pay for at once.</summary>
    public int AffordableCount { get; }

    /// <summary>Returns the price of a batch. Sizes outside the table cost more than any player has.</summary>
    public long CostFor(int count) => count >= 0 && count < costsByCount.Length ? costsByCount[count] : Unaffordable;
}

/// <summary>Number of warriors of one kind that a place still needs.</summary>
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

using SharedKernel.Identifiers;

namespace Domain.Economy.Loot;

/// <summary>One of the rewards that a player may choose.</summary>
public readonly record struct RewardOption
{
    public RewardOption(CatalogId rewardId, long amount)
    {
        if (rewardId.IsEmpty) throw new ArgumentException("A reward ID is required.", nameof(rewardId));
        Require.NotNegative(amount);
        (RewardId, Amount) = (rewardId, amount);
    }

    public CatalogId RewardId { get; }

    public long Amount { get; }
}

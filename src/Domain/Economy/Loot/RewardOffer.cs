using SharedKernel.Identifiers;

namespace Domain.Economy.Loot;

/// <summary>The options of one player at one loot drop, and the one that he took.</summary>
public sealed record RewardOffer
{
    public RewardOffer(
        LootId lootId, PlayerId playerId, IEnumerable<RewardOption>? options, int? selectedIndex = null, bool isCollected = false)
    {
        if (lootId.IsEmpty) throw new ArgumentException("A loot ID is required.", nameof(lootId));
        if (playerId.IsEmpty) throw new ArgumentException("A player ID is required.", nameof(playerId));
        Options = [.. options ?? []];
        if (Options.Count == 0) throw new ArgumentException("An offer requires options.", nameof(options));
        if (selectedIndex < 0 || selectedIndex >= Options.Count)
            throw new ArgumentOutOfRangeException(nameof(selectedIndex), "The selected option isn't part of the offer.");
        if (isCollected && selectedIndex is null)
            throw new ArgumentException("A collected offer requires a selected option.", nameof(isCollected));
        (LootId, PlayerId, SelectedIndex, IsCollected) = (lootId, playerId, selectedIndex, isCollected);
    }

    public IReadOnlyList<RewardOption> Options { get; }

    public LootId LootId { get; }

    public PlayerId PlayerId { get; }

    public int? SelectedIndex { get; }

    public bool IsCollected { get; }

    /// <summary>Returns this offer with the option taken.</summary>
    public RewardOffer Collect(int selectedIndex) => new(LootId, PlayerId, Options, selectedIndex, true);

    public bool Equals(RewardOffer? other) =>
        other is not null
        && (LootId, PlayerId, SelectedIndex, IsCollected)
            == (other.LootId, other.PlayerId, other.SelectedIndex, other.IsCollected)
        && Options.SequenceEqual(other.Options);

    public override int GetHashCode() => FieldHash.Of(
        LootId.GetHashCode(), PlayerId.GetHashCode(), SelectedIndex.GetHashCode(), IsCollected.GetHashCode());
}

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

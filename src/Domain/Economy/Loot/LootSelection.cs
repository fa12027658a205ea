namespace Domain.Economy.Loot;

/// <summary>A choice that was looked at but not yet made, with the offer as it stood.</summary>
public readonly record struct LootSelection(LootSelectionCode Code, RewardOffer? Offer, int OptionIndex)
{
    public RewardOption Option =>
        Offer?.Options[OptionIndex] ?? throw new InvalidOperationException("There is no offer to choose from.");
}

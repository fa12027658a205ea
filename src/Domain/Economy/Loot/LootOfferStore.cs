using System.Diagnostics.CodeAnalysis;
using SharedKernel.Identifiers;

namespace Domain.Economy.Loot;

/// <summary>
/// Keeps the options that each player has at each loot drop. A choice is prepared first, then its reward is paid out, and only then is
/// it committed. Any thread may call it.
/// </summary>
public sealed class LootOfferStore
{
    private readonly Lock gate = new();
    private readonly Dictionary<(LootId, PlayerId), RewardOffer> offers = [];

    /// <summary>Returns the player's offer. Its options are made when he first asks.</summary>
    public RewardOffer GetOrCreate(LootId lootId, PlayerId playerId, Func<IEnumerable<RewardOption>?> createOptions)
    {
        ArgumentNullException.ThrowIfNull(createOptions);
        lock (gate)
        {
            if (!offers.TryGetValue((lootId, playerId), out var offer))
                offers[(lootId, playerId)] = offer = new(lootId, playerId, createOptions());
            return offer;
        }
    }

    public bool TryRead(LootId lootId, PlayerId playerId, [NotNullWhen(true)] out RewardOffer? offer)
    {
        lock (gate) return offers.TryGetValue((lootId, playerId), out offer);
    }

    /// <summary>Checks whether an option can be taken, without taking it.</summary>
    public LootSelection PrepareSelection(LootId lootId, PlayerId playerId, int optionIndex)
    {
        if (!TryRead(lootId, playerId, out var offer)) return new(LootSelectionCode.NotFound, null, optionIndex);
        var code =
            optionIndex < 0 || optionIndex >= offer.Options.Count ? LootSelectionCode.InvalidOption
            : !offer.IsCollected ? LootSelectionCode.Ready
            : offer.SelectedIndex == optionIndex ? LootSelectionCode.AlreadyCollected
            : LootSelectionCode.Conflict;
        return new(code, offer, optionIndex);
    }

    /// <summary>Takes the prepared option. Throws if the offer has changed since.</summary>
    public RewardOffer CommitSelection(LootSelection selection)
    {
        if (selection is not { Code: LootSelectionCode.Ready, Offer: { } prepared })
            throw new InvalidOperationException("Only a ready selection can be committed.");
        var key = (prepared.LootId, prepared.PlayerId);
        lock (gate)
            return offers.GetValueOrDefault(key) == prepared
                ? offers[key] = prepared.Collect(selection.OptionIndex)
                : throw new InvalidOperationException("The offer changed before selection commit.");
    }
}

/// <summary>A choice that was checked but not yet made, with the offer as it was then.</summary>
public readonly record struct LootSelection(LootSelectionCode Code, RewardOffer? Offer, int OptionIndex)
{
    public RewardOption Option =>
        Offer?.Options[OptionIndex] ?? throw new InvalidOperationException("There is no offer to choose from.");
}

public enum LootSelectionCode
{
    Ready = 0,
    NotFound = 1,
    InvalidOption = 2,

    /// <summary>The same option was already taken, so nothing is left to do.</summary>
    AlreadyCollected = 3,

    /// <summary>Another option was already taken.</summary>
    Conflict = 4,
}

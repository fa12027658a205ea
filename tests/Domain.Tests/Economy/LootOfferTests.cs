using Domain.Economy.Loot;
using SharedKernel.Identifiers;
using static Domain.Economy.Loot.LootSelectionCode;

namespace Domain.Tests.Economy;

public class LootOfferTests
{
    private static readonly LootId Chest = new(new(7));
    private static readonly PlayerId Anna = PlayerId.Parse("anna");
    private static readonly PlayerId Beslan = PlayerId.Parse("beslan");
    private static readonly RewardOption[] Options = [new(CatalogId.Parse("gold"), 5), new(CatalogId.Parse("buff"), 0)];

    private readonly LootOfferStore store = new();

    [Fact]
    public void One_option_is_taken_once()
    {
        store.GetOrCreate(Chest, Anna, () => Options);
        Assert.Equal([NotFound, InvalidOption, Ready, InvalidOption], Prepared(Beslan, 0).Concat(Prepared(Anna, -1, 1, 2)));

        var (first, second) = (store.PrepareSelection(Chest, Anna, 1), store.PrepareSelection(Chest, Anna, 0));
        Assert.Equal(Options[1], first.Option);
        var collected = store.CommitSelection(first);

        Assert.Equal((1, true), (collected.SelectedIndex, collected.IsCollected));
        Assert.Equal([Conflict, AlreadyCollected, InvalidOption], Prepared(Anna, 0, 1, 2));
        Fails("The offer changed before selection commit.", () => store.CommitSelection(second));
        Fails("Only a ready selection can be committed.", () => store.CommitSelection(store.PrepareSelection(Chest, Anna, 1)));
        Assert.True(store.TryRead(Chest, Anna, out var kept));
        Assert.Same(collected, kept);

        static void Fails(string message, Func<object> act) =>
            Assert.Equal(message, Assert.Throws<InvalidOperationException>(act).Message);
    }

    [Fact]
    public void Each_player_gets_his_own_offer_made_once()
    {
        var made = 0;
        RewardOption[] Make() => [new(CatalogId.Parse("gold"), ++made)];

        var offer = store.GetOrCreate(Chest, Anna, Make);

        Assert.Same(offer, store.GetOrCreate(Chest, Anna, Make));
        Assert.NotEqual(offer, store.GetOrCreate(Chest, Beslan, Make));
        Assert.Equal(2, made);
        Assert.Equal(offer, new RewardOffer(Chest, Anna, [new(CatalogId.Parse("gold"), 1)]));
        Assert.NotEqual(offer, offer.Collect(0));
    }

    [Fact]
    public void A_loot_offer_needs_a_player_and_options()
    {
        Refused.For("lootId", "A loot ID is required.", () => new RewardOffer(default, default, null));
        Refused.For("playerId", "A player ID is required.", () => new RewardOffer(Chest, default, null));
        Refused.For("options", "An offer requires options.", () => store.GetOrCreate(Chest, Anna, () => null));
        Refused.For("selectedIndex", () => new RewardOffer(Chest, Anna, Options, 2));
        Refused.For(
            "isCollected", "A collected offer requires a selected option.",
            () => new RewardOffer(Chest, Anna, Options, null, true));
        Refused.For("createOptions", () => store.GetOrCreate(Chest, Anna, null!));
        Refused.For("rewardId", "A reward ID is required.", () => new RewardOption(default, -1));
        Refused.For("amount", () => new RewardOption(CatalogId.Parse("gold"), -1));
        Assert.False(store.TryRead(Chest, Anna, out _));
    }

    private IEnumerable<LootSelectionCode> Prepared(PlayerId player, params int[] options) =>
        options.Select(option => store.PrepareSelection(Chest, player, option).Code);
}

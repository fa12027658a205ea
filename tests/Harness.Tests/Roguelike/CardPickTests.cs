using Harness.Roguelike;
using Roguelike.Boons;
using Roguelike.Run;

namespace Harness.Tests.Roguelike;

public sealed class CardPickTests
{
    [Theory]
    [InlineData(BotProfile.Skilled, false, 1, "hearth_bread", "whetstone", "papakha")]
    [InlineData(BotProfile.Facetank, false, 0, "hearth_bread", "whetstone", "papakha")]
    [InlineData(BotProfile.Skilled, true, 2, "whetstone", "yakh", "whirlwind")]
    public void Each_bot_profile_picks_its_favourite_card(BotProfile profile, bool active, int expected, params string[] offer) =>
        Assert.Equal(expected, CardPick.Choose(profile, [.. offer.Select(id => RewardChoice.From(BoonCatalog.ById(id)!))], active));

    [Fact]
    public void Among_unknown_cards_the_bot_takes_the_first_of_the_rarest()
    {
        BoonRarity[] offer = [BoonRarity.Common, BoonRarity.Rare, BoonRarity.Rare];
        var cards = offer.Select(rarity => RewardChoice.From(new() { Id = "new", Name = "New", Rarity = rarity })).ToList();
        Assert.Equal(1, CardPick.Choose(BotProfile.Skilled, cards, prefersAbilities: false));
    }
}

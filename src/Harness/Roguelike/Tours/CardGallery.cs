namespace Harness.Roguelike;

/// <summary>Shows chosen cards as a hoard does, photographs them and checks their texts.</summary>
internal static class CardGallery
{
    public static IEnumerator<Wait> Play(RunDriver driver)
    {
        yield return Wait.For(Show(driver, "gallery-1", [.. Of(BoonRarity.Common, BoonRarity.Rare, BoonRarity.Legendary)]));
        yield return Wait.For(Show(driver, "gallery-2", [.. Of(BoonRarity.Uncommon, BoonRarity.Legendary, BoonRarity.Rare)]));
        var number = 0;
        foreach (var ids in SettingValues.Split(Switches.GalleryIds.Text).Chunk(3))
        {
            var boons = ids.Select(static id => BoonCatalog.ById(id)).OfType<BoonDefinition>();
            yield return Wait.For(Show(driver, $"gallery-ids-{++number}", [.. boons]));
        }
        driver.LogEvent("card gallery captured");
    }

    /// <summary>Returns a boon of each rarity, if possible one with a price, since those have the longest cards.</summary>
    private static IEnumerable<BoonDefinition> Of(params BoonRarity[] rarities) => rarities
        .Select(static rarity => BoonCatalog.All.Where(boon => boon.Rarity == rarity)
            .OrderBy(static boon => string.IsNullOrEmpty(boon.Cost)).FirstOrDefault())
        .OfType<BoonDefinition>();

    private static IEnumerator<Wait> Show(RunDriver driver, string label, List<BoonDefinition> boons)
    {
        List<RewardChoice> choices = [.. boons.Select(RewardChoice.From)];
        driver.LogEvent(
            $"card gallery: {string.Join(" | ", choices.Select(static choice => $"{RarityInfo.Of(choice.Rarity).Label}={choice.Label}"))}");
        RewardChest.OfferNetworkChoices(choices, static _ => { });
        yield return Wait.For(driver.Interface.CheckCards());
        yield return Wait.RealSeconds(.6f);
        yield return Wait.For(driver.Interface.Shoot(label));
        yield return Wait.RealSeconds(.2f);
    }
}

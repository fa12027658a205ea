namespace Harness.Roguelike;

/// <summary>Draws many offers as a hoard does, and logs how often each rarity comes, and which boons can never be offered.</summary>
internal static class BoonAudit
{
    private const int Sweeps = 8;

    public static IEnumerator<Wait> Play(RunDriver driver)
    {
        Count(driver, driver.Hero, Switches.Audit.Whole ?? 0);
        driver.Report.EndReason = "boon audit";
        yield break;
    }

    private static void Count(RunDriver driver, PlayerController hero, int chests)
    {
        var byRarity = new int[4];
        HashSet<string> seenIds = [];
        int cards = 0, chestsWithRare = 0, chestsWithLegendary = 0, chestsOfOneKind = 0, kindSum = 0;
        for (var i = 0; i < chests; i++)
        {
            var offer = BoonDraw.Draw(hero, 3, golden: false, rareFloor: false);
            cards += offer.Count;
            foreach (var boon in offer)
            {
                byRarity[(int)boon.Rarity]++;
                seenIds.Add(boon.Id);
            }
            if (offer.Exists(static boon => boon.Rarity >= BoonRarity.Rare)) chestsWithRare++;
            if (offer.Exists(static boon => boon.Rarity == BoonRarity.Legendary)) chestsWithLegendary++;
            var kindsInOffer = offer.Select(static boon => boon.Kind).Distinct().Count();
            if (kindsInOffer < 2) chestsOfOneKind++;
            kindSum += kindsInOffer;
        }
        driver.LogEvent($"boon audit: {chests} chests, {cards} cards");
        foreach (var rarity in Enum.GetValues<BoonRarity>())
        {
            var (style, count) = (RarityInfo.Of(rarity), byRarity[(int)rarity]);
            driver.LogEvent($"  {style.Label,-10} {count,6} cards  {count * 100f / Math.Max(cards, 1),5:F1}%  (weight {style.Weight})");
        }
        float chestCount = Math.Max(chests, 1);
        driver.LogEvent($"  chests offering Rare+     : {chestsWithRare * 100 / chestCount:F1}%");
        driver.LogEvent($"  distinct kinds per chest  : {kindSum / chestCount:F2} of 3");
        driver.LogEvent($"  chests all one kind       : {chestsOfOneKind * 100 / chestCount:F1}%");
        driver.LogEvent($"  chests offering Legendary : {chestsWithLegendary * 100 / chestCount:F1}%");
        TellCoverage(driver, hero.Class, seenIds, Reachable(hero));
    }

    /// <summary>
    /// Returns all boons that a hero can get. It grants whatever can be granted, again and again with empty slots, since some boons
    /// need others first.
    /// </summary>
    private static HashSet<string> Reachable(PlayerController hero)
    {
        HashSet<string> reached = [];
        for (var i = 0; i < Sweeps; i++)
        {
            while (RewardPool.GrantInOrder(hero, BoonCatalog.All) is { Count: > 0 } granted) reached.UnionWith(granted);
            AbilityBar.For(hero.Owner).ClearForAudit();
        }
        return reached;
    }

    private static void TellCoverage(RunDriver driver, HeroClass heroClass, HashSet<string> seen, HashSet<string> reachable)
    {
        var others = BoonCatalog.All.Count(boon => !boon.IsFor(heroClass));
        var unseen = BoonCatalog.All.Where(boon => boon.IsFor(heroClass) && !seen.Contains(boon.Id)).ToLookup(
            boon => reachable.Contains(boon.Id), static boon => $"{boon.Id}({boon.Rarity})");
        driver.LogEvent($"  sampled {seen.Count}/{BoonCatalog.All.Count} boons directly");
        driver.LogEvent($"  {others} are for other classes than {heroClass}; the knob class=NAME audits those");
        if (unseen[true].Any())
            driver.LogEvent($"  gated behind prerequisites, reachable later ({unseen[true].Count()}): {string.Join(", ", unseen[true])}");
        driver.LogEvent(unseen[false].Any()
            ? $"  DEAD CONTENT ({unseen[false].Count()}): {string.Join(", ", unseen[false])}"
            : "  coverage: no dead content — every boon can be offered");
    }
}

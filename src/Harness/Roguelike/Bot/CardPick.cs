namespace Harness.Roguelike;

/// <summary>Picks a card from the hoard as a player of the bot's profile would.</summary>
internal static class CardPick
{
    private const float ReadingSeconds = 1.2f;

    private static readonly Dictionary<BotProfile, string[]> FavouriteBoons = new()
    {
        [BotProfile.Spammer] = ["kinzhal_edge", "quick_hands", "whetstone", "blooded_steel"],
        [BotProfile.Facetank] = ["blooded_steel", "aurochs_hide", "hearth_bread", "papakha", "kinzhal_edge"],
        [BotProfile.Skilled] =
        [
            "sheath_of_three", "cliff_breaker", "bashlam_crown", "turpal_heart", "solsa_oath", "wolf_blood", "blood_debt", "whirlwind",
            "kinzhal_edge", "falcon", "brand", "burka_guard", "kinzhal_throw", "quick_hands", "whetstone", "yakh", "stone_hurl",
            "wrestlers_throw", "mountain_leap", "kortali", "second_wind", "tower_beacons", "blooded_steel", "slab_breaker",
        ],
    };

    public static IEnumerator<Wait> PickCard(
        RunDriver driver, HarnessCamera pictures, IReadOnlyList<RewardChoice> choices, Action<int> choose)
    {
        yield return Wait.RealSeconds(ReadingSeconds);
        // Cards below another page can't be reached.
        while (driver.Controller.OrNull()?.State == RunState.Paused) yield return Wait.Frame;
        pictures.Shoot();
        yield return Wait.For(driver.Interface.CheckCards());
        var pickedIndex = Choose(driver.Profile, choices, Switches.PickActive.On);
        var (report, offered) = (driver.Report, driver.Report.CardsOfferedByRarity);
        foreach (var choice in choices)
            if ((int)choice.Rarity < offered.Length) offered[(int)choice.Rarity]++;
        if (pickedIndex < choices.Count && choices[pickedIndex].Definition is { } boon) report.ClaimedBoonIds.Add(boon.Id);
        var cards = string.Join(" | ", choices.Select(static choice => $"{choice.Rarity}:{choice.Label}"));
        driver.LogEvent($"reward options: [{cards}] -> picked {pickedIndex + 1}");
        if (Switches.MenuGate.On)
        {
            yield return Wait.For(MenuGate.Pick(driver, choose, pickedIndex));
            yield break;
        }
        if (Switches.RewardShot.On)
        {
            yield return Wait.RealSeconds(.6f);
            yield return Wait.For(driver.Interface.Shoot("ui-chest"));
        }
        choose(pickedIndex);
    }

    /// <summary>Returns the index of a card: an ability if wanted, else the profile's favourite, else the first of the rarest.</summary>
    public static int Choose(BotProfile profile, IReadOnlyList<RewardChoice> choices, bool prefersAbilities)
    {
        if (prefersAbilities)
            for (var i = 0; i < choices.Count; i++)
                if (choices[i].Definition is { } boon && boon.Tags.HasFlag(BoonTag.Active)) return i;
        foreach (var id in FavouriteBoons[profile])
            for (var i = 0; i < choices.Count; i++)
                if (choices[i].Definition?.Id == id) return i;
        var bestIndex = 0;
        for (var i = 1; i < choices.Count; i++)
            if (choices[i].Rarity > choices[bestIndex].Rarity) bestIndex = i;
        return bestIndex;
    }
}

namespace Roguelike.Hud;

/// <summary>What a hero has claimed so far, as several views tell it.</summary>
internal static class ClaimedBoons
{
    public static readonly Colour UnknownRarity = new(.62f, .6f, .56f);

    private const int Named = 4;

    /// <summary>Every boon once, in the order in which the hero got it first.</summary>
    public static List<IGrouping<string, string>> Of(PlayerController? hero) =>
        [.. (hero != null ? hero.Stats!.Acquired : []).GroupBy(static label => label)];

    public static Colour ColourOf(PlayerController? hero, string label) =>
        Inventory(hero).OrNull()?.Claimed.LastOrDefault(boon => boon.Name == label) is { } claimed
            ? RarityInfo.Of(claimed.Rarity).Accent
            : UnknownRarity;

    /// <summary>The colour of the rarest.</summary>
    public static Colour BestColour(PlayerController? hero) =>
        Inventory(hero).OrNull() is { Claimed.Count: > 0 } inventory
            ? RarityInfo.Of(inventory.Claimed.Max(static boon => boon.Rarity)).Accent
            : UnknownRarity;

    /// <summary>The boons of a run in one line.</summary>
    public static string Summary(PlayerController? hero)
    {
        IReadOnlyList<string> boons = Inventory(hero).OrNull() is { Claimed.Count: > 0 } inventory
            ? inventory.Summarize()
            : hero != null ? hero.Stats!.Acquired : [];
        if (boons.Count == 0) return UiLocalization.Text("No upgrades claimed");
        var first = string.Join(", ", boons.Take(Named).Select(UiLocalization.Text));
        return boons.Count > Named ? UiLocalization.Text($"{first} and {boons.Count - Named} more") : first;
    }

    private static BoonInventory? Inventory(PlayerController? hero) => hero != null ? hero.Get<BoonInventory>() : null;
}

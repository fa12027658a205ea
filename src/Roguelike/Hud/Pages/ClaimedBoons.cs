namespace Roguelike.Hud;

/// <summary>The boons that a hero has taken, as several views show them.</summary>
internal static class ClaimedBoons
{
    public static readonly Colour UnknownRarity = new(.62f, .6f, .56f);

    private const int NamedAtOnce = 4;

    /// <summary>Returns each boon once with its copies, in the order in which the hero first got them.</summary>
    public static List<IGrouping<string, string>> Of(PlayerController? hero) =>
        [.. (hero != null ? hero.Stats.Acquired : []).GroupBy(static label => label)];

    public static Colour ColourOf(string label) => Named(label) is { } boon ? RarityInfo.Of(boon.Rarity).Accent : UnknownRarity;

    /// <summary>Returns the colour of the hero's rarest boon.</summary>
    public static Colour RarestColour(PlayerController? hero) =>
        (hero != null ? hero.Stats.Acquired : []).Select(Named).OfType<BoonDefinition>().MaxBy(static boon => boon.Rarity) is { } best
            ? RarityInfo.Of(best.Rarity).Accent
            : UnknownRarity;

    /// <summary>Returns the boons of a run in one line.</summary>
    public static string Summary(PlayerController? hero)
    {
        IReadOnlyList<string> boons = Inventory(hero).OrNull() is { Claimed.Count: > 0 } inventory
            ? inventory.Summarize()
            : hero != null ? hero.Stats.Acquired : [];
        if (boons.Count == 0) return UiLocalization.Text("No upgrades claimed");
        var first = string.Join(", ", boons.Take(NamedAtOnce).Select(UiLocalization.Text));
        return boons.Count > NamedAtOnce ? UiLocalization.Text($"{first} and {boons.Count - NamedAtOnce} more") : first;
    }

    /// <summary>Finds a boon by name, since a guest's machine has only been told the names.</summary>
    private static BoonDefinition? Named(string label) => BoonCatalog.All.FirstOrDefault(boon => boon.Name == label);

    private static BoonInventory? Inventory(PlayerController? hero) => hero != null ? hero.Get<BoonInventory>() : null;
}

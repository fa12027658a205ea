namespace Roguelike.Boons;

/// <summary>Chances of each rarity, and how the cards of its boons look.</summary>
public static class RarityInfo
{
    private static readonly Style[] Styles = [.. Enum.GetValues<BoonRarity>().Select(static rarity => rarity switch
    {
        BoonRarity.Common =>
            new Style("COMMON", Accent: Colour.Of("#504940"), Weight: 100, Shimmer: false, RibbonWidth: 180, LabelSize: 18),
        BoonRarity.Uncommon => new("UNCOMMON", Colour.Of("#4F6544"), 52, false, 200, 19),
        BoonRarity.Rare => new("RARE", Colour.Of("#2E5684"), 20, false, 214, 21),
        BoonRarity.Legendary => new("LEGENDARY", Colour.Of("#9C6816"), 12, true, 250, 23),
    })];

    public static Style Of(BoonRarity rarity) => Styles[(int)rarity];

    /// <param name="Weight">Chance to be drawn, relative to the other rarities.</param>
    public readonly record struct Style(string Label, Colour Accent, int Weight, bool Shimmer, float RibbonWidth, int LabelSize);
}

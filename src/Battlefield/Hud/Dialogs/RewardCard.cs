using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>Card with one of the rewards to choose from. Its picture and the colour of its gleam follow from the words of its text.</summary>
public sealed class RewardCard
{
    private static readonly (string Word, Colour Gleam)[] Rarities =
    [
        ("Uncommon", new(.5f, .72f, .42f)), ("Common", new(.86f, .83f, .76f)), ("Rare", new(.38f, .6f, .86f)), ("Epic", new(.68f, .48f, .8f)),
        ("Legendary", new(1, .76f, .3f)),
    ];

    /// <summary>Size of the letters, unless the text is too long for it.</summary>
    private const float FontSize = 38;

    private readonly Image glow, sign, gem;
    private readonly Box rule;
    private readonly Label words;

    public RewardCard(Box row, int index, string text)
    {
        var plate = row.Plate("Reward", PlateKind.Card);
        Press = plate.Tappable();
        StoneBronzeUiTheme.ApplyButton(Press, PlateKind.Card);
        var gleam = Rarities.FirstOrDefault(rarity => text.Contains(rarity.Word, StringComparison.Ordinal), Rarities[1]).Gleam;
        glow = Box.Image("Glow", StoneBronzeUiTheme.Skin.Sprite("glowSoft"), gleam.Faded(.75f));
        // A text with "Attack Speed Boost" also contains "Speed Boost", so the longest name counts.
        var named = BuffSigns.Names.Where(name => text.Contains(name, StringComparison.Ordinal)).MaxBy(static name => name.Length);
        sign = Box.Image("Sign", StoneBronzeUiTheme.Skin.Sprite(named is null ? "battleIcons/coin" : $"buffIcons/{named}"));
        rule = PanelOrnaments.Rule(Box, Anchor.Bottom, new(0, 66), 300, bare: true);
        gem = Box.Image("Gem", StoneBronzeUiTheme.Skin.Sprite("gem"), gleam);
        words = Box.Label("Text", "", TextRole.Body, FontSize);
        LocalizedText.Set(words, RewardText.WithRelativeSizes(RewardText.Format(text), FontSize));
        var badge = Box.Label("Choice Badge", $"CHOICE {index + 1:00}", TextRole.Caption, 16, StoneBronzeUiTheme.Bronze, TextAlignment.Left);
        badge.Box.Place(new(0, 1), new(0, 1), new(30, -20), new(150, 30));
        var arrow = Box.Label("Choice Arrow", "", TextRole.Heading, 34, StoneBronzeUiTheme.Bronze);
        arrow.Text = "›";
        arrow.Box.Place(Anchor.Right, Anchor.Middle, new(-34, -2), new(34, 64));
    }

    public Button Press { get; }

    public Box Box => Press.Get<Box>()!;

    /// <summary>Lays out the card: a tall one has its picture above the text, a flat one beside it.</summary>
    public void Lay(bool tall)
    {
        var (anchor, at, size) = tall ? (Anchor.Top, new Vector2(0, -106), 124f) : (Anchor.Left, new Vector2(144, -6), 196f);
        sign.Box.Place(anchor, Anchor.Middle, at, new(size));
        glow.Box.Place(anchor, Anchor.Middle, at, new(size * 1.9f));
        words.Style = words.Style with { SmallestSize = 22, Margins = tall ? new(52, 92, 52, 172) : new(250, 20, 72, 32) };
        rule.Owner.SetActive(tall);
        if (tall) gem.Box.Place(Anchor.Bottom, Anchor.Middle, new(0, 66), new(46));
        else gem.Box.Place(Vector2.One, Vector2.One, new(-28, -20), new(32));
    }
}

using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>The page at the end of a campaign's battle: the result, the points earned, and where to go next.</summary>
public sealed class GameOver : EndPage
{
    private readonly Label earned, total;

    public GameOver(Box page, bool won)
        : base(page, won, won ? "Victory!" : "Game Over", "Play again", "Upgrades", "Main menu")
    {
        var prize = Panel.Plate("Points", PlateKind.MutedCard).Box.Place(Anchor.Top, Anchor.Top, new(0, -440), new(PanelWidth, 276));
        prize.Sign("gem", new(0, 1), new(66, -61), 50).Colour = new(.5f, .78f, .82f);
        prize.Sign("battleIcons/banner", new(0, 1), new(66, -119), 58);
        earned = AddLines(prize, "Earned", TextRole.Emphasis, size: 36, top: 24, height: 132, spacing: 36);
        earned.Colour = new(.2f, .3f, .16f);
        total = AddLines(prize, "Total", TextRole.Body, size: 28, top: 162, height: 94, spacing: 10);
        total.Colour = StoneBronzeUiTheme.MutedInk;
        NewPage.Open(endsFight: true);
    }

    public Button Again => Ways[0];

    public Button Upgrades => Ways[1];

    /// <summary>Leads to the main menu.</summary>
    public Button Leave => Ways[2];

    public void Present(int survived, (int Earned, float Held) meta, (int Earned, int Held) conquest)
    {
        Headline = $"Waves Survived: {survived}";
        LocalizedText.Set(earned, $"Meta Points Earned: {meta.Earned}\nConquest Points Earned: {conquest.Earned}");
        LocalizedText.Set(total, $"Total Meta Points: {meta.Held:G7}\nTotal Conquest Points: {conquest.Held}");
    }

    private static Label AddLines(Box plate, string name, TextRole voice, float size, float top, float height, float spacing)
    {
        var label = plate.Label(name, "", voice, size, alignment: TextAlignment.Left);
        label.Box.Place(new(0, 1), new(0, 1), new(116, -top), new(PanelWidth - 150, height));
        label.Style = label.Style with { SmallestSize = size * .7f, LineSpacing = spacing };
        return label;
    }
}

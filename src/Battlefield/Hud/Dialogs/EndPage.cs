using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>The page at the end of a battle: how it went, and buttons for where to go next.</summary>
public abstract class EndPage
{
    /// <summary>Width of the panel between its margins.</summary>
    protected const float PanelWidth = 816;

    private const float Margin = 72;

    private static readonly Vector2 Size = new(PanelWidth + 2 * Margin, 1080);

    private readonly Label headline;

    /// <param name="first">Caption of the main button, which most players will press.</param>
    protected EndPage(Box page, bool won, string title, string first, params ReadOnlySpan<string> others)
    {
        Box = Scrim.Over(page, "Game Over");
        Panel = Box.Plate("Panel", PlateKind.ModalPanel).Box;
        Panel.Place(Anchor.Middle, Anchor.Middle, new(0, -50), Size);
        var glow = Panel.Image("Glow", StoneBronzeUiTheme.Skin.Sprite("glowSoft"), won ? new(1, .8f, .42f, .8f) : new(.9f, .32f, .16f, .5f));
        glow.Box.Place(Anchor.Top, Anchor.Middle, new(0, -20), new(560));
        Panel.Sign(won ? "buffIcons/Tower Mastery" : "battleIcons/fallen", Anchor.Top, new(0, -30), 250);
        LocalizedText.Set(AddLine("Title", TextRole.Heading, size: 84, y: -228, height: 110), title);
        _ = PanelOrnaments.Rule(Panel, Anchor.Top, new(0, -300), 620);
        headline = AddLine("Headline", TextRole.Emphasis, 42, -350, 60);
        Ways = new Button[1 + others.Length];
        Ways[0] = AddButton(first, PlateKind.Primary, y: 252, index: 0, count: 1);
        for (var i = 0; i < others.Length; i++) Ways[i + 1] = AddButton(others[i], PlateKind.Card, 124, i, others.Length);
        FocusHalo.Around(Ways);
        Focus.Selected = Ways[0];
        EntranceAnimation.On(Panel, rise: 40);
    }

    public Box Box { get; }

    protected Box Panel { get; }

    /// <summary>The buttons, in the order in which their captions were given.</summary>
    protected Button[] Ways { get; }

    /// <summary>One line that says how the battle went.</summary>
    protected string Headline
    {
        set => LocalizedText.Set(headline, value);
    }

    /// <summary>Removes the page, for a player who watches the battle go on.</summary>
    public void Close() => Box.Owner.HideAndDestroy();

    private Label AddLine(string name, TextRole role, float size, float y, float height)
    {
        var label = Panel.Label(name, "", role, size);
        label.Box.Place(Anchor.Top, Anchor.Middle, new(0, y), new(Size.X - 160, height));
        return label.OneLine(size * .6f);
    }

    /// <summary>Adds one of the buttons that share a row.</summary>
    /// <param name="y">Height of the row's middle above the panel's lower edge.</param>
    /// <param name="count">Number of buttons in the row.</param>
    private Button AddButton(string caption, PlateKind surface, float y, int index, int count)
    {
        const float gap = 32;
        var plate = Panel.Plate(caption, surface);
        var width = (PanelWidth + gap) / count - gap;
        plate.Box.Place(Anchor.Bottom, Anchor.Middle, new((index - (count - 1) / 2f) * (width + gap), y), new(width, 120));
        var button = plate.Tappable();
        plate.Box.Label("Caption", caption, TextRole.Emphasis, count == 1 ? 48 : 38).OneLine(24).Box.Fill(24);
        StoneBronzeUiTheme.ApplyButton(button, surface);
        return button;
    }
}

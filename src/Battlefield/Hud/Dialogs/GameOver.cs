using Content.Skin.Pieces;

namespace Battlefield.Hud;

/// <summary>How the battle ended, what was earned, and where to go from here.</summary>
public sealed class GameOver
{
    private static readonly Vector2 Size = new(960, 1080);

    private readonly Label title, waves, why, earned, total;
    private readonly Image emblem, glow;

    /// <param name="won">Then the way on stands first, else another try.</param>
    public GameOver(Box page, bool won)
    {
        Box = Scrim.Over(page, "Game Over");
        var panel = Box.Plate("Panel", Surface.ModalPanel).Box;
        panel.Place(Edge.Middle, Edge.Middle, new(0, -50), Size);
        glow = panel.Image("Glow", StoneBronzeUiTheme.Skin.Sprite("glowSoft"));
        glow.Box.Place(Edge.Top, Edge.Middle, new(0, -20), new(560));
        emblem = panel.Sign("battleIcons/fallen", Edge.Top, new(0, -30), 250);
        title = Line(panel, "Title", TextRole.Heading, 84, -228, 110);
        _ = Trim.Rule(panel, Edge.Top, new(0, -300), 620);
        waves = Line(panel, "Waves", TextRole.Emphasis, 42, -350, 60);
        why = Line(panel, "Why", TextRole.Body, 32, -402, 44);
        var prize = panel.Plate("Points", Surface.MutedCard).Box.Place(Edge.Top, Edge.Top, new(0, -440), new(Size.X - 144, 276));
        prize.Sign("gem", new(0, 1), new(66, -54), 50).Colour = new(.5f, .78f, .82f);
        prize.Sign("battleIcons/banner", new(0, 1), new(66, -116), 58);
        earned = Lines(prize, "Earned", TextRole.Emphasis, 36, 24, 132, 24);
        earned.Colour = new(.2f, .3f, .16f);
        total = Lines(prize, "Total", TextRole.Body, 28, 162, 94, 10);
        total.Colour = StoneBronzeUiTheme.MutedInk;
        var first = Action(panel, won ? "CAMPAIGN" : "Play again", Surface.Primary, 252);
        Upgrades = Action(panel, "Upgrades", Surface.Card, 124, -1);
        var last = Action(panel, won ? "Play again" : "Main menu", Surface.Card, 124, 1);
        (Again, Away) = won ? (last, first) : (first, last);
        FocusHalo.Around(first, Upgrades, last);
        Focus.Selected = first;
        LocalizedText.Set(title, won ? "Victory!" : "Game Over");
        emblem.Sprite = StoneBronzeUiTheme.Skin.Sprite(won ? "buffIcons/Tower Mastery" : "battleIcons/fallen");
        glow.Colour = won ? new(1, .8f, .42f, .8f) : new(.9f, .32f, .16f, .5f);
        Entrance.On(panel, rise: 40);
    }

    public Box Box { get; }

    public Button Again { get; }

    public Button Upgrades { get; }

    /// <summary>To the next village, or to the main menu for those who lost.</summary>
    public Button Away { get; }

    /// <summary>Says why the village fell.</summary>
    public void Explain(string reason) => LocalizedText.Set(why, reason);

    public void Present(int survived, (int Earned, float Held) meta, (int Earned, int Held) conquest)
    {
        LocalizedText.Set(waves, $"Waves Survived: {survived}");
        LocalizedText.Set(earned, $"Meta Points Earned: {meta.Earned}\nConquest Points Earned: {conquest.Earned}");
        LocalizedText.Set(total, $"Total Meta Points: {meta.Held:G7}\nTotal Conquest Points: {conquest.Held}");
    }

    private static Label Line(Box panel, string name, TextRole voice, float size, float y, float height)
    {
        var label = panel.Label(name, "", voice, size);
        label.Box.Place(Edge.Top, Edge.Middle, new(0, y), new(Size.X - 160, height));
        return label.OneLine(size * .6f);
    }

    private static Label Lines(Box plate, string name, TextRole voice, float size, float below, float height, float spacing)
    {
        var label = plate.Label(name, "", voice, size, alignment: TextAlignment.Left);
        label.Box.Place(new(0, 1), new(0, 1), new(116, -below), new(Size.X - 144 - 150, height));
        label.Style = label.Style with { SmallestSize = size * .7f, LineSpacing = spacing };
        return label;
    }

    private static Button Action(Box panel, string caption, Surface surface, float y, int side = 0)
    {
        var plate = panel.Plate(caption, surface);
        var width = Size.X - 144;
        plate.Box.Place(Edge.Bottom, Edge.Middle, new(side * (width / 4 + 8), y), new(side == 0 ? width : width / 2 - 16, 120));
        var button = plate.Tappable();
        plate.Box.Label("Caption", caption, TextRole.Emphasis, side == 0 ? 48 : 38).OneLine(24).Box.Fill(24);
        StoneBronzeUiTheme.ApplyButton(button, surface);
        return button;
    }
}

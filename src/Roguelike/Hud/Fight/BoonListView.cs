using Content.InterfaceArt.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>The hero's newest boons, each with the number of its copies.</summary>
internal sealed class BoonListView
{
    /// <summary>Distance from the screen's upper edge to the end of the list when all its rows are filled.</summary>
    public const float MaxBottom = RowHeight * (Rows + 1) + Frame + Edge;

    private const int Rows = 4;
    private const float RowHeight = 40;

    /// <summary>Height of the panel without its rows.</summary>
    private const float Frame = 122;

    /// <summary>Distance of the panel from the upper and the right edge of the screen.</summary>
    private const float Edge = 28;

    private readonly Image[] gems = new Image[Rows];
    private readonly Label[] names = new Label[Rows];
    private readonly Image panel;
    private readonly Label more;

    public BoonListView(Box hud, UlmarUiSkin skin, InputHints device, bool touch, Action open)
    {
        panel = hud.Plate("BoonPanel", PlateKind.Panel, Anchor.TopRight, Anchor.TopRight, new(-Edge), new(400, RowHeight + Frame), 1.25f);
        panel.Colour = MenuParts.FightTint;
        panel.Frame(UiFactory.Edges.All);
        Box.Label("Heading", "UPGRADES", TextRole.Caption, 24, Anchor.Top, new(0, -52), 200);
        Box.Rule("Divider", Anchor.Top, new(0, -82), 240);
        if (!touch) device.AddKeyOrButton(Box, ("B", 326), ("Back", 300), Anchor.TopLeft, -52, 34);
        // Pads have a button for it, and would leave an open page for it.
        panel.Tappable(open).TakesFocus = false;
        for (var i = 0; i < Rows; i++)
        {
            gems[i] = Box.Sprite("Gem", skin.Gem, Anchor.TopLeft, new(46, -(116 + RowHeight * i)), new(20));
            names[i] = Box.Label("Boon", "", TextRole.Body, 20, Anchor.TopLeft, new(66, -(116 + RowHeight * i)), 300, alignment: TextAlignment.Left);
            names[i].Style = names[i].Style with { Overflow = TextOverflow.Ellipsis };
        }
        more = Box.Label("More", "", TextRole.Small, 19, Anchor.TopLeft, new(66, -276), 300, alignment: TextAlignment.Left);
    }

    public Box Box => panel.Box;

    public void Show(PlayerController? hero)
    {
        var boons = ClaimedBoons.Of(hero);
        var skip = Math.Max(0, boons.Count - Rows);
        for (var i = 0; i < Rows; i++)
        {
            var row = skip + i < boons.Count ? boons[skip + i] : null;
            gems[i].Owner.SetActive(row is not null);
            names[i].Owner.SetActive(row is not null || boons.Count == 0 && i == 0);
            if (row is null) continue;
            LocalizedText.Set(names[i], row.Count() > 1 ? $"{row.Key} x{row.Count()}" : row.Key);
            gems[i].Colour = ClaimedBoons.ColourOf(row.Key);
        }
        if (boons.Count == 0) LocalizedText.Set(names[0], "No upgrades claimed");
        more.Owner.SetActive(skip > 0);
        if (skip > 0) LocalizedText.Set(more, $"+{skip} more");
        var lines = Math.Max(1, Math.Min(boons.Count, Rows) + (skip > 0 ? 1 : 0));
        Box.ExtraSize = Box.ExtraSize with { Y = RowHeight * lines + Frame };
    }
}

using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>
/// Card of one buff in the shop. While the buff is too expensive, only the card's rim darkens; its face stays pale and readable.
/// </summary>
public sealed class BuffCard
{
    private static readonly Colour
        Ink = new(.196f, .196f, .196f), UnavailableTextColour = new(.33f, .29f, .24f), ExpensiveTextColour = new(.72f, .12f, .07f),
        UnavailableIconColour = new(.46f, .42f, .36f, .72f);

    /// <summary>Share of the card's height below which the price stands, and above which the name has its two lines.</summary>
    private const float PriceShare = .4f;

    private readonly Image face, icon, running;
    private readonly Box rail;
    private readonly Label name, cost;
    private long shownCost = -1;

    public BuffCard(Box grid, string buff)
    {
        var rim = grid.Plate(buff, PlateKind.Card);
        rim.Colour = BattleHud.PlateTint;
        Press = rim.Tappable();
        Press.DisabledTint = new(.5f, .28f, .2f);
        face = rim.Box.Image("Face", null, BattleHud.PriceTint);
        face.Box.Fill(12);
        var content = rim.Box.Group("Content");
        content.Fill(new(16, 10), new(16, 10));
        icon = content.Sign($"buffIcons/{buff}", default, default, 62);
        icon.Box.Place(default, default, new(4, 2), new(62));
        name = Text("Name", TextRole.Narrow, 36, new(4, 0), PriceShare, 1);
        name.Style = name.Style with { Wraps = true, LineSpacing = -20 };
        LocalizedText.Set(name, buff);
        cost = Text("Cost", TextRole.Emphasis, 38, new(72, 8), 0, PriceShare).OneLine(24);
        rail = rim.Box.Image("Rail", null, new(.2f, .17f, .13f, .35f)).Box.BottomRow(15, 9, left: 94, right: 22);
        running = rail.Image("Running", StoneBronzeUiTheme.Skin.Sprite("barFill"), new(.42f, .56f, .3f));
        running.Fill = ImageFill.FromLeft;

        Label Text(string called, TextRole voice, float size, Vector2 low, float from, float to)
        {
            var label = content.Label(called, "", voice, size, Ink, TextAlignment.Left);
            label.Box.Fill(low, new(4, 0)).Span(new(0, from), new(1, to));
            return label.BestFit(24);
        }
    }

    public Button Press { get; }

    public void Present(in BuffOffer offer)
    {
        Press.Interactable = offer.Affordable;
        face.Owner.SetActive(!offer.Affordable);
        icon.Colour = offer.Affordable ? Colour.White : UnavailableIconColour;
        name.Colour = offer.Affordable ? Ink : UnavailableTextColour;
        if (shownCost != offer.Cost) cost.Text = ShortNumbers.Compact(shownCost = offer.Cost);
        cost.Colour = offer.Affordable ? Ink : ExpensiveTextColour;
        rail.Owner.SetActive(offer.Running > 0);
        running.Amount = offer.Running;
    }
}

/// <summary>A buff in the village's shop.</summary>
/// <param name="Running">Share of the buff's time that is left while it runs, else 0.</param>
public readonly record struct BuffOffer(string Name, long Cost, bool Affordable, float Running = 0);

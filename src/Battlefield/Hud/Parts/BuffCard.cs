using Content.Skin.Pieces;

namespace Battlefield.Hud;

/// <summary>One buff to buy. Only its rim darkens while it is too dear; its face stays pale and can be read.</summary>
public sealed class BuffCard
{
    private static readonly Colour
        Ink = new(.196f, .196f, .196f), FaintInk = new(.33f, .29f, .24f), DearInk = new(.62f, .09f, .05f),
        FaintSign = new(.46f, .42f, .36f, .72f);

    private readonly Image face, icon, running;
    private readonly Box rail;
    private readonly Label name, cost;
    private long shownCost = -1;

    public BuffCard(Box grid, string buff)
    {
        var rim = grid.Plate(buff, Surface.Card);
        rim.Colour = BattleHud.Calm;
        Press = rim.Tappable();
        Press.DisabledTint = new(.5f, .28f, .2f);
        face = rim.Box.Image("Face", null, BattleHud.Paper);
        face.Box.Fill(12);
        var content = rim.Box.Group("Content");
        content.Fill(new(16, 10), new(16, 10));
        icon = content.Sign($"buffIcons/{buff}", Edge.Left, default, 72);
        icon.Box.Place(Edge.Left, Edge.Left, new(12, 0), new(72));
        name = Text("Name", TextRole.Narrow, new(96, 4), .5f, TextAlignment.BottomLeft);
        LocalizedText.Set(name, buff);
        cost = Text("Cost", TextRole.Emphasis, new(96, 8), 0, TextAlignment.TopLeft);
        rail = rim.Box.Image("Rail", null, new(.2f, .17f, .13f, .35f)).Box;
        (rail.AnchorLow, rail.AnchorHigh, rail.Pivot, rail.Position, rail.Extra) = (default, new(1, 0), Edge.Bottom, new(0, 20), new(-44, 9));
        running = rail.Image("Running", StoneBronzeUiTheme.Skin.Sprite("barFill"), new(.42f, .56f, .3f));
        running.Fill = ImageFill.FromLeft;

        Label Text(string called, TextRole voice, Vector2 low, float from, TextAlignment alignment)
        {
            var label = content.Label(called, "", voice, 26, Ink, alignment);
            label.Box.Fill(low, new(12, 6));
            (label.Box.AnchorLow, label.Box.AnchorHigh) = (new(0, from), new(1, from + .5f));
            return label.OneLine(18);
        }
    }

    public Button Press { get; }

    public void Present(in BuffOffer offer)
    {
        Press.Interactable = offer.Affordable;
        face.Owner.SetActive(!offer.Affordable);
        icon.Colour = offer.Affordable ? Colour.White : FaintSign;
        name.Colour = offer.Affordable ? Ink : FaintInk;
        if (shownCost != offer.Cost) cost.Text = Numbers.Compact(shownCost = offer.Cost);
        cost.Colour = offer.Affordable ? Ink : DearInk;
        rail.Owner.SetActive(offer.Running > 0);
        running.Amount = offer.Running;
    }
}

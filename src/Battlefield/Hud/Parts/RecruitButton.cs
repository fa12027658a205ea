using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>
/// Button that recruits warriors of one trade. Its plate darkens while none can be recruited, but the tag below stays pale, so that the
/// price can always be read.
/// </summary>
public sealed class RecruitButton
{
    /// <summary>Size of the letters in the trades' names.</summary>
    public const float FontSize = 35;

    /// <summary>Tints of the plate while recruits are too expensive, and while none can be sent for another reason.</summary>
    public static readonly Colour ExpensiveTint = new(.58f, .25f, .18f), UnavailableTint = new(.48f, .44f, .36f);

    private static readonly Colour
        ExpensiveTextColour = new(.72f, .12f, .07f), UnavailableTextColour = new(.31f, .28f, .23f), ReadyInk = new(.18f, .11f, .05f);

    private readonly Image sign, tagShade;
    private readonly Label cost, name;
    private long? shownCost = -1;

    public RecruitButton(Box row, string role, string english)
    {
        var plate = row.Plate(english, PlateKind.Card);
        Press = plate.Tappable();
        (Press.HoverTint, Press.PressedTint) = (new(1.06f, 1.06f, 1.06f), new(.82f, .82f, .82f));
        sign = plate.Box.Sign($"garrisonIcons/{role}", Anchor.Top, new(0, -86), 124);
        var tag = plate.Box.Group("Tag").BottomRow(12, 108, left: 12, right: 12);
        tagShade = tag.Image("Face", null, BattleHud.PriceTint);
        name = tag.Label("Name", english, TextRole.Narrow, FontSize, StoneBronzeUiTheme.MutedInk);
        name.Box.Fill(new(6, 56), new(6, 4));
        name.OneLine(24);
        cost = tag.Label("Cost", "", TextRole.Emphasis, 42);
        cost.Box.Fill(new(10, 6), new(10, 46));
        cost.OneLine(24);
    }

    public Button Press { get; }

    public Box Box => Press.Get<Box>()!;

    public Label Name => name;

    public void Present(RecruitState state)
    {
        if (shownCost != state.Cost) cost.Text = (shownCost = state.Cost) is { } price ? ShortNumbers.Compact(price) : "—";
        cost.Colour = !state.Affordable ? ExpensiveTextColour : state.Available ? ReadyInk : UnavailableTextColour;
        sign.Colour = state.Ready ? Colour.White : new(.8f, .78f, .74f, .85f);
        Press.DisabledTint = state.Affordable ? UnavailableTint : ExpensiveTint;
        Press.Interactable = state.Ready;
        tagShade.Owner.SetActive(!state.Ready);
    }
}

/// <summary>What recruits of one trade cost now, whether the village can pay for them, and whether there is a place to send them to.</summary>
/// <param name="Cost">Price of the whole batch, or null if none are for sale.</param>
public readonly record struct RecruitState(long? Cost, bool Affordable = true, bool Available = true)
{
    public bool Ready => Affordable && Available && Cost is not null;
}

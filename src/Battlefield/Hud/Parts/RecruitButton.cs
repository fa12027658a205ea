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
        ExpensiveTextColour = new(.72f, .12f, .07f), UnavailableTextColour = new(.31f, .28f, .23f), ReadyInk = new(.18f, .11f, .05f),
        TooManyOnDarkColour = new(1, .82f, .5f);

    private readonly Image sign, tagShade;
    private readonly Label cost, name, need, batchLabel;
    private long? shownCost = -1;
    private string? shownWords;
    private int shownBatch;

    public RecruitButton(Box row, string role, string english)
    {
        // Height of the picture's middle, measured from the plate's upper edge. The number stands beside it.
        const float middle = -104;
        var plate = row.Plate(english, PlateKind.Card);
        Press = plate.Tappable();
        (Press.HoverTint, Press.PressedTint) = (new(1.06f, 1.06f, 1.06f), new(.82f, .82f, .82f));
        sign = plate.Box.Sign($"garrisonIcons/{role}", Anchor.Top, new(0, middle), 104);
        batchLabel = plate.Box.Label("Many", "", TextRole.Heading, 42, StoneBronzeUiTheme.Ink).OneLine(30);
        batchLabel.Box.Place(Anchor.Top, Anchor.Middle, new(58, middle - 28), new(64, 50));
        need = plate.Box.Label("Need", "", TextRole.Narrow, 34).OneLine(24);
        need.Box.Place(Anchor.Top, Anchor.Top, new(0, -8), new(170, 44));
        var tag = plate.Box.Group("Tag");
        (tag.AnchorLow, tag.AnchorHigh, tag.Pivot, tag.Position, tag.ExtraSize) = (default, new(1, 0), Anchor.Bottom, new(0, 12), new(-24, 108));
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

    /// <summary>
    /// Returns the colour of the words on the plate, which is dark while none can be recruited. It warns if a tap would send too many.
    /// </summary>
    public static Colour NeedColour(RecruitState state)
    {
        var isTooMany = state.Need is { Open: > 0 } need && need.Open < state.Batch;
        return (state.Ready, isTooMany) switch
        {
            (true, true) => ExpensiveTextColour,
            (true, false) => StoneBronzeUiTheme.MutedInk,
            (false, true) => TooManyOnDarkColour,
            (false, false) => StoneBronzeUiTheme.Chalk,
        };
    }

    public void Present(RecruitState state)
    {
        if (shownCost != state.Cost) cost.Text = (shownCost = state.Cost) is { } price ? ShortNumbers.Compact(price) : "—";
        if (shownWords != state.Words) LocalizedText.Set(need, shownWords = state.Words);
        if (shownBatch != state.Batch) batchLabel.Text = (shownBatch = state.Batch) > 1 ? $"x{shownBatch}" : "";
        batchLabel.Colour = state.Ready ? StoneBronzeUiTheme.Ink : StoneBronzeUiTheme.Chalk;
        need.Colour = NeedColour(state);
        cost.Colour = !state.Affordable ? ExpensiveTextColour : state.Available ? ReadyInk : UnavailableTextColour;
        sign.Colour = state.Ready ? Colour.White : new(.8f, .78f, .74f, .85f);
        Press.DisabledTint = state.Affordable ? UnavailableTint : ExpensiveTint;
        Press.Interactable = state.Ready;
        tagShade.Owner.SetActive(!state.Ready);
    }
}

/// <summary>What recruits of one trade cost now, whether the village can pay for them, and whether there is a place to send them to.</summary>
/// <param name="Cost">Price of the whole batch, or null if none are for sale.</param>
/// <param name="Need">What the place to which they would go needs of this trade.</param>
/// <param name="Batch">Number of recruits that set out at once.</param>
/// <param name="Attacks">Whether they would attack the place to which they go.</param>
public readonly record struct RecruitState(
    long? Cost, bool Affordable = true, bool Available = true, RecruitNeed? Need = null, int Batch = 1, bool Attacks = false)
{
    /// <summary>What the recruits would do at their destination, in a word or two.</summary>
    public string? Words => Need?.Words ?? (Attacks ? "ATTACK" : null);

    public bool Ready => Affordable && Available && Cost is not null;
}

/// <summary>What the selected stronghold needs of one trade.</summary>
/// <param name="Here">Number of its warriors inside.</param>
/// <param name="Coming">Number of its warriors on their way.</param>
/// <param name="Wanted">Number that the stronghold needs inside.</param>
/// <param name="Repairs">Number that will be used up by repairs of the walls before any other counts.</param>
/// <param name="IsHighest">Whether this trade would raise the stronghold, which is already at its highest level.</param>
public readonly record struct RecruitNeed(int Here, int Coming, int Wanted, int Repairs = 0, bool IsHighest = false)
{
    /// <summary>The need in a word or two.</summary>
    public string Words =>
        Lacking > 0 ? $"{Lacking} NEEDED" : Open > 0 ? "REPAIR" : Missing + Repairs > 0 ? "ON THE WAY" : IsHighest ? "TOP LEVEL" : "FULL";

    /// <summary>Number of warriors that should still be sent, including those who will only repair the walls.</summary>
    public int Open => Math.Max(0, Repairs + Missing - Coming);

    /// <summary>Number of places inside that will still be free when all warriors on their way have arrived.</summary>
    private int Lacking => Math.Min(Missing, Open);

    private int Missing => IsHighest ? 0 : Math.Max(0, Wanted - Here);
}

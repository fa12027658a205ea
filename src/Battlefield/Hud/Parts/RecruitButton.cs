using Content.Skin.Pieces;

namespace Battlefield.Hud;

/// <summary>
/// One role to recruit: his sign on a plate that darkens while he can't be had, and below it a tag that stays pale, so that the
/// price can be read in every state.
/// </summary>
public sealed class RecruitButton
{
    /// <summary>Of the trades' names.</summary>
    public const float Letters = 35;

    /// <summary>What darkens its plate.</summary>
    public static readonly Colour TooDear = new(.58f, .25f, .18f), NotNow = new(.48f, .44f, .36f);

    private static readonly Colour
        DearInk = new(.62f, .09f, .05f), IdleInk = new(.31f, .28f, .23f), ReadyInk = new(.18f, .11f, .05f);

    private readonly Image sign, face, banner;
    private readonly Label cost, name, need, many;
    private long? shownCost = -1;
    private string? shownWords;
    private int shownBatch;

    public RecruitButton(Box row, string role, string english)
    {
        var plate = row.Plate(english, Surface.Card);
        Press = plate.Tappable();
        (Press.HoverTint, Press.PressedTint) = (new(1.06f, 1.06f, 1.06f), new(.82f, .82f, .82f));
        sign = plate.Box.Sign($"garrisonIcons/{role}", Edge.Top, new(0, -104), 104);
        banner = plate.Box.Sign("battleIcons/banner", Edge.Top, new(-62, -84), 64);
        banner.Owner.SetActive(false);
        many = plate.Box.Label("Many", "", TextRole.Heading, 42, StoneBronzeUiTheme.Ink).OneLine(30);
        many.Box.Place(Edge.Top, Edge.Middle, new(58, -132), new(64, 50));
        need = plate.Box.Label("Need", "", TextRole.Narrow, 34).OneLine(24);
        need.Box.Place(Edge.Top, Edge.Top, new(0, -8), new(170, 44));
        var tag = plate.Box.Group("Tag");
        (tag.AnchorLow, tag.AnchorHigh, tag.Pivot, tag.Position, tag.Extra) = (default, new(1, 0), Edge.Bottom, new(0, 12), new(-24, 108));
        face = tag.Image("Face", null, BattleHud.Paper);
        name = tag.Label("Name", english, TextRole.Narrow, Letters, StoneBronzeUiTheme.MutedInk);
        name.Box.Fill(new(6, 56), new(6, 4));
        name.OneLine(24);
        cost = tag.Label("Cost", "", TextRole.Emphasis, 42);
        cost.Box.Fill(new(10, 6), new(10, 46));
        cost.OneLine(24);
    }

    public Button Press { get; }

    public Box Box => Press.Get<Box>()!;

    public Label Name => name;

    public bool SetsOutFromCamp
    {
        get => banner.Owner.ActiveSelf;
        set => banner.Owner.SetActive(value);
    }

    /// <summary>Written on the plate itself, which is dark while nobody can be had. It warns of more people than are wanted.</summary>
    public static Colour NeedInk(RecruitState state)
    {
        var isTooMany = state.Need is { Open: > 0 } need && need.Open < state.Batch;
        return state.Ready ? isTooMany ? DearInk : StoneBronzeUiTheme.MutedInk : isTooMany ? new(1, .82f, .5f) : StoneBronzeUiTheme.Chalk;
    }

    public void Present(RecruitState state)
    {
        if (shownCost != state.Cost) cost.Text = (shownCost = state.Cost) is { } price ? Numbers.Compact(price) : "—";
        if (shownWords != state.Words) LocalizedText.Set(need, shownWords = state.Words);
        if (shownBatch != state.Batch) many.Text = (shownBatch = state.Batch) > 1 ? $"x{shownBatch}" : "";
        many.Colour = state.Ready ? StoneBronzeUiTheme.Ink : StoneBronzeUiTheme.Chalk;
        need.Colour = NeedInk(state);
        cost.Colour = !state.Affordable ? DearInk : state.Available ? ReadyInk : IdleInk;
        sign.Colour = state.Ready ? Colour.White : new(.8f, .78f, .74f, .85f);
        Press.DisabledTint = state.Affordable ? NotNow : TooDear;
        Press.Interactable = state.Ready;
        face.Owner.SetActive(!state.Ready);
    }
}

/// <summary>What recruits cost now, whether the village can pay that, and whether they have anywhere to go.</summary>
/// <param name="Cost">Of the whole batch; nobody sells them where it is missing.</param>
/// <param name="Need">What the place to which they would go needs of them.</param>
/// <param name="Batch">How many go at once.</param>
/// <param name="Attacks">Whether they would fight whoever lives there.</param>
public readonly record struct RecruitState(
    long? Cost, bool Affordable = true, bool Available = true, RecruitNeed? Need = null, int Batch = 1, bool Attacks = false)
{
    /// <summary>What they would do there, in a word or two.</summary>
    public string? Words => Need?.Words ?? (Attacks ? "ATTACK" : null);

    public bool Ready => Affordable && Available && Cost is not null;
}

/// <summary>What the chosen stronghold needs of one trade.</summary>
/// <param name="Here">How many of them are inside.</param>
/// <param name="Coming">How many are on their way.</param>
/// <param name="Wanted">How many it takes.</param>
/// <param name="Repairs">How many will be spent on its walls before any of them counts.</param>
/// <param name="IsHighest">They would raise it, but it stands as high as it gets.</param>
public readonly record struct RecruitNeed(int Here, int Coming, int Wanted, int Repairs = 0, bool IsHighest = false)
{
    /// <summary>The same in a word or two.</summary>
    public string Words =>
        Lacking > 0 ? $"{Lacking} NEEDED" : Open > 0 ? "REPAIR" : Missing + Repairs > 0 ? "ON THE WAY" : IsHighest ? "TOP LEVEL" : "FULL";

    /// <summary>How many more should be sent, with those who will only mend its walls.</summary>
    public int Open => Math.Max(0, Repairs + Missing - Coming);

    /// <summary>How many places will still be free inside when all who are on their way have come.</summary>
    private int Lacking => Math.Min(Missing, Open);

    private int Missing => IsHighest ? 0 : Math.Max(0, Wanted - Here);
}

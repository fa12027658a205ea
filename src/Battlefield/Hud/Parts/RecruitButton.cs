using Content.Skin.Pieces;

namespace Battlefield.Hud;

/// <summary>
/// One role to recruit: his sign on a plate that darkens while he can't be had, and below it a tag that stays pale, so that the
/// price can be read in every state.
/// </summary>
public sealed class RecruitButton
{
    private static readonly Colour
        TooDear = new(.58f, .25f, .18f), NotNow = new(.48f, .44f, .36f),
        DearInk = new(.62f, .09f, .05f), IdleInk = new(.31f, .28f, .23f), ReadyInk = new(.18f, .11f, .05f);

    private readonly Image sign, face;
    private readonly Label cost, name, need;
    private long? shownCost = -1;
    private RecruitNeed? shownNeed;

    public RecruitButton(Box row, string role, string english)
    {
        var plate = row.Plate(english, Surface.Card);
        Press = plate.Tappable();
        (Press.HoverTint, Press.PressedTint) = (new(1.06f, 1.06f, 1.06f), new(.82f, .82f, .82f));
        sign = plate.Box.Sign($"garrisonIcons/{role}", Edge.Top, new(0, -104), 104);
        need = plate.Box.Label("Need", "", TextRole.Emphasis, 24, StoneBronzeUiTheme.MutedInk).OneLine(15);
        need.Box.Place(Edge.Top, Edge.Top, new(0, -16), new(160, 32));
        var tag = plate.Box.Group("Tag");
        (tag.AnchorLow, tag.AnchorHigh, tag.Pivot, tag.Position, tag.Extra) = (default, new(1, 0), Edge.Bottom, new(0, 12), new(-24, 108));
        face = tag.Image("Face", null, BattleHud.Paper);
        name = tag.Label("Name", english, TextRole.Small, 25, StoneBronzeUiTheme.MutedInk);
        name.Box.Fill(new(10, 58), new(10, 10));
        name.OneLine(15);
        cost = tag.Label("Cost", "", TextRole.Emphasis, 42);
        cost.Box.Fill(new(10, 10), new(10, 40));
        cost.OneLine(24);
    }

    public Button Press { get; }

    public Box Box => Press.Get<Box>()!;

    public Label Name => name;

    public void Present(RecruitState state)
    {
        if (shownCost != state.Cost) cost.Text = (shownCost = state.Cost) is { } price ? Numbers.Compact(price) : "—";
        if (shownNeed != state.Need) LocalizedText.Set(need, (shownNeed = state.Need)?.Words);
        cost.Colour = !state.Affordable ? DearInk : state.Available ? ReadyInk : IdleInk;
        sign.Colour = state.Ready ? Colour.White : new(.8f, .78f, .74f, .85f);
        Press.DisabledTint = state.Affordable ? NotNow : TooDear;
        Press.Interactable = state.Ready;
        face.Owner.SetActive(!state.Ready);
    }
}

using Content.Skin.Pieces;

namespace Battlefield.Hud;

/// <summary>One ability: pressed once it aims, pressed again it strikes; a cross beside it takes the aim back.</summary>
public sealed class AbilityButton
{
    public const float Side = 160;

    /// <summary>How far the cross that takes the aim back stands out to the left.</summary>
    public const float CrossReach = CrossGap + Cross;

    private const float SweepSteps = 240, CrossGap = 14, Cross = 118;

    public static readonly Colour Aiming = new(1, .74f, .3f);

    private readonly Image icon, sweep, highlight;
    private readonly Label name, seconds;
    private int shownSeconds = -1;

    public AbilityButton(Box tray, string sign, string english)
    {
        Box = tray.Group(english);
        Box.Extra = new(Side);
        var plate = Box.Plate("Plate", Surface.Ability);
        Press = plate.Tappable();
        icon = plate.Box.Sign(sign, Edge.Top, new(0, -60), 88);
        sweep = plate.Box.Image("Sweep", new(Texture.White), new(.06f, .05f, .04f, .72f));
        sweep.Fill = ImageFill.AgainstTheClock;
        sweep.Box.Fill(11);
        seconds = plate.Box.Label("Seconds", "", TextRole.Heading, 58, StoneBronzeUiTheme.Chalk);
        seconds.Box.Fill(new(0, 34), default);
        name = plate.Box.Label("Name", english, TextRole.Narrow, 36, StoneBronzeUiTheme.Chalk);
        name.Box.Place(Edge.Bottom, Edge.Bottom, new(0, 7), new(156, 44));
        name.OneLine(24);
        highlight = Box.Image("FxSelected", StoneBronzeUiTheme.Skin.Sprite("halo"), Aiming);
        highlight.Box.Fill(-19);
        var cross = Box.Plate("Cancel", Surface.Bronze, 2.2f);
        Cancel = cross.Tappable();
        StoneBronzeUiTheme.ApplyCloseButton(Cancel);
        cross.EdgeScale = 2.2f;
        cross.Box.Place(Edge.Left, Edge.Right, new(-CrossGap, 0), new(Cross));
    }

    public Box Box { get; }

    public Button Press { get; }

    public Button Cancel { get; }

    public void Present(in AbilityState state)
    {
        Press.Interactable = state.Ready || state.Selected;
        name.Colour = state.Selected ? Aiming : StoneBronzeUiTheme.Chalk.Faded(state.Ready ? 1 : .6f);
        icon.Colour = state.Ready ? Colour.White : new(.6f, .58f, .55f);
        sweep.Owner.SetActive(!state.Ready);
        // The page is drawn anew whenever something on it moves, so the shadow goes by small steps.
        sweep.Amount = MathF.Ceiling(state.Cooldown * SweepSteps) / SweepSteps;
        var left = state.Cooldown > 0 ? state.Seconds : -1;
        if (shownSeconds != left) seconds.Text = (shownSeconds = left) < 0 ? "" : $"{left}";
        highlight.Owner.SetActive(state.Selected);
        Cancel.Owner.SetActive(state.Selected);
    }
}

/// <summary>What an ability's button shows. Its default is that of an ability which the match doesn't know.</summary>
/// <param name="Cooldown">1 right after its use, 0 when it is ready.</param>
/// <param name="Seconds">How long it still rests.</param>
public readonly record struct AbilityState(bool Ready, bool Selected = false, float Cooldown = 0, int Seconds = 0);

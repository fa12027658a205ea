using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>
/// Button of one ability: the first press aims the ability, the second uses it, and a cross beside the button cancels the aim.
/// </summary>
public sealed class AbilityButton
{
    public const float Side = 160;

    /// <summary>Units by which the cross that cancels the aim stands out to the left.</summary>
    public const float CrossReach = CrossGap + CrossSide;

    private const float SweepSteps = 240, CrossGap = 14, CrossSide = 118;

    public static readonly Colour Aiming = new(1, .74f, .3f);

    private readonly Image icon, sweep, highlight;
    private readonly Label name, seconds;
    private int shownSeconds = -1;

    public AbilityButton(Box tray, string sign, string english)
    {
        Box = tray.Group(english);
        Box.ExtraSize = new(Side);
        var plate = Box.Plate("Plate", PlateKind.Ability);
        Press = plate.Tappable();
        icon = plate.Box.Sign(sign, Anchor.Top, new(0, -60), 88);
        sweep = plate.Box.Image("Sweep", new(Texture.White), new(.06f, .05f, .04f, .72f));
        sweep.Fill = ImageFill.AgainstTheClock;
        sweep.Box.Fill(11);
        seconds = plate.Box.Label("Seconds", "", TextRole.Heading, 58, StoneBronzeUiTheme.Chalk);
        seconds.Box.Fill(new(0, 34), default);
        name = plate.Box.Label("Name", english, TextRole.Narrow, 36, StoneBronzeUiTheme.Chalk);
        name.Box.Place(Anchor.Bottom, Anchor.Bottom, new(0, 7), new(156, 44));
        name.OneLine(24);
        highlight = Box.Image("FxSelected", StoneBronzeUiTheme.Skin.Sprite("halo"), Aiming);
        highlight.Box.Fill(-19);
        var cross = Box.Plate("Cancel", PlateKind.Bronze, 2.2f);
        Cancel = cross.Tappable();
        StoneBronzeUiTheme.ApplyCloseButton(Cancel);
        cross.EdgeScale = 2.2f;
        cross.Box.Place(Anchor.Left, Anchor.Right, new(-CrossGap, 0), new(CrossSide));
    }

    public Box Box { get; }

    public Button Press { get; }

    public Button Cancel { get; }

    /// <summary>Whether the ability is being aimed, so that the next press uses it.</summary>
    public bool IsAimed { get; private set; }

    public void Present(in AbilityState state)
    {
        IsAimed = state.Selected;
        Press.Interactable = state.Ready || state.Selected;
        name.Colour = state.Selected ? Aiming : StoneBronzeUiTheme.Chalk.Faded(state.Ready ? 1 : .6f);
        icon.Colour = state.Ready ? Colour.White : new(.6f, .58f, .55f);
        sweep.Owner.SetActive(!state.Ready);
        // The page is redrawn whenever something on it changes, so the shadow of the cooldown moves in small steps.
        sweep.Amount = MathF.Ceiling(state.Cooldown * SweepSteps) / SweepSteps;
        var secondsLeft = state.Cooldown > 0 ? state.Seconds : -1;
        if (shownSeconds != secondsLeft) seconds.Text = (shownSeconds = secondsLeft) < 0 ? "" : $"{secondsLeft}";
        highlight.Owner.SetActive(state.Selected);
        Cancel.Owner.SetActive(state.Selected);
    }
}

/// <summary>What an ability's button shows. The default value stands for an ability that the match doesn't know.</summary>
/// <param name="Cooldown">Share of the cooldown that is left: 1 right after the ability was used, 0 when it is ready.</param>
/// <param name="Seconds">Seconds until the ability is ready.</param>
public readonly record struct AbilityState(bool Ready, bool Selected = false, float Cooldown = 0, int Seconds = 0);

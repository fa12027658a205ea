using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>Mark at the screen's edge for an event outside the view. Pressing it moves the view there.</summary>
public sealed class AttentionMark
{
    public const float Side = 118;

    /// <summary>
    /// Real seconds for which a mark that has vanished can still be pressed, since a player about to press it would otherwise hit the
    /// ground below.
    /// </summary>
    private const float PressableSeconds = .6f;

    private readonly AttentionIndicatorStyle style;
    private readonly FadeGroup fade;
    private double shownAt = double.NegativeInfinity;

    public AttentionMark(Box page, AttentionIndicatorStyle style)
    {
        this.style = style;
        Box = page.Group("OffscreenAttentionIndicator");
        fade = Box.Add<FadeGroup>();
        Box.Image("Shadow", null, StoneBronzeUiTheme.Ink.Faded(.45f)).Box.Fill(new(7, 1), new(1, 7));
        var panel = Box.Plate("Panel", PlateKind.Panel, 2);
        Press = panel.Tappable();
        var signal = panel.Box.Group("Signal").Span(new(.18f, .4f), new(.82f, .94f));
        var diamond = signal.Image("Diamond", null, style.Signal);
        diamond.Box.Place(Anchor.Middle, Anchor.Middle, default, new(44));
        diamond.Box.Rotation = 45;
        signal.Image("Mark", null, StoneBronzeUiTheme.Chalk).Box.Place(Anchor.Middle, Anchor.Middle, new(0, 6), new(10, 28));
        signal.Image("Dot", null, StoneBronzeUiTheme.Chalk).Box.Place(Anchor.Middle, Anchor.Middle, new(0, -19), new(10));
        var band = panel.Box.Image("StatusBand", null, style.Band);
        band.Box.Span(new(.08f, .06f), new(.92f, .36f));
        band.Box.Label("Status", style.Word, TextRole.Emphasis, 25, StoneBronzeUiTheme.Chalk).OneLine(16);
    }

    public Box Box { get; }

    public Button Press { get; }

    /// <summary>Where the event is, or where its target was last.</summary>
    public Vector3 Place { get; set; }

    /// <param name="at">Middle of the mark, in units of the page.</param>
    /// <param name="scale">Keeps the mark large enough for a thumb on any screen.</param>
    public void Show(Vector2 at, float scale, double now)
    {
        var beat = ((float)Math.Sin(now * style.PulseSpeed) + 1) / 2;
        Box.Place(default, Anchor.Middle, at, new(Side));
        Box.Scale = new((1 + beat * style.PulseScale) * scale);
        fade.Alpha = .65f + .35f * beat;
        shownAt = now;
        Box.Owner.SetActive(true);
    }

    /// <summary>Makes the mark invisible. Returns whether it can still be pressed.</summary>
    public bool Leave(double now)
    {
        fade.Alpha = 0;
        if (now < shownAt + PressableSeconds) return true;
        Hide();
        return false;
    }

    public void Hide() => Box.Owner.SetActive(false);
}

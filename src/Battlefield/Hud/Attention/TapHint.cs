using Battlefield.View;
using Content.Strongholds.Marks;

namespace Battlefield.Hud;

/// <summary>Shows beginners what to tap: a golden arrow hops above the place, and a ring around its foot grows and shrinks.</summary>
[OnlyOne]
[Order(110)]
public sealed class TapHint : Component
{
    /// <summary>Seconds in which the ring grows and shrinks once, and metres above the place at which the arrow hops.</summary>
    private const float BeatSeconds = 2, RoofHeight = 8;

    /// <summary>Size of the arrow and height of its hops, in pixels of a 1080 high picture.</summary>
    private const float ArrowSize = 84, HopHeight = 26;

    private Box arrow = null!;
    private Image sign = null!;
    private GroundMark? ring;
    private Vector3 ringedPlace;

    /// <summary>The interface in which the arrow stands. Set by the code that adds this component.</summary>
    public BattleHud Hud { get; set; } = null!;

    /// <summary>The camera over the battle. Set by the code that adds this component.</summary>
    public CameraMove View { get; set; } = null!;

    /// <summary>The place to tap, or null to show nothing.</summary>
    public Vector3? Place { get; set; }

    protected override void OnStart()
    {
        arrow = Hud.Marks.Group("Beckoning");
        arrow.Image("Ground", StoneBronzeUiTheme.Skin.Sprite("glowSoft"), StoneBronzeUiTheme.Ink.Faded(.8f)).Box.Fill(-34);
        sign = arrow.Sign("battleIcons/chevron", Anchor.Middle, default, ArrowSize);
        sign.Colour = new(1, .84f, .36f);
    }

    protected override void OnLateUpdate()
    {
        if (Place is { } place)
        {
            if (ringedPlace != place) HideRing();
            if (ring == null) (ring, ringedPlace) = (GroundMarks.Glimmer(place, ScreenSize.Ring), place);
            var beat = (float)Math.Sin(Clock.RealNow * MathF.Tau / BeatSeconds);
            var width = ScreenSize.Ring * (1 + .07f * beat);
            ring!.Transform.LocalScale = new(width, 1, width);
            var roof = View.Camera.WorldToScreen(place + new Vector3(0, RoofHeight, 0));
            arrow.Owner.SetActive(roof.Z > 0);
            var unitsPerPixel = Hud.Page.Size.X / Screen.Width;
            var at = new Vector2(roof.X, roof.Y) * unitsPerPixel;
            // The arrow stays below the buttons and the standings, since above them it would seem to mean one of these.
            var plateHeight = MathF.Max(TopButtons.Side, Hud.Standings?.Size.Y ?? 0);
            at.Y = MathF.Min(at.Y, Hud.Page.Size.Y - BattleHud.Margin - (plateHeight + ArrowSize + HopHeight) * Hud.Scale);
            // An arrow below its place points up.
            sign.Box.Rotation = at.Y < View.Camera.WorldToScreen(place).Y * unitsPerPixel ? 0 : 180;
            arrow.Place(default, Anchor.Middle, at + new Vector2(0, (ArrowSize / 2 + HopHeight * MathF.Abs(beat)) * Hud.Scale), new(ArrowSize));
            arrow.Scale = new(Hud.Scale);
        }
        else
        {
            arrow.Owner.SetActive(false);
            HideRing();
        }
    }

    private void HideRing()
    {
        if (ring != null) ring.Owner.Destroy();
        ring = null;
    }
}

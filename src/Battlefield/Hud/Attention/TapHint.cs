using Battlefield.View;
using Content.Strongholds.Marks;

namespace Battlefield.Hud;

/// <summary>Shows beginners what to tap: a golden arrow hops above the place, and a ring around its foot grows and shrinks.</summary>
[OnlyOne]
[Order(110)]
public sealed class TapHint : Component
{
    private const float Breath = 2, RoofHeight = 8;

    /// <summary>Size of the arrow and height of its hops, in pixels of a 1080 high picture.</summary>
    private const float Arrow = 84, Hop = 26;

    private Box arrow = null!;
    private Image sign = null!;
    private GroundMark? ring;
    private Vector3 ringed;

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
        sign = arrow.Sign("battleIcons/chevron", Anchor.Middle, default, Arrow);
        sign.Colour = new(1, .84f, .36f);
    }

    protected override void OnLateUpdate()
    {
        if (Place is { } place)
        {
            if (ringed != place) HideRing();
            if (ring == null) (ring, ringed) = (GroundMarks.Glimmer(place, ScreenSize.Ring), place);
            var beat = (float)Math.Sin(Clock.RealNow * MathF.Tau / Breath);
            var wide = ScreenSize.Ring * (1 + .07f * beat);
            ring!.Transform.LocalScale = new(wide, 1, wide);
            var top = View.Camera.WorldToScreen(place + new Vector3(0, RoofHeight, 0));
            arrow.Owner.SetActive(top.Z > 0);
            var unit = Hud.Page.Size.X / Screen.Width;
            var at = new Vector2(top.X, top.Y) * unit;
            // The arrow stays below the buttons and the standings, since above them it would seem to mean one of these.
            var plates = MathF.Max(TopButtons.Side, Hud.Standings?.Size.Y ?? 0);
            at.Y = MathF.Min(at.Y, Hud.Page.Size.Y - BattleHud.Margin - (plates + Arrow + Hop) * Hud.Scale);
            // An arrow below its place points up.
            sign.Box.Rotation = at.Y < View.Camera.WorldToScreen(place).Y * unit ? 0 : 180;
            arrow.Place(default, Anchor.Middle, at + new Vector2(0, (Arrow / 2 + Hop * MathF.Abs(beat)) * Hud.Scale), new(Arrow));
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

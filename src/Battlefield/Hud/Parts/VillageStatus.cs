using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>
/// Shows the health of the village, how many raids have come, and whether it is day. Pressing the heart moves the view to the village.
/// </summary>
public sealed class VillageStatus
{
    public const float Height = TopButtons.Side;

    private static readonly Colour HeartRed = StoneBronzeUiTheme.Hex(0xB23A30);

    /// <summary>Real seconds for which the count of raids stands out when a raid sets out, and share by which its sign is larger then.</summary>
    private const float RaidHighlightSeconds = 1.6f, RaidHighlightGrowth = .35f;

    private readonly Image heart, raid, sky;
    private readonly Label health, wave;
    private (float, float, int Reached, int)? shown;
    private double raidCalledAt = double.NegativeInfinity;

    public VillageStatus(Box parent)
    {
        var plate = parent.Plate("TopLeftStats", PlateKind.Panel);
        plate.Colour = BattleHud.PlateTint;
        Box = plate.Box;
        var home = Box.Group("Home");
        home.Place(Anchor.Left, Anchor.Left, new(14, 0), new(314, Height));
        Home = home.Image("Target", null, Colour.Clear).Tappable();
        Home.Lifted = home;
        heart = home.Sign("battleIcons/heart", Anchor.Left, new(42, -1), 62);
        health = Number(home, 84, 222);
        Line(336);
        raid = Box.Sign("routeIcons/Battle", Anchor.Left, new(380, 0), 60);
        wave = Number(Box, 416, 116);
        Line(546);
        sky = Box.Sign("battleIcons/sun", Anchor.Left, new(590, 0), 64);

        Label Number(Box parent, float x, float width)
        {
            var label = parent.Label("Number", "", TextRole.Heading, 40, alignment: TextAlignment.Left);
            label.Box.Place(Anchor.Left, Anchor.Left, new(x, 0), new(width, 60));
            return label.OneLine(24).CanWarn();
        }

        void Line(float x) =>
            Box.Image("Line", null, StoneBronzeUiTheme.Ink.Faded(.22f)).Box.Place(Anchor.Left, Anchor.Middle, new(x, 0), new(2, 56));
    }

    public static Vector2 Size => new(636, Height);

    public Box Box { get; }

    public Button Home { get; }

    /// <param name="flash">1 right after damage, fading to 0.</param>
    public void Present(float current, float max, float flash, int reached, int waves, bool night)
    {
        if (shown != (current, max, reached, waves))
        {
            if (reached > (shown?.Reached ?? reached)) raidCalledAt = Clock.RealNow;
            shown = (current, max, reached, waves);
            (health.Text, wave.Text) = ($"{current:F0}/{max:F0}", $"{reached}/{waves}");
        }
        health.Warn(current <= .25f * max ? 1 : flash);
        heart.Colour = Colour.Mix(HeartRed, DangerText.Danger, flash);
        var highlight = Math.Clamp(1 - (float)(Clock.RealNow - raidCalledAt) / RaidHighlightSeconds, 0, 1);
        wave.Warn(highlight);
        raid.Box.Scale = new(1 + RaidHighlightGrowth * highlight);
        sky.Sprite = StoneBronzeUiTheme.Skin.Sprite(night ? "battleIcons/moon" : "battleIcons/sun");
    }
}

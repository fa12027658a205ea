using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>The buttons for speed, sound and upgrades in the upper right corner.</summary>
public sealed class TopButtons
{
    public const float Side = 118, Gap = 8, Width = 3 * Side + 2 * Gap;

    private const float FontSize = 25;

    private readonly Label speedFactor, speedCaption, soundCaption, upgradesCaption;
    private readonly Image bell;
    private int shownSpeed;

    public TopButtons(Box parent)
    {
        Box = parent.Group("TopRightButtons");
        Row = Box.Group("Row");
        Speed = Cell("Speed", PlateKind.Bronze);
        speedFactor = Speed.Get<Box>()!.Label("Text", "", TextRole.Heading, 46, StoneBronzeUiTheme.Chalk);
        speedFactor.Box.Place(Anchor.Top, Anchor.Top, new(0, -12), new(98, 62));
        speedCaption = Caption(Speed, "Speed");
        speedCaption.Colour = StoneBronzeUiTheme.Chalk;
        Sound = Cell("Mute", PlateKind.Card);
        (bell, soundCaption) = Signed(Sound, "battleIcons/bell", "Mute");
        Upgrades = Cell("Upgrades", PlateKind.Card);
        (_, upgradesCaption) = Signed(Upgrades, "battleIcons/upgrades", "Upgrades");

        Button Cell(string name, PlateKind surface)
        {
            var plate = Row.Plate(name, surface, surface == PlateKind.Bronze ? 1.6f : 1);
            plate.Colour = BattleHud.PlateTint;
            plate.Box.ExtraSize = new(Side);
            return plate.Tappable();
        }

        static (Image, Label) Signed(Button on, string sign, string caption)
        {
            var label = Caption(on, caption);
            return (on.Get<Box>()!.Sign(sign, Anchor.Top, new(0, -45), 62), label);
        }

        static Label Caption(Button on, string english)
        {
            var label = on.Get<Box>()!.Label("Caption", english, TextRole.Narrow, FontSize);
            label.Box.Place(Anchor.Bottom, Anchor.Bottom, new(0, 8), new(92, 34));
            return label;
        }
    }

    public Box Box { get; }

    public Box Row { get; }

    public Button Speed { get; }

    public Button Sound { get; }

    public Button Upgrades { get; }

    /// <param name="speed">Speed of the battle: 1, 2, or 4 while the button is held.</param>
    public void Present(int speed, bool muted)
    {
        if (shownSpeed != speed) speedFactor.Text = $"x{shownSpeed = speed}";
        speedFactor.Colour = speed == 4 ? new(1, .84f, .36f) : StoneBronzeUiTheme.Chalk;
        bell.Sprite = StoneBronzeUiTheme.Skin.Sprite(muted ? "battleIcons/bellMuted" : "battleIcons/bell");
        LocalizedText.Set(soundCaption, muted ? "Unmute" : "Mute");
    }

    /// <param name="overhang">Units by which the row extends beyond its block to the right.</param>
    public void Lay(float scale, float overhang)
    {
        Box.ExtraSize = new Vector2(Width, Side) * scale;
        Row.Place(Vector2.One, Vector2.One, new(overhang, 0), new(BoxLayout.Across(Row, Gap), Side));
        Row.Scale = new(scale);
        UiFactory.FitAlike(18, FontSize, speedCaption, soundCaption, upgradesCaption);
    }
}

using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>Card with the narrator's words, on which the player can turn back to earlier pages.</summary>
public sealed class NarrationCard
{
    /// <summary>Free space around all parts, and width of the bar that shows how far the text is scrolled.</summary>
    private const float Gap = 24, RailWidth = 32;

    /// <summary>Height of the heading and the buttons, and of the foot in which the buttons stand if there are several pages.</summary>
    private const float BarHeight = 88, FootHeight = 104;

    private const float MinTextHeight = 64;

    /// <summary>Usual size of the letters, and the one for a text that would otherwise not fit.</summary>
    private const float TextSize = 44, SmallTextSize = 34;

    private const string Heading = "WORD FROM THE WATCH";

    /// <summary>Smallest and largest size of the card, in pixels of a 1080 high picture.</summary>
    public static readonly Vector2 MinSize = new(520, MinTextHeight + FootHeight + BarHeight + 2 * Gap), MaxSize = new(1100, 600);

    private static readonly Colour CalmColour = new(1, .9f, .7f), UrgentColour = new(1, .73f, .45f);

    private readonly Label story, page;
    private readonly ScrollView scroll;
    private readonly Box viewport, rail, foot;
    private string shownStory = "";

    public NarrationCard(Box hud)
    {
        var card = hud.Plate("Narration", PlateKind.Ability);
        (Box, card.TakesPointers) = (card.Box, true);
        Box.Label("Heading", Heading, TextRole.Caption, 34, StoneBronzeUiTheme.Chalk, TextAlignment.Left).OneLine(28)
            .Box.Row(Gap, BarHeight, Gap, 2 * Gap + BarHeight);
        viewport = Box.Group("Viewport");
        viewport.Add<ClipBox>();
        story = viewport.Label("Story", "", TextRole.Body, TextSize, CalmColour, TextAlignment.TopLeft);
        scroll = viewport.MakeScrollable(story.Box);
        rail = Box.Group("Rail");
        ScrollIndicator.On(rail, scroll, StoneBronzeUiTheme.Bronze);
        var close = Box.Plate("Close", PlateKind.Bronze, 2);
        close.Box.Place(Vector2.One, Vector2.One, new(-Gap), new(BarHeight));
        StoneBronzeUiTheme.ApplyCloseButton(Close = close.Tappable());
        close.EdgeScale = 2;
        foot = Box.Group("Navigation").BottomRow(Gap, BarHeight, left: Gap, right: Gap);
        // The buttons stand near the middle, since marks at the screen's edge would cover them at the sides.
        (Previous, Next) = (Turn("Previous", -160, 90), Turn("Next", 160, -90));
        page = foot.Label("Page", "", TextRole.Emphasis, 36, StoneBronzeUiTheme.Chalk).OneLine(28);
        Box.Owner.SetActive(false);

        Button Turn(string name, float x, float degrees)
        {
            var plate = foot.Plate(name, PlateKind.Bronze, 2);
            plate.Box.Place(Anchor.Middle, Anchor.Middle, new(x, 0), new(150, BarHeight));
            plate.Box.Sign("battleIcons/chevron", Anchor.Middle, default, 46).Box.Rotation = degrees;
            var button = plate.Tappable();
            button.DisabledTint = new(.62f, .6f, .57f);
            return button;
        }
    }

    public Box Box { get; }

    public Button Close { get; }

    public Button Previous { get; }

    public Button Next { get; }

    /// <summary>Height of everything but the text.</summary>
    private float HeightWithoutText => BarHeight + Gap + BottomHeight;

    /// <summary>Height of what is below the text.</summary>
    private float BottomHeight => Gap + (foot.Owner.ActiveSelf ? FootHeight : 0);

    /// <param name="number">Number of the page, counted from 1.</param>
    public void Present(string title, string body, bool urgent, int number, int count)
    {
        story.Colour = urgent ? UrgentColour : CalmColour;
        // A page without a title of its own is called like the card, and needn't say so twice.
        LocalizedText.Set(story, title == Heading ? body : $"<b>{title}</b>\n{body}");
        page.Text = $"{number} / {count}";
        (Previous.Interactable, Next.Interactable) = (number > 1, number < count);
        foot.Owner.SetActive(count > 1);
        viewport.Fill(new(Gap, BottomHeight), new(Gap + RailWidth, Gap + BarHeight));
        rail.Fill(new(-Gap - 16, BottomHeight), new(Gap, Gap + BarHeight));
        rail.AnchorLow = new(1, 0);
    }

    /// <summary>Whether the whole text can be read in an area without scrolling, in letters of the usual size.</summary>
    public bool Holds(ReadingArea.Area room, float scale) => HeightWithoutText + TextHeightFor(TextSize, room.Width / scale) <= room.Height / scale;

    /// <summary>Returns the share of the text that can be read in an area without scrolling, in the smaller letters.</summary>
    public float ShareSeen(ReadingArea.Area room, float scale) =>
        Math.Clamp((room.Height / scale - HeightWithoutText) / TextHeightFor(SmallTextSize, room.Width / scale), 0, 1);

    /// <param name="room">The free area that the card may use, in units of its parent.</param>
    /// <param name="scale">Units of the parent that one unit of the card takes.</param>
    public void Lay(ReadingArea.Area room, float scale)
    {
        var (width, maxHeight) = (room.Width / scale, room.Height / scale);
        var size = Holds(room, scale) ? TextSize : SmallTextSize;
        // The card shows only whole lines; the player scrolls to the rest.
        var (textHeight, lineHeight) = (TextHeightFor(size, width), story.Style.Font.LineHeight * size);
        var height = HeightWithoutText + MathF.Min(textHeight, lineHeight * MathF.Floor((maxHeight - HeightWithoutText) / lineHeight));
        Box.Place(default, new(0, 1), new(room.X, room.Top), new(width, height));
        Box.Scale = new(scale);
        story.Box.ExtraSize = new(0, textHeight);
        if (shownStory == story.Text) return;
        shownStory = story.Text;
        scroll.Position = 1;
    }

    /// <summary>Gives the letters a size, and returns the height that the text then has.</summary>
    private float TextHeightFor(float size, float width)
    {
        story.Style = story.Style with { Size = size };
        return story.PreferredSizeAt(width - 2 * Gap - RailWidth).Y;
    }
}

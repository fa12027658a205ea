using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>Card with the narrator's words, on which the player can turn back to earlier pages.</summary>
public sealed class NarrationCard
{
    private const float Gap = 24, Bar = 88, Foot = 104, Around = Foot + Bar + 2 * Gap, Rail = 32, LeastText = 64;

    /// <summary>Smallest and largest size of the card, in pixels of a 1080 high picture.</summary>
    public static readonly Vector2 MinSize = new(520, LeastText + Around), MaxSize = new(1100, 600);

    private static readonly Colour CalmColour = new(1, .9f, .7f), Urgent = new(1, .73f, .45f);

    private readonly Label story, page;
    private readonly ScrollView scroll;
    private string shownStory = "";

    public NarrationCard(Box hud)
    {
        var card = hud.Plate("Narration", PlateKind.Ability);
        (Box, card.TakesPointers) = (card.Box, true);
        Box.Label("Heading", "WORD FROM THE WATCH", TextRole.Caption, 34, StoneBronzeUiTheme.Chalk.Faded(.72f), TextAlignment.Left).OneLine(28)
            .Box.Row(Gap, Bar - Gap, Gap, 2 * Gap + Bar);
        var viewport = Box.Group("Viewport").Fill(new(Gap, Gap + Foot), new(Gap + Rail, Gap + Bar));
        viewport.Add<ClipBox>();
        story = viewport.Label("Story", "", TextRole.Body, 44, CalmColour, TextAlignment.TopLeft);
        scroll = viewport.MakeScrollable(story.Box);
        var rail = Box.Group("Rail").Fill(new(-Gap - 16, Gap + Foot), new(Gap, Gap + Bar));
        rail.AnchorLow = new(1, 0);
        ScrollIndicator.On(rail, scroll, StoneBronzeUiTheme.Bronze);
        var close = Box.Plate("Close", PlateKind.Bronze, 2);
        close.Box.Place(Vector2.One, Vector2.One, new(-Gap), new(Bar));
        StoneBronzeUiTheme.ApplyCloseButton(Close = close.Tappable());
        close.EdgeScale = 2;
        var foot = Box.Group("Navigation");
        (foot.AnchorLow, foot.AnchorHigh, foot.Pivot, foot.Position, foot.ExtraSize) =
            (default, new(1, 0), Anchor.Bottom, new(0, Gap), new(-2 * Gap, Bar));
        // The buttons stand near the middle, since marks at the screen's edge would cover them at the sides.
        (Previous, Next) = (Turn("Previous", -160, 90), Turn("Next", 160, -90));
        page = foot.Label("Page", "", TextRole.Emphasis, 36, StoneBronzeUiTheme.Chalk).OneLine(28);
        Box.Owner.SetActive(false);

        Button Turn(string name, float aside, float turn)
        {
            var plate = foot.Plate(name, PlateKind.Bronze, 2);
            plate.Box.Place(Anchor.Middle, Anchor.Middle, new(aside, 0), new(150, Bar));
            plate.Box.Sign("battleIcons/chevron", Anchor.Middle, default, 46).Box.Rotation = turn;
            var button = plate.Tappable();
            button.DisabledTint = new(.62f, .6f, .57f);
            return button;
        }
    }

    public Box Box { get; }

    public Button Close { get; }

    public Button Previous { get; }

    public Button Next { get; }

    /// <param name="number">Number of the page, counted from 1.</param>
    public void Present(string title, string body, bool urgent, int number, int count)
    {
        story.Colour = urgent ? Urgent : CalmColour;
        LocalizedText.Set(story, $"<b>{title}</b>\n{body}");
        page.Text = $"{number} / {count}";
        (Previous.Interactable, Next.Interactable) = (number > 1, number < count);
    }

    /// <summary>Whether the whole text can be read in an area without scrolling.</summary>
    public bool Holds(ReadingArea.Area room, float scale) => Around + TextHeightFor(room.Width / scale) <= room.Height / scale;

    /// <param name="room">The free area that the card may use, in units of its parent.</param>
    /// <param name="scale">Units of the parent that one unit of the card takes.</param>
    public void Lay(ReadingArea.Area room, float scale)
    {
        var (width, most) = (room.Width / scale, room.Height / scale);
        // The card shows only whole lines; the player scrolls to the rest.
        var (text, line) = (TextHeightFor(width), story.Style.Font.LineHeight * story.Style.Size);
        var height = Around + MathF.Min(text, line * MathF.Floor((most - Around) / line));
        Box.Place(default, new(0, 1), new(room.X, room.Top), new(width, height));
        Box.Scale = new(scale);
        story.Box.ExtraSize = new(0, text);
        if (shownStory == story.Text) return;
        shownStory = story.Text;
        scroll.Position = 1;
    }

    private float TextHeightFor(float width) => story.PreferredSizeAt(width - 2 * Gap - Rail).Y;
}

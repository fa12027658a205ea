using Content.Skin.Pieces;

namespace Battlefield.Hud;

/// <summary>The narrator's word to the player, with earlier pages to turn back to.</summary>
public sealed class NarrationCard
{
    private const float Gap = 24, Bar = 88, Foot = 104, Around = Foot + Bar + 2 * Gap, Rail = 32, LeastText = 64;

    /// <summary>What it needs, and the most that it takes, on a picture 1080 pixels high.</summary>
    public static readonly Vector2 Least = new(520, LeastText + Around), Most = new(1100, 600);

    private static readonly Colour Calm = new(1, .9f, .7f), Urgent = new(1, .73f, .45f);

    private readonly Label story, page;
    private readonly ScrollView scroll;
    private string told = "";

    public NarrationCard(Box hud)
    {
        var card = hud.Plate("Narration", Surface.Ability);
        (Box, card.IsTarget) = (card.Box, true);
        Box.Label("Heading", "WORD FROM THE WATCH", TextRole.Caption, 34, StoneBronzeUiTheme.Chalk.Faded(.72f), TextAlignment.Left).OneLine(28)
            .Box.Row(Gap, Bar - Gap, Gap, 2 * Gap + Bar);
        var viewport = Box.Group("Viewport").Fill(new(Gap, Gap + Foot), new(Gap + Rail, Gap + Bar));
        viewport.Add<ClipBox>();
        story = viewport.Label("Story", "", TextRole.Body, 44, Calm, TextAlignment.TopLeft);
        scroll = viewport.Scrolling(story.Box);
        var rail = Box.Group("Rail").Fill(new(-Gap - 16, Gap + Foot), new(Gap, Gap + Bar));
        rail.AnchorLow = new(1, 0);
        ScrollRail.On(rail, scroll, StoneBronzeUiTheme.Bronze);
        var close = Box.Plate("Close", Surface.Bronze, 2);
        close.Box.Place(Vector2.One, Vector2.One, new(-Gap), new(Bar));
        StoneBronzeUiTheme.ApplyCloseButton(Close = close.Tappable());
        close.EdgeScale = 2;
        var foot = Box.Group("Navigation");
        (foot.AnchorLow, foot.AnchorHigh, foot.Pivot, foot.Position, foot.Extra) = (default, new(1, 0), Edge.Bottom, new(0, Gap), new(-2 * Gap, Bar));
        // At the sides, marks at the screen's edge would lie on them.
        (Previous, Next) = (Turn("Previous", -160, 90), Turn("Next", 160, -90));
        page = foot.Label("Page", "", TextRole.Emphasis, 36, StoneBronzeUiTheme.Chalk).OneLine(28);
        Box.Owner.SetActive(false);

        Button Turn(string name, float aside, float turn)
        {
            var plate = foot.Plate(name, Surface.Bronze, 2);
            plate.Box.Place(Edge.Middle, Edge.Middle, new(aside, 0), new(150, Bar));
            plate.Box.Sign("battleIcons/chevron", Edge.Middle, default, 46).Box.Turn = turn;
            var button = plate.Tappable();
            button.DisabledTint = new(.62f, .6f, .57f);
            return button;
        }
    }

    public Box Box { get; }

    public Button Close { get; }

    public Button Previous { get; }

    public Button Next { get; }

    /// <param name="number">Which page it is, counted from 1.</param>
    public void Present(string title, string body, bool urgent, int number, int count)
    {
        story.Colour = urgent ? Urgent : Calm;
        LocalizedText.Set(story, $"<b>{title}</b>\n{body}");
        page.Text = $"{number} / {count}";
        (Previous.Interactable, Next.Interactable) = (number > 1, number < count);
    }

    /// <summary>Whether all that it says can be read in an area without scrolling.</summary>
    public bool Holds(ReadingArea.Area room, float scale) => Around + TextIn(room.Width / scale) <= room.Height / scale;

    /// <param name="room">The free area that it may use, in units of what it stands in.</param>
    /// <param name="scale">Of those units, how many one of the card's own takes.</param>
    public void Lay(ReadingArea.Area room, float scale)
    {
        var (width, most) = (room.Width / scale, room.Height / scale);
        // Lines that find no room are scrolled to, and none is cut in half.
        var (text, line) = (TextIn(width), story.Style.Font.LineHeight * story.Style.Size);
        var height = Around + MathF.Min(text, line * MathF.Floor((most - Around) / line));
        Box.Place(default, new(0, 1), new(room.X, room.Top), new(width, height));
        Box.Scale = new(scale);
        story.Box.Extra = new(0, text);
        if (told == story.Text) return;
        told = story.Text;
        scroll.Position = 1;
    }

    private float TextIn(float width) => story.PreferredAt(width - 2 * Gap - Rail).Y;
}

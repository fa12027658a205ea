namespace Battlefield.Hud;

/// <summary>The shop for buffs. It scrolls sideways and, where the dock is narrow, opens above it.</summary>
public sealed class PurchaseTray
{
    private readonly Box viewport, grid, rail;
    private readonly ScrollView scroll;
    private readonly List<BuffCard> cards = [];

    public PurchaseTray(Box dock)
    {
        Box = dock.Group("BuffScrollViewport");
        viewport = Box.Group("ContentViewport");
        viewport.Image("Catcher", null, Colour.Clear).TakesPointers = true;
        scroll = viewport.Owner.Add<ScrollView>();
        grid = viewport.Group("BuffButtons");
        (scroll.Content, scroll.IsHorizontal) = (grid, true);
        rail = Box.Group("Rail");
        ScrollIndicator.On(rail, scroll, StoneBronzeUiTheme.Chalk.Faded(.85f));
    }

    public Box Box { get; }

    public IReadOnlyList<BuffCard> Cards => cards;

    /// <summary>Returns room for cards of 168 with a gap of 24 below them in each row, and for 8 at both edges.</summary>
    public static float Height(int width, int height) => RowCount(width, height) * (168 + 24) + 2 * 8;

    public void Present(ReadOnlySpan<BuffOffer> offers)
    {
        for (var i = cards.Count; i < offers.Length; i++) cards.Add(new(grid, offers[i].Name));
        for (var i = 0; i < offers.Length; i++) cards[i].Present(offers[i]);
    }

    /// <param name="roomAtRight">Room between the tray and the screen's right edge, into which cards extend instead of being cut off.</param>
    public void Lay(int width, int height, float roomAtRight)
    {
        var (portrait, isSingleRow) = (width < height, CommandDockLayout.UsesSingleRow(width, height));
        var gutter = isSingleRow ? 24 : 64;
        viewport.Fill(new(gutter, 0), new(gutter, 0));
        viewport.Owner.Get<ClipBox>()!.Beyond = new(gutter, 0, gutter + roomAtRight, 0);
        var viewportWidth = viewport.Size.X;
        // Beside the recruits there is room for five cards and the gaps between them, above them for three.
        var cardWidth = isSingleRow
            ? Math.Clamp((viewportWidth - 32 - 64) / 5, 288, 292)
            : MathF.Min(portrait ? 292 : 308, MathF.Max(250, (viewportWidth - 24) / 3));
        Vector2 cell = new(cardWidth, portrait ? 160 : 168), spacing = new(portrait ? 12 : 16, 24);
        var size = BoxLayout.Grid(grid, RowCount(width, height), cell, spacing, new(portrait ? 12 : 20, 8, 12, 8));
        var corner = isSingleRow ? Anchor.Left : new(0, 1);
        grid.Place(corner, corner, default, size);
        // Each notch of a mouse wheel brings the next card.
        (scroll.Position, scroll.WheelStep) = (1, cardWidth + spacing.X);
        rail.Place(Anchor.Bottom, Anchor.Middle, new(0, isSingleRow ? -22 : 10), new(260, 6));
    }

    /// <summary>Tall screens have room for two rows of cards.</summary>
    private static int RowCount(int width, int height) => width * 1.5f <= height ? 2 : 1;
}

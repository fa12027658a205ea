namespace Battlefield.Hud;

/// <summary>
/// Column of running buffs at the left edge, between the parts above it and the notices. If there isn't room for all cards, all are small
/// and stand side by side.
/// </summary>
public sealed class RunningBuffs
{
    /// <summary>Least distance from the page's upper edge, from the parts above and below, and from the left edge.</summary>
    private const float MinTop = 304, Gap = 16, SideMargin = 28;

    /// <summary>Greatest size of the column, in units of the cards.</summary>
    private const float MaxWidth = 256, MaxHeight = 532;

    /// <summary>Distance between cards and around them, greatest height of small cards, and how many of those stand side by side.</summary>
    private const float Spacing = 8, Inset = 6, SmallHeight = 54, Columns = 2;

    /// <summary>Share of their usual size to which whole cards may shrink first. On a phone nobody could read them then.</summary>
    private const float MinScaleShare = .8f;

    private readonly List<RunningBuffCard> cards = [];

    /// <summary>Room for the column in units of the page, and the cards' usual scale there.</summary>
    private Vector2 room;
    private float usualScale = 1;

    public RunningBuffs(Box parent)
    {
        Box = parent.Group("ActiveBuffs");
        Box.Owner.Add<ClipBox>();
        Column = Box.Group("Cards");
    }

    public Box Box { get; }

    /// <summary>Holds all cards, and is as high as they are together.</summary>
    public Box Column { get; }

    public bool IsEmpty => cards.Count == 0;

    public void Present(ReadOnlySpan<BuffSummary> running)
    {
        var count = cards.Count;
        for (var i = cards.Count - 1; i >= 0; i--)
        {
            if (IsRunning(running, cards[i].Name)) continue;
            cards[i].Box.Owner.HideAndDestroy();
            cards.RemoveAt(i);
        }
        var hasChanged = cards.Count != count;
        foreach (ref readonly var buff in running)
        {
            var card = Find(buff.Name);
            if (card is null)
            {
                cards.Add(card = new(Column, buff.Name));
                hasChanged = true;
            }
            card.Present(buff);
        }
        if (!hasChanged) return;
        Stack();
        // The cards may now be small.
        foreach (ref readonly var buff in running) Find(buff.Name)!.Present(buff);
    }

    /// <param name="top">Units from the upper edge to the end of the parts above.</param>
    /// <param name="bottom">Units from the lower edge to the end of the parts below.</param>
    /// <param name="scale">Enlarges the cards where a unit of the page is too small to read them.</param>
    public void Lay(Vector2 page, float top, float bottom, float scale)
    {
        var y = MathF.Max(MinTop, top + Gap);
        (room, usualScale) = (new(page.X - 2 * SideMargin, page.Y - y - bottom - Gap), scale);
        Box.Place(new(0, 1), new(0, 1), new(SideMargin, -y), default);
        Stack();
    }

    private static bool IsRunning(ReadOnlySpan<BuffSummary> running, string name)
    {
        foreach (ref readonly var buff in running)
            if (buff.Name == name) return true;
        return false;
    }

    private void Stack()
    {
        var whole = 2 * Inset - Spacing;
        foreach (var card in cards) whole += card.WholeHeight + Spacing;
        var minScale = (TouchSizes.AreUsed ? 1 : MinScaleShare) * usualScale;
        var areSmall = whole > MathF.Min(room.Y / minScale, MaxHeight);
        var scale = areSmall ? usualScale : MathF.Min(room.Y / whole, usualScale);
        Vector2 size = new(MathF.Min(MaxWidth, room.X), Math.Clamp(room.Y / scale, 1, MaxHeight));
        // The narrator's page lies beside this box, and would move if the box shrank with its cards.
        (Box.Scale, Box.ExtraSize) = (new(scale), size with { X = size.X * usualScale / scale });
        var rows = MathF.Ceiling(cards.Count / Columns);
        var smallHeight = MathF.Min(SmallHeight, (size.Y - 2 * Inset + Spacing) / rows - Spacing);
        foreach (var card in cards)
        {
            card.IsSmall = areSmall;
            card.Box.ExtraSize = new(0, areSmall ? smallHeight : card.WholeHeight);
        }
        // The cards begin at the margin, right below the village's status.
        Column.Place(new(0, 1), new(0, 1), new(-Inset, 0), new(size.X, 0));
        Column.ExtraSize = size with
        {
            Y = areSmall
                ? Column.Grid((int)rows, new((size.X - 2 * Inset + Spacing) / Columns - Spacing, smallHeight), new(Spacing), new(Inset)).Y
                : BoxLayout.Down(Column, Spacing, Inset),
        };
    }

    private RunningBuffCard? Find(string name)
    {
        foreach (var card in cards)
            if (card.Name == name) return card;
        return null;
    }
}

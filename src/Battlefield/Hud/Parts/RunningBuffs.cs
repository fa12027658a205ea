namespace Battlefield.Hud;

/// <summary>Column of running buffs at the left edge, between the parts above it and the dock.</summary>
public sealed class RunningBuffs
{
    /// <summary>Least distance from the page's upper edge, from the parts above and below, and from the left edge.</summary>
    private const float MinTop = 304, Gap = 16, SideMargin = 28;

    /// <summary>Greatest size of the column, in units of the cards. Three whole cards fit in.</summary>
    private const float MaxWidth = 256, MaxHeight = 532;

    private readonly List<RunningBuffCard> cards = [];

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
            // The card is destroyed only at the end of the frame. Once it is hidden, the others close the gap at once.
            cards[i].Box.Owner.SetActive(false);
            cards[i].Box.Owner.Destroy();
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
        if (hasChanged) Stack();
    }

    /// <param name="top">Units from the upper edge to the end of the parts above.</param>
    /// <param name="bottom">Height of the dock and its handle.</param>
    /// <param name="scale">Enlarges the cards where a unit of the page is too small to read them.</param>
    public void Lay(Vector2 page, float top, float bottom, float scale)
    {
        Box.Scale = new(scale);
        var y = MathF.Max(MinTop, top + Gap);
        var height = Math.Clamp((page.Y - y - bottom - Gap) / scale, 1, MaxHeight);
        Box.Place(new(0, 1), new(0, 1), new(SideMargin, -y), new(MathF.Min(MaxWidth, page.X - 2 * SideMargin), height));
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
        Column.Place(new(0, 1), new(0, 1), default, new(Box.ExtraSize.X, 0));
        Column.ExtraSize = new(Box.ExtraSize.X, BoxLayout.Down(Column, 8, 6));
    }

    private RunningBuffCard? Find(string name)
    {
        foreach (var card in cards)
            if (card.Name == name) return card;
        return null;
    }
}

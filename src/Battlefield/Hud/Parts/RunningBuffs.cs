namespace Battlefield.Hud;

/// <summary>The column of running buffs at the left edge, between what stands above it and the dock.</summary>
public sealed class RunningBuffs
{
    private const float Below = 304, Gap = 16, Aside = 28, Widest = 256, Highest = 520;

    private readonly List<RunningBuffCard> cards = [];

    public RunningBuffs(Box parent)
    {
        Box = parent.Group("ActiveBuffs");
        Box.Owner.Add<ClipBox>();
        Column = Box.Group("Cards");
    }

    public Box Box { get; }

    /// <summary>As high as all its cards.</summary>
    public Box Column { get; }

    public bool IsEmpty => cards.Count == 0;

    public void Present(ReadOnlySpan<BuffSummary> running)
    {
        var count = cards.Count;
        for (var i = cards.Count - 1; i >= 0; i--)
        {
            if (Runs(running, cards[i].Name)) continue;
            // It leaves at the end of the frame, and the others close up now.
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

    /// <param name="top">How far below the upper edge the parts above end.</param>
    /// <param name="bottom">How high the dock and its handle reach.</param>
    /// <param name="scale">Larger where the page has more units than the eye can read.</param>
    public void Lay(Vector2 page, float top, float bottom, float scale)
    {
        Box.Scale = new(scale);
        var y = MathF.Max(Below, top + Gap);
        var height = Math.Clamp((page.Y - y - bottom - Gap) / scale, 1, Highest);
        Box.Place(new(0, 1), new(0, 1), new(Aside, -y), new(MathF.Min(Widest, page.X - 2 * Aside), height));
        Stack();
    }

    private static bool Runs(ReadOnlySpan<BuffSummary> running, string name)
    {
        foreach (ref readonly var buff in running)
            if (buff.Name == name) return true;
        return false;
    }

    private void Stack()
    {
        Column.Place(new(0, 1), new(0, 1), default, new(Box.Extra.X, 0));
        Column.Extra = new(Box.Extra.X, Placing.Down(Column, 8, 6));
    }

    private RunningBuffCard? Find(string name)
    {
        foreach (var card in cards)
            if (card.Name == name) return card;
        return null;
    }
}

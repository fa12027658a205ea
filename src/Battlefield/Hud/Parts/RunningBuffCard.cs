using Content.InterfaceArt.Pieces;

namespace Battlefield.Hud;

/// <summary>
/// Card of a running buff: what it changes, how long it lasts, and how often it was bought. A small card shows only its sign and the time.
/// </summary>
public sealed class RunningBuffCard
{
    private const float Height = 168, HeightWithoutTime = 140;

    private static readonly Colour ErrorInk = new(.5f, .075f, .045f), StackInk = new(1, .83f, .55f);

    private readonly Box content;
    private readonly Label name, stats, duration, stack;
    private readonly Image icon, clock, badge;
    private (int Left, int Stacks) shown;

    public RunningBuffCard(Box column, string buff)
    {
        Plate = column.Plate(buff, PlateKind.Panel);
        Box.ExtraSize = new(0, Height);
        content = Box.Group("Content");
        icon = content.Sign($"buffIcons/{buff}", default, default, 24);
        Name = buff;
        name = Text("Name", new(0, .72f), Vector2.One, new(36, 0), new(0, 0), 18, 22, StoneBronzeUiTheme.Ink);
        LocalizedText.Set(name, buff);
        stats = Text("Stats", new(0, .25f), new(1, .72f), new(8, 1), new(8, 1), 19, 22, StoneBronzeUiTheme.Ink);
        duration = Text("Duration", default, Vector2.One, default, default, 19, 21.5f, StoneBronzeUiTheme.Moss);
        clock = content.Sign("battleIcons/hourglass", new(0, .125f), new(20, 0), 22);
        badge = content.Image("StackBadge", null, new(.16f, .09f, .045f, .74f));
        stack = badge.Box.Label("Stack", "", TextRole.Emphasis, 22, StackInk).OneLine(18);
        Arrange();

        Label Text(string called, Vector2 from, Vector2 to, Vector2 low, Vector2 high, float smallest, float largest, Colour ink)
        {
            var label = content.Label(called, "", TextRole.Narrow, largest, ink, TextAlignment.Left);
            label.Box.Fill(low, high).Span(from, to);
            return label.OneLine(smallest);
        }
    }

    public string Name { get; }

    public Image Plate { get; }

    public Box Box => Plate.Box;

    /// <summary>Height of the card while it isn't small.</summary>
    public float WholeHeight { get; private set; } = Height;

    public bool IsSmall
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            shown = default;
            Arrange();
        }
    }

    public void Present(in BuffSummary buff)
    {
        LocalizedText.Set(stats, buff.Effect);
        var secondsLeft = (int)MathF.Ceiling(buff.Left);
        if ((secondsLeft, buff.Stacks) != shown)
        {
            shown = (secondsLeft, buff.Stacks);
            LocalizedText.Set(duration, IsSmall ? $"{secondsLeft / 60}:{secondsLeft % 60:00}" : $"{BuffWords.TimeLeft(secondsLeft)} LEFT");
            stack.Text = $"x{buff.Stacks}";
        }
        duration.Colour = clock.Colour = buff.RunsLow ? ErrorInk : StoneBronzeUiTheme.Moss;
        duration.Owner.SetActive(buff.ShowsTime);
        clock.Owner.SetActive(buff.ShowsTime && !IsSmall);
        stats.Box.AnchorLow = new(0, buff.ShowsTime ? .25f : .04f);
        WholeHeight = buff.ShowsTime ? Height : HeightWithoutTime;
        badge.Owner.SetActive(buff.Stacks > 1);
    }

    private void Arrange()
    {
        Vector2 inset = IsSmall ? new(12, 4) : new(22);
        content.Fill(inset, inset);
        // On a small card the badge stands out above the edge, so that it covers neither the sign nor the time.
        badge.Box.Place(Vector2.One, Vector2.One, IsSmall ? new(16, 10) : new(21), new(42, 27));
        name.Owner.SetActive(!IsSmall);
        stats.Owner.SetActive(!IsSmall);
        if (IsSmall) icon.Box.Place(Anchor.Left, Anchor.Left, default, new(32));
        else icon.Box.Place(new(0, .86f), Anchor.Left, new(8, 0), new(24));
        if (IsSmall) duration.Box.Fill(new(38, 0), new(0, 8));
        else duration.Box.Fill(new(34, 1), new(8, 1));
        duration.Box.AnchorHigh = new(1, IsSmall ? 1 : .25f);
    }
}

/// <summary>A buff that runs in the village.</summary>
/// <param name="Effect">What the buff changes, in at most two lines.</param>
public readonly record struct BuffSummary(string Name, string Effect, float Left, float Whole, int Stacks = 1)
{
    /// <summary>Longest duration in seconds for which the remaining time is shown. For longer buffs it hardly matters.</summary>
    private const float LongestTimer = 3600;

    public bool RunsLow => Left <= .2f * Whole;

    public bool ShowsTime => Whole is > 0 and <= LongestTimer;
}

using Content.InterfaceArt.Pieces;
using Engine.Text;

namespace Roguelike.Hud;

/// <summary>
/// A row of the village's panel for an upgrade, a deed or a gift: what it gives, how far it has come, and the button that pays for
/// more.
/// </summary>
internal sealed class UpgradeRow
{
    public const float Width = 680, Height = 128;

    /// <summary>Most levels that are shown by a mark each. More are shown by a bar.</summary>
    private const int MaxMarks = 12;

    /// <summary>Left end of the line of marks, and its distance from the row's upper edge.</summary>
    private const float MarksLeft = 30, MarksY = -Height / 2;

    /// <summary>Size of a mark, and distance between the middles of two.</summary>
    private const float MarkSize = 20, MarksApart = 30;

    /// <summary>Width of the bar, which is that of the longest line of marks.</summary>
    private const float TrackWidth = MarksApart * (MaxMarks - 1) + MarkSize;

    private const float TextLeft = 28;

    /// <summary>How far the price is moved to the right, to make room for its gem.</summary>
    private const float PriceShift = 18;

    /// <summary>Smallest letters for an explanation of two lines, and for one of a single line.</summary>
    private const float LongLetters = 13, ShortLetters = 16;

    private static readonly Colour MarkEmpty = new(.45f, .42f, .37f, .45f);

    private readonly Image plate, track, progress, buy, gem;
    private readonly Image[] marks;
    private readonly Label name, value, cost;
    private readonly DifficultyEmblem emblem;

    public UpgradeRow(Box panel, UlmarUiSkin skin, int index, Action<string> pay)
    {
        plate = panel.Plate($"Line{index + 1}", PlateKind.Card, Anchor.Top, Anchor.Top, new(0, PlaceOf(index)), new(Width, Height), 1.4f);
        track = plate.Box.Sprite("Track", skin.BarFill, Anchor.TopLeft, new(MarksLeft + TrackWidth / 2, MarksY), new(TrackWidth, 10), MarkEmpty);
        progress = track.Box.Image("Progress", skin.BarFill, UiFactory.Bronze);
        progress.Fill = ImageFill.FromLeft;
        progress.Box.Fill();
        buy = plate.Box.Plate("Build", PlateKind.Primary, Anchor.Right, Anchor.Right, new(-18, 0), new(200, 92), 1.5f);
        name = plate.Box.Label("Name", "", TextRole.Emphasis, 27, Anchor.TopLeft, new(TextLeft, -34), 400, alignment: TextAlignment.Left).BestFit(20);
        value = plate.Box.Label("Value", "", TextRole.Body, 22, Anchor.TopLeft, new(TextLeft, -96), 420, UiFactory.MutedInk, TextAlignment.Left)
            .BestFit(ShortLetters);
        marks = [.. Enumerable.Range(0, MaxMarks).Select(mark => plate.Box.Sprite(
            "Mark", skin.Gem, Anchor.TopLeft, new(MarksLeft + MarkSize / 2 + MarksApart * mark, MarksY), new(MarkSize)))];
        emblem = new SceneObject("Emblem", plate.Transform).Add<DifficultyEmblem>();
        emblem.Box.Place(Anchor.TopLeft, Anchor.Middle, new(MarksLeft + MarksApart * DeedCatalog.Tiers + 24, MarksY), new(34));
        gem = buy.Box.Sprite("Gem", skin.Gem, Anchor.Middle, new(-58, 0), new(24), MenuParts.StoneTint);
        cost = buy.Box.Label("Cost", "", TextRole.Caption, 30, Anchor.Middle, new(PriceShift, 0), 160, StoneBronzeUiTheme.ActionLight);
        Buy = buy.Tappable(() => pay(Id));
    }

    public string Id { get; private set; } = "";

    public Button Buy { get; }

    public bool CanPay => plate.Owner.ActiveSelf && Buy.Interactable;

    /// <summary>Returns the upper edge of a row in the panel.</summary>
    public static float PlaceOf(int index) => -140 - 140 * index;

    public void Hide()
    {
        plate.Owner.SetActive(false);
        Id = "";
    }

    /// <param name="explanation">The text below the title, in the player's language.</param>
    /// <param name="lines">Lines that the explanation may take: one for a figure, two for a rule.</param>
    public void Show(string id, string title, string explanation, int lines)
    {
        plate.Owner.SetActive(true);
        Id = id;
        LocalizedText.Set(name, title);
        value.Style = value.Style with { SmallestSize = lines > 1 ? LongLetters : ShortLetters, Wraps = lines > 1 };
        value.Box.ExtraSize = value.Box.ExtraSize with { Y = lines > 1 ? 44 : 33 };
        LocalizedText.SetLiteral(value, explanation);
        emblem.Owner.SetActive(false);
    }

    /// <summary>Shows the level with a gem for each one reached, or with a bar if there are too many.</summary>
    public void ShowLevel(int level, int maxLevel)
    {
        if (maxLevel <= MaxMarks) ShowMarks(maxLevel, mark => mark < level ? UiFactory.Bronze : null);
        else ShowMarks(0, static _ => null);
        track.Owner.SetActive(maxLevel > MaxMarks);
        progress.Amount = level / (float)maxLevel;
    }

    /// <param name="colours">Returns the colour of a mark by its index, or null for an empty one.</param>
    public void ShowMarks(int count, Func<int, Colour?> colours)
    {
        track.Owner.SetActive(false);
        for (var i = 0; i < MaxMarks; i++)
        {
            marks[i].Owner.SetActive(i < count);
            marks[i].Colour = colours(i) ?? MarkEmpty;
        }
    }

    /// <summary>Shows the shield of the highest tier that was won; 0 hides it.</summary>
    public void ShowTier(int tier)
    {
        emblem.Owner.SetActive(tier > 0);
        if (tier > 0) emblem.SetTier(tier, RunDifficulty.Metal(tier));
    }

    /// <param name="price">Null if there is nothing left to pay for.</param>
    public void ShowPrice(string? price, Colour currency, PlateKind surface, bool canPay)
    {
        StoneBronzeUiTheme.Apply(buy, surface);
        buy.EdgeScale = 1.5f;
        Buy.Interactable = canPay;
        gem.Owner.SetActive(price is not null);
        gem.Colour = currency;
        cost.Box.Position = new(price is null ? 0 : PriceShift, 0);
        cost.Colour = canPay ? StoneBronzeUiTheme.ActionLight : UiFactory.MutedInk;
        if (price is null) LocalizedText.Set(cost, "DONE");
        else LocalizedText.SetLiteral(cost, price);
    }
}

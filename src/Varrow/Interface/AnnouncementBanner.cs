using Content.InterfaceArt.Pieces;
using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>A banner for short messages. It shows one at a time, the latest.</summary>
public sealed class AnnouncementBanner : Component
{
    /// <summary>Seconds that the banner takes to appear and to disappear.</summary>
    private const float FadeIn = .18f, FadeOut = .35f;

    /// <summary>Margins around the text of a wide banner, which has room for the ornaments, and of a small one.</summary>
    private static readonly Vector2 WideInset = new(118, 18), SmallInset = new(26, 16);

    private FadeGroup group = null!;
    private Image[] ornaments = [];
    private Label text = null!;
    private double shownAt, hideAt = double.NegativeInfinity;

    public bool Showing => Clock.RealNow < hideAt;

    /// <summary>Whether the banner is a small plate, with small letters on several lines instead of one line between ornaments.</summary>
    public bool IsSmall
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var ornament in ornaments) ornament.Owner.SetActive(!value);
            SetText(value);
        }
    }

    public static AnnouncementBanner Create(Box parent)
    {
        var plate = parent.Plate("Announcement", PlateKind.Panel, scale: 1.25f);
        var banner = plate.Add<AnnouncementBanner>();
        banner.group = plate.Add<FadeGroup>();
        (banner.group.Alpha, banner.group.Interactable, banner.group.BlocksPointers) = (0, false, false);
        plate.Frame(UiFactory.Edges.None);
        banner.ornaments =
        [
            plate.Box.Emblem("OrnamentL", anchor: new(0, .5f), at: new(84, 0)),
            plate.Box.Emblem("OrnamentR", anchor: new(1, .5f), at: new(-84, 0)),
        ];
        banner.text = plate.Box.Label("Text", "", TextRole.Heading, size: 44);
        banner.SetText(isSmall: false);
        return banner;
    }

    public void Show(string message, float seconds)
    {
        LocalizedText.Set(text, message);
        // A message that replaces a visible one doesn't fade in again.
        shownAt = Clock.RealNow - (group.Alpha > .5f ? FadeIn : 0);
        hideAt = Clock.RealNow + seconds;
    }

    /// <summary>Lets the banner fade out from where it is, so that one that hasn't been seen yet doesn't flash up.</summary>
    public void Hide() => hideAt = Math.Min(hideAt, Clock.RealNow - (1 - group.Alpha) * FadeOut);

    protected override void OnUpdate() => group.Alpha = Showing
        ? Math.Clamp((float)(Clock.RealNow - shownAt) / FadeIn, 0, 1)
        : 1 - Math.Clamp((float)(Clock.RealNow - hideAt) / FadeOut, 0, 1);

    private void SetText(bool isSmall)
    {
        text.Style = text.Style with { Size = isSmall ? 32 : 44 };
        text.BestFit(smallest: isSmall ? 18 : 24);
        var inset = isSmall ? SmallInset : WideInset;
        text.Box.Fill(inset, inset);
    }
}

using Engine.Canvas;

namespace Varrow.Interface;

/// <summary>A thin line that shows which part of a scroll view is visible. It is hidden while all is visible.</summary>
[Order(200)]   // after pages have been laid out
public sealed class ScrollIndicator : Component
{
    /// <summary>Share of the content from which all of it counts as visible.</summary>
    private const float AllSeen = .995f;

    private ScrollView view = null!;
    private Image track = null!, thumb = null!;

    /// <summary>Sign that is shown as long as more follows after the visible part, for pages on which the line alone is easily missed.</summary>
    public Image? MoreSign { get; set; }

    public static ScrollIndicator On(Box rail, ScrollView view, Colour colour)
    {
        var made = rail.Add<ScrollIndicator>();
        (made.view, made.track, made.thumb) = (view, rail.Image("Track", null, colour.Faded(.25f)), rail.Image("Thumb", null, colour));
        return made;
    }

    protected override void OnLateUpdate()
    {
        var visibleShares = view.Get<Box>()!.Size / Vector2.Max(view.Content!.Size, Vector2.One);
        var visibleShare = Math.Clamp(view.IsHorizontal ? visibleShares.X : visibleShares.Y, 0, 1);
        var start = (view.IsHorizontal ? 1 - view.Position : view.Position) * (1 - visibleShare);
        thumb.Box.AnchorLow = view.IsHorizontal ? new(start, 0) : new(0, start);
        thumb.Box.AnchorHigh = view.IsHorizontal ? new(start + visibleShare, 1) : new(1, start + visibleShare);
        thumb.Enabled = track.Enabled = visibleShare < AllSeen;
        if (MoreSign != null) MoreSign.Enabled = thumb.Enabled && view.Position > 1 - AllSeen;
    }
}

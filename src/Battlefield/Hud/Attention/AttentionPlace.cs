namespace Battlefield.Hud;

/// <summary>
/// Finds the place at the screen's edge for the mark of an event outside the view, clear of the interface's own plates. All lengths are
/// in pixels.
/// </summary>
public static class AttentionPlace
{
    /// <summary>Pixels between a mark and a plate.</summary>
    private const float Clearance = 20;

    /// <summary>Shares of an upright screen's height between which thumbs reach its sides.</summary>
    private const float RailLow = .49f, RailHigh = .6f;

    /// <summary>Ratio of height to width above which a screen counts as upright.</summary>
    private const float UprightRatio = 1.25f;

    /// <summary>Returns the middle of the mark.</summary>
    /// <param name="projected">Where the event lies on the screen; z is below 0 when it is behind the camera.</param>
    /// <param name="safeArea">The usable area of the screen: left, low, width, height.</param>
    /// <param name="halfSize">Half of the mark's size.</param>
    /// <param name="padding">Pixels between the mark and the edge of the usable area.</param>
    /// <param name="dockTop">Height up to which the dock fills the usable area.</param>
    public static Vector2 Find(
        Vector3 projected, Vector2 screen, Vector4 safeArea, Vector2 halfSize, float padding, ReadOnlySpan<(Vector2 Low, Vector2 High)> plates,
        float dockTop = 0)
    {
        Vector2 at = new(projected.X, projected.Y), inset = halfSize + new Vector2(MathF.Max(padding, 0));
        if (projected.Z < 0) at = screen - at;
        Vector2 low = new Vector2(safeArea.X, MathF.Max(safeArea.Y, dockTop)) + inset;
        Vector2 high = new Vector2(safeArea.X + safeArea.Z, safeArea.Y + safeArea.W) - inset;
        if (low.X > high.X) low.X = high.X = safeArea.X + safeArea.Z / 2;
        if (low.Y > high.Y) low.Y = high.Y = safeArea.Y + safeArea.W / 2;
        at = Vector2.Clamp(at, low, high);
        // A mark on a side edge only moves up and down, any other one sideways. This is decided before plates push it away.
        var isAtSide = at.X - low.X <= 1 || high.X - at.X <= 1;
        var isOnRail = isAtSide && screen.Y > UprightRatio * screen.X;
        if (isOnRail) at.Y = OnRail(at.Y);
        var free = MoveClear(at, isAtSide, low, high, halfSize, plates);
        // Where plates fill the whole width, the only room is below them.
        if (!isAtSide && MoveClear(free, true, low, high, halfSize, plates) != free) free = MoveClear(at, true, low, high, halfSize, plates);
        return isOnRail ? free with { Y = OnRail(free.Y) } : free;

        float OnRail(float y) => MathF.Max(Math.Clamp(y, safeArea.Y + RailLow * safeArea.W, safeArea.Y + RailHigh * safeArea.W), low.Y);
    }

    /// <summary>Moves a mark out of the plates that it would touch, to the nearer side that has room.</summary>
    private static Vector2 MoveClear(
        Vector2 at, bool movesVertically, Vector2 low, Vector2 high, Vector2 halfSize, ReadOnlySpan<(Vector2 Low, Vector2 High)> plates)
    {
        foreach (var (from, to) in plates)
        {
            Vector2 blockedLow = from - halfSize - new Vector2(Clearance), blockedHigh = to + halfSize + new Vector2(Clearance);
            if (at.X <= blockedLow.X || at.X >= blockedHigh.X || at.Y <= blockedLow.Y || at.Y >= blockedHigh.Y) continue;
            if (movesVertically) at.Y = Math.Clamp(GoesDown() ? blockedLow.Y : blockedHigh.Y, low.Y, high.Y);
            else at.X = Math.Clamp(at.X - blockedLow.X <= blockedHigh.X - at.X ? blockedLow.X : blockedHigh.X, low.X, high.X);

            bool GoesDown()
            {
                if (blockedLow.Y < low.Y || blockedHigh.Y > high.Y) return blockedLow.Y >= low.Y;
                return (blockedLow.Y + blockedHigh.Y) / 2 > (low.Y + high.Y) / 2 || at.Y - blockedLow.Y <= blockedHigh.Y - at.Y;
            }
        }
        return at;
    }
}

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

    /// <param name="seen">Where the event lies on the screen; z is below 0 when it is behind the camera.</param>
    /// <param name="safe">The usable area of the screen: left, low, width, height.</param>
    /// <param name="half">Half of the mark's size.</param>
    public static Vector2 Find(
        Vector3 seen, Vector2 screen, Vector4 safe, Vector2 half, float padding, ReadOnlySpan<(Vector2 Low, Vector2 High)> taken)
    {
        Vector2 at = new(seen.X, seen.Y), edge = half + new Vector2(MathF.Max(padding, 0));
        if (seen.Z < 0) at = screen - at;
        Vector2 low = new Vector2(safe.X, safe.Y) + edge, high = new Vector2(safe.X + safe.Z, safe.Y + safe.W) - edge;
        if (low.X > high.X) low.X = high.X = safe.X + safe.Z / 2;
        if (low.Y > high.Y) low.Y = high.Y = safe.Y + safe.W / 2;
        at = Vector2.Clamp(at, low, high);
        // A mark on a side edge only moves up and down, any other one sideways. This is decided before plates push it away.
        var aside = at.X - low.X <= 1 || high.X - at.X <= 1;
        var rail = aside && screen.Y > 1.25f * screen.X;
        if (rail) at.Y = OnRail(at.Y);
        var free = MoveClear(at, aside, low, high, half, taken);
        // Where plates fill the whole width, the only room is below them.
        if (!aside && MoveClear(free, true, low, high, half, taken) != free) free = MoveClear(at, true, low, high, half, taken);
        return rail ? free with { Y = OnRail(free.Y) } : free;

        float OnRail(float y) => Math.Clamp(y, safe.Y + RailLow * safe.W, safe.Y + RailHigh * safe.W);
    }

    private static Vector2 MoveClear(
        Vector2 at, bool upOrDown, Vector2 low, Vector2 high, Vector2 half, ReadOnlySpan<(Vector2 Low, Vector2 High)> taken)
    {
        foreach (var (from, to) in taken)
        {
            Vector2 start = from - half - new Vector2(Clearance), end = to + half + new Vector2(Clearance);
            if (at.X <= start.X || at.X >= end.X || at.Y <= start.Y || at.Y >= end.Y) continue;
            if (upOrDown) at.Y = Math.Clamp(GoesDown() ? start.Y : end.Y, low.Y, high.Y);
            else at.X = Math.Clamp(at.X - start.X <= end.X - at.X ? start.X : end.X, low.X, high.X);

            bool GoesDown()
            {
                if (start.Y < low.Y || end.Y > high.Y) return start.Y >= low.Y;
                return (start.Y + end.Y) / 2 > (low.Y + high.Y) / 2 || at.Y - start.Y <= end.Y - at.Y;
            }
        }
        return at;
    }
}

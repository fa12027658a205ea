namespace Battlefield.Hud;

/// <summary>Finds room on the screen for a thing that may not cover others. All lengths are in pixels.</summary>
internal static class FreePlace
{
    /// <summary>Returns the free place nearest to the one that is wanted, or that one if there is none.</summary>
    /// <param name="wanted">Where the thing's lower left corner should be.</param>
    /// <param name="taken">Areas that the thing may not cover.</param>
    public static Vector2 FindNearest(Vector2 wanted, Vector2 size, ReadOnlySpan<(Vector2 Low, Vector2 High)> taken)
    {
        var safe = Screen.SafeArea;
        Vector2 low = new(safe.X, safe.Y), high = low + new Vector2(safe.Z, safe.W) - size;
        var (nearest, leastDistance) = (wanted = Vector2.Max(low, Vector2.Min(wanted, high)), float.PositiveInfinity);
        // Along each axis, the thing is either where it should be or touches a taken area: at its low side or, for odd numbers, at its high one.
        for (var across = -1; across < 2 * taken.Length; across++)
            for (var along = -1; along < 2 * taken.Length; along++)
            {
                Vector2 at = new(
                    across < 0 ? wanted.X : across % 2 > 0 ? taken[across / 2].High.X : taken[across / 2].Low.X - size.X,
                    along < 0 ? wanted.Y : along % 2 > 0 ? taken[along / 2].High.Y : taken[along / 2].Low.Y - size.Y);
                var distance = Vector2.DistanceSquared(at, wanted);
                if (distance < leastDistance && at == Vector2.Clamp(at, low, high) && IsFree(at, size, taken))
                    (nearest, leastDistance) = (at, distance);
            }
        return nearest;
    }

    /// <summary>Whether a thing that lies at a place covers none of the areas.</summary>
    public static bool IsFree(Vector2 at, Vector2 size, ReadOnlySpan<(Vector2 Low, Vector2 High)> taken)
    {
        foreach (var (low, high) in taken)
            if (at.X < high.X && at.X + size.X > low.X && at.Y < high.Y && at.Y + size.Y > low.Y) return false;
        return true;
    }
}

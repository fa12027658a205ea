namespace Harness;

/// <summary>
/// Waits for what others still have to do: this game, its threads or another program. A frame uses up little of the time for it, however
/// long it took, so that a busy machine gets as much as it needs.
/// </summary>
internal static class Patiently
{
    /// <summary>Seconds that a frame counts at most.</summary>
    private const float LongestFrame = .05f;

    /// <summary>Rests until something is so. What doesn't come is an error.</summary>
    /// <param name="complaint">What is said of it then.</param>
    public static IEnumerator<Wait> Until(Func<bool> done, float seconds, Func<string> complaint)
    {
        for (; !done(); seconds -= MathF.Min(Clock.RealDelta, LongestFrame))
        {
            if (seconds < 0) throw new TimeoutException(complaint());
            yield return Wait.Frame;
        }
    }
}

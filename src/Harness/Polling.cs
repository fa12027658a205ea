namespace Harness;

/// <summary>
/// Waits for this game, its threads or another program, up to a time limit. A slow frame counts only little towards the limit, so a
/// busy machine gets the time it needs.
/// </summary>
internal static class Polling
{
    /// <summary>Most seconds that a single frame counts towards the limit.</summary>
    private const float LongestFrame = .05f;

    /// <summary>Waits until a condition is true, or throws when the time is up.</summary>
    /// <param name="complaint">Text of the exception.</param>
    public static IEnumerator<Wait> Until(Func<bool> done, float seconds, Func<string> complaint)
    {
        for (; !done(); seconds -= MathF.Min(Clock.RealDelta, LongestFrame))
        {
            if (seconds < 0) throw new TimeoutException(complaint());
            yield return Wait.Frame;
        }
    }
}

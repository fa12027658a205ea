namespace Engine.Canvas;

/// <summary>
/// Keeps presses from a page that the player can't have seen yet when he made them. They are meant for the page before, such as the second
/// one of a double-click on the button that led on.
/// </summary>
public static class NewPage
{
    /// <summary>Real seconds after a page's first picture in which presses don't count.</summary>
    internal const float Seconds = .5f;

    /// <summary>Real time at which the first picture was drawn. Until then it lies in the future, since building a page takes time.</summary>
    private static double seenSince = double.NegativeInfinity;

    /// <summary>Whether the page is so new that presses don't count. Buttons ask by themselves.</summary>
    public static bool IsUnseen => Clock.RealNow - seenSince <= Seconds;

    /// <summary>Called when another page, a question or the page behind it appears.</summary>
    public static void Open() => seenSince = double.PositiveInfinity;

    /// <summary>Called at the start of each frame, when the last one's picture has been drawn.</summary>
    internal static void Advance()
    {
        if (seenSince > Clock.RealNow) seenSince = Clock.RealNow;
    }
}

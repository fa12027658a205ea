namespace Harness.Replay;

/// <summary>Pictures of the screen as the player sees it.</summary>
public static class ReplayFrameCapture
{
    /// <summary>The size of a picture: the screen's, but for upright screens at least so wide.</summary>
    public static (int Width, int Height) Dimensions(int minimumPortraitWidth)
    {
        var factor = Screen.IsUpright ? MathF.Max((float)minimumPortraitWidth / Screen.Width, 1) : 1;
        return ((int)MathF.Round(factor * Screen.Width), (int)MathF.Round(factor * Screen.Height));
    }

    /// <summary>Waits until a frame is finished that somebody will look at: in steps, only those are drawn.</summary>
    public static IEnumerator<Wait> Draw()
    {
        Screen.IsDrawn = true;
        yield return Wait.EndOfFrame;
        Screen.IsDrawn = Clock.FixedFrame <= 0;
    }

    /// <summary>Saves the frame that was just finished.</summary>
    public static void Capture(string path) =>
        ImageFile.Save(Screenshot.Take() ?? throw new InvalidOperationException("Nothing is drawn in this process."), path);
}

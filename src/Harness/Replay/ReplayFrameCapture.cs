namespace Harness.Replay;

/// <summary>Saves pictures of the screen as the player sees it.</summary>
public static class ReplayFrameCapture
{
    /// <summary>Returns the size of a picture: that of the screen, but for upright screens at least this wide.</summary>
    public static (int Width, int Height) Dimensions(int minimumPortraitWidth)
    {
        var factor = Screen.IsPortrait ? MathF.Max((float)minimumPortraitWidth / Screen.Width, 1) : 1;
        return ((int)MathF.Round(factor * Screen.Width), (int)MathF.Round(factor * Screen.Height));
    }

    /// <summary>Waits until a frame is finished, and makes sure that it is drawn. With a fixed frame time only such frames are.</summary>
    public static IEnumerator<Wait> Draw()
    {
        Screen.IsDrawn = true;
        yield return Wait.EndOfFrame;
        Screen.IsDrawn = Clock.FixedFrameSeconds <= 0;
    }

    /// <summary>Saves the frame that was just finished.</summary>
    public static void Capture(string path) =>
        ImageFile.Save(Screenshot.Take() ?? throw new InvalidOperationException("Nothing is drawn in this process."), path);
}

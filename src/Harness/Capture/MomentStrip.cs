namespace Harness.Capture;

/// <summary>Photographs the whole screen at twelve moments, and lays the pictures side by side.</summary>
internal static class MomentStrip
{
    private const int Moments = 12, Columns = 4;

    /// <param name="seconds">Seconds from the first moment to the last, in real time while the game stands still.</param>
    public static IEnumerator<Wait> Shoot(string file, float seconds)
    {
        ContactSheet sheet = new(Screen.Width, Screen.Height, Columns);
        var (startedAt, startedAtReal) = (Clock.Now, Clock.RealNow);
        for (var i = 0; i < Moments; i++)
        {
            while ((Clock.Scale > 0 ? Clock.Now - startedAt : Clock.RealNow - startedAtReal) < seconds * i / (Moments - 1) - .001f)
                yield return Wait.Frame;
            yield return Wait.EndOfFrame;
            if (Screenshot.Take() is { } picture) sheet.Add(picture);
        }
        sheet.Save(file);
    }
}

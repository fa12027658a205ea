namespace Harness.Capture;

/// <summary>Photographs the whole screen at twelve moments, and lays the pictures side by side.</summary>
internal static class MomentStrip
{
    private const int Moments = 12, Columns = 4;

    /// <param name="seconds">Seconds from the first moment to the last.</param>
    public static IEnumerator<Wait> Shoot(string file, float seconds)
    {
        ContactSheet sheet = new(Screen.Width, Screen.Height, Columns);
        var startedAt = Clock.Now;
        for (var i = 0; i < Moments; i++)
        {
            while (Clock.Now - startedAt < seconds * i / (Moments - 1) - .001f) yield return Wait.Frame;
            yield return Wait.EndOfFrame;
            if (Screenshot.Take() is { } picture) sheet.Add(picture);
        }
        sheet.Save(file);
    }
}

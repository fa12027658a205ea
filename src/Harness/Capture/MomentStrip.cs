namespace Harness.Capture;

/// <summary>Twelve moments side by side, each as the whole screen shows it.</summary>
internal static class MomentStrip
{
    private const int Moments = 12, Columns = 4;

    /// <param name="seconds">From the first to the last.</param>
    public static IEnumerator<Wait> Shoot(string file, float seconds)
    {
        Sheet sheet = new(Screen.Width, Screen.Height, Columns);
        var began = Clock.Now;
        for (var i = 0; i < Moments; i++)
        {
            while (Clock.Now - began < seconds * i / (Moments - 1) - .001f) yield return Wait.Frame;
            yield return Wait.EndOfFrame;
            if (Screenshot.Take() is { } picture) sheet.Add(picture);
        }
        sheet.Save(file);
    }
}

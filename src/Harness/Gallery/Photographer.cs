using System.Globalization;
using Harness.Capture;

namespace Harness.Gallery;

/// <summary>Saves pictures of the screen at given moments, and then ends the program.</summary>
internal sealed class Photographer : Component
{
    /// <summary>Game seconds for each frame, however long the machine needs for it.</summary>
    private const float Frame = 1 / 30f;

    private Routine? shooting;

    /// <param name="moments">Seconds from the start, separated by commas.</param>
    /// <param name="strip">Seconds that twelve pictures side by side cover from there on, or 0 for single pictures.</param>
    public void Take(string file, string moments, string? size, float strip)
    {
        Clock.FixedFrameSeconds = Frame;
        shooting = Run(Shoot(file, [.. moments.Split(',').Select(static moment => float.Parse(moment, CultureInfo.InvariantCulture))],
            (size ?? (strip > 0 ? "640x400" : "1920x1080")).Split('x'), strip));
    }

    /// <summary>Ends the program if a picture fails, so that no script waits for it.</summary>
    protected override void OnUpdate()
    {
        if (shooting is { Failure: not null }) Game.Quit(1);
    }

    private static IEnumerator<Wait> Shoot(string file, float[] moments, string[] size, float strip)
    {
        if (!Platform.Current.HasGraphics) throw new InvalidOperationException("Nothing is drawn in this process.");
        // Until a picture is due the screen can be small, which saves time.
        Screen.Resize(96, 54);
        var startedAt = Clock.Now;
        for (var i = 0; i < moments.Length; i++)
        {
            while (Clock.Now - startedAt < moments[i] - Frame * 2.5f) yield return Wait.Frame;
            Screen.Resize(int.Parse(size[0], CultureInfo.InvariantCulture), int.Parse(size[1], CultureInfo.InvariantCulture));
            yield return Wait.Frame;
            yield return Wait.Frame;
            if (strip > 0)
            {
                yield return Wait.For(MomentStrip.Shoot(file, strip));
                break;
            }
            yield return Wait.EndOfFrame;
            ImageFile.Save(
                Screenshot.Take()!,
                moments.Length == 1 ? file : Path.ChangeExtension(file, null) + $"-{i}{Path.GetExtension(file)}");
            yield return Wait.Frame;
            if (moments.Length > 1 && i + 1 < moments.Length && moments[i + 1] - moments[i] > .5f) Screen.Resize(96, 54);
        }
        Game.Quit();
    }
}

using Harness.Roguelike;

namespace Harness.Capture;

/// <summary>Photographs the first seconds of a run, and logs what of its arena exists by then.</summary>
internal sealed class StartFrames(RunDriver driver)
{
    private static readonly (float Seconds, string Name)[] Moments = [(.1f, "1 at 0.1s"), (1, "2 at 1s"), (3, "3 at 3s")];

    public IEnumerator<Wait> Play()
    {
        yield return Wait.For(Shoot("0 title"));
        driver.Controller!.StartRun();
        var startedAt = Clock.Now;
        foreach (var (seconds, name) in Moments)
        {
            while (Clock.Now - startedAt < seconds) yield return Wait.Frame;
            yield return Wait.For(Shoot(name));
        }
        driver.Report.EndReason = "start frames captured";
    }

    private IEnumerator<Wait> Shoot(string name)
    {
        var director = Find.First<ArenaMapDirector>();
        var layout = director != null && director.ArenaRoot is var root && root != null ? $"{root.Name} ({root.ChildCount} pieces)" : "none";
        // All ground masks have the same name. The number tells whether one has replaced another.
        var mask = ShaderGlobals.Texture("_RLGroundMask") is { } texture ? $"{texture.Name} #{texture.GetHashCode()}" : "none";
        driver.LogEvent(
            $"start frame {name}: frame {Clock.Frame}, game time {Clock.Now:0.00} s, layout {layout}, passages {ArenaPassage.All.Count}, "
            + $"ground mask {mask}");
        driver.Pictures.Shoot($"start {name} view");
        yield return Wait.Frame;
        using CameraOverride borrowed = new(new(0, 30, -44), new(0, 2, 0));
        driver.Pictures.Shoot($"start {name} overview");
        yield return Wait.Frame;
    }
}

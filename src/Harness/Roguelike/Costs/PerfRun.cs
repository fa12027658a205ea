using System.Numerics;

namespace Harness.Roguelike;

/// <summary>
/// Measures what frames cost on two still scenes that are the same each time: the hero alone, and four foes before him. The developer
/// knobs say what to leave out. Each line names them, so that runs can be compared.
/// </summary>
internal static class PerfRun
{
    private const int WarmUpFrames = 120, MeasuredFrames = 600;

    public static IEnumerator<Wait> Play(RunDriver driver)
    {
        var cut = PerfKnobs.Spec.Length > 0 ? PerfKnobs.Spec : "base";
        (Screen.VerticalSync, Screen.FrameRate) = (0, -1);
        var hero = driver.Hero;
        hero.CommandSource = new ScriptedCommands();
        StageKit.Empty(driver);
        ArenaMapDirector.ForcedMapName = null;
        var arena = Find.First<ArenaMapDirector>();
        if (arena != null) arena.BuildForWave(1);
        yield return Wait.Frames(10);
        driver.LogEvent($"perf knobs: {RenderCuts.Apply()}");
        var renderers = Find.All<MeshRenderer>().Where(static renderer => renderer.Enabled && !renderer.ForcedOff).ToList();
        driver.LogEvent(
            $"perf renderers: {renderers.Count} mesh renderers on, {renderers.Count(static thing => thing.Material is { Instancing: true })} on "
            + $"instancing materials, {renderers.Count(static thing => thing.HasValues)} with a property block");
        var quality = RenderSettings.Quality;
        driver.LogEvent(
            $"perf setup: cut {cut}, {Screen.Width}x{Screen.Height}, {Screen.Device} "
            + $"({(RenderSettings.IsSoftware ? "software" : "hardware")}), "
            + $"shadows {quality.ShadowDistance:0} m {quality.Cascades} cascades, vsync {Screen.VerticalSync}");
        StageKit.Place(hero, default, Vector3.UnitZ);
        hero.SetCameraFacing(0);
        StageKit.SnapCamera();
        yield return Wait.For(Measure(driver, "centre", cut));
        StageKit.PlaceFourFoes();
        yield return Wait.For(Measure(driver, "fight", cut));
        driver.Report.EndReason = "perf measured";
    }

    private static IEnumerator<Wait> Measure(RunDriver driver, string pose, string cut)
    {
        yield return Wait.Frames(WarmUpFrames);
        FrameMeter meter = new();
        while (meter.Frames < MeasuredFrames)
        {
            yield return Wait.Frame;
            meter.Take();
        }
        driver.LogEvent(
            $"perf [{cut}] {pose}: wall {FrameMeter.Summarize(meter.Wall)} | main {FrameMeter.Summarize(meter.MainThreadTimes)} | "
            + $"drawing {FrameMeter.Summarize(meter.Drawing)} | all cores {meter.Work:0.0}, main thread {meter.OwnWork} | {meter.Picture}");
    }
}

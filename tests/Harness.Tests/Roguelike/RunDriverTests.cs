using Engine;
using Harness.Roguelike;

namespace Harness.Tests.Roguelike;

public sealed class RunDriverTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("orvane").FullName;

    public RunDriverTests() => Clock.FixedFrameSeconds = 1 / 60f;

    public void Dispose()
    {
        Clock.FixedFrameSeconds = 0;
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>A second call must not change how the run ended either.</summary>
    [Fact]
    public void A_scene_that_never_gets_ready_ends_the_run_with_a_report()
    {
        var driver = new SceneObject("Harness").Add<RunDriver>();
        (driver.OutputDirectory, driver.MaxDurationSeconds) = (folder, 0);
        for (var frame = 0; frame < 4; frame++) Game.Step();
        driver.FinishRun("something else");
        var report = File.ReadAllText(Path.Combine(folder, "report.json"));
        Assert.Contains("\"endReason\": \"FAILED: scene not ready\"", report);
        Assert.Equal("FAILED: scene not ready", driver.Report.EndReason);
    }
}

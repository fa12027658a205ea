using System.Numerics;
using Content.Strongholds.Fire;
using Engine;
using Engine.Graphics;
using Harness.Probes;
using Harness.Replay;

namespace Harness.Tests.Probes;

public sealed class ProbeTests
{
    [Fact]
    public void Plants_are_measured_once_from_each_place_where_the_camera_rests()
    {
        using ProbeStage bench = new("--varrow-foliage-probe=", "--foliage-unbatched");
        FoliageRenderProbe.Install();
        var first = Json.Read<FoliageProfile>(bench.Await("", "000-Bench-64x36.json"))!;
        Assert.Equal(("unbatched", 90, Vector3.Zero), (first.Mode, first.Samples, first.Camera));
        for (var frame = 0; frame < 200; frame++)
        {
            ProbeStage.Eye.Transform.Position += Vector3.UnitX;
            Game.Step();
        }
        Assert.Empty(Directory.GetFiles(bench.DataFolder, "001*"));
        Assert.Equal(new(200, 0, 0), Json.Read<FoliageProfile>(bench.Await("", "001-Bench-64x36.json"))!.Camera);
        // The reloaded scene counts as another one, even if it is seen from the same place.
        Game.Load("Bench");
        Game.Step();
        ProbeStage.Eye.Transform.Position = new(200, 0, 0);
        bench.Await("", "002-Bench-64x36.json");
    }

    [Theory]
    [InlineData("", "full", true, true)]
    [InlineData("no-light", "no-light", false, true)]
    [InlineData("none", "none", false, false)]
    public void Shell_bursts_under_measurement_lack_the_effects_to_leave_out(string asked, string mode, bool shines, bool smokes)
    {
        using ProbeStage bench = new();
        bench.Write("impact-cost-probe/enabled");
        bench.Write("impact-cost-probe/run", asked);
        ImpactInitializationProbe.Install();
        Game.Step();
        ShellStrike.Burst(default);
        Game.Step();
        var strike = Find.First<ShellStrike>()!;
        Assert.Equal(shines, strike.Owner.GetInChildren<Light>() is not null);
        Assert.Equal(smokes, strike.Owner.GetInChildren<MeshRenderer>() is not null);
        var report = Json.Read<ImpactReport>(bench.Await("impact-cost-probe", $"{mode}-*.json"))!;
        Assert.Equal((1, 1, 2), Assert.Single(report.Impacts) is var impact ? (impact.Projectors, impact.Lights, impact.Particles) : default);
        Assert.InRange(report.Frames.Count, 598, 602);
        Assert.False(Profiler.TimesSections);
    }

    [Fact]
    public void Two_probes_never_measure_at_the_same_time()
    {
        using ProbeStage bench = new();
        bench.Write("impact-cost-probe/enabled");
        ImpactInitializationProbe.Install();
        using var ranges = RangeProjectionProbe.Measure(1, static _ => { });
        ranges.MoveNext();
        bench.Write("impact-cost-probe/run");
        while (ranges.MoveNext()) Game.Step();
        Assert.True(File.Exists(Path.Combine(bench.DataFolder, "impact-cost-probe", "run")));
        Game.Step();
        Assert.Throws<InvalidOperationException>(() => RangeProjectionProbe.Measure(1, static _ => { }).MoveNext());
        bench.Await("impact-cost-probe", "full-*.json");
    }
}

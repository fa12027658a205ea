using System.Text.Json;
using Harness.Match;

namespace Harness.Tests.Match;

public sealed class HarnessReportTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("orvane").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void A_refused_configuration_is_reported_whatever_it_holds()
    {
        MatchHarnessConfig config = new() { ReportPath = Path.Combine(folder, "deep", "run.json"), TimeScale = double.NaN };
        new JsonHarnessReportPort(config).Write(new(HarnessOutcome.Error, "no", config) { Notes = ["configuration error"] });

        var text = File.ReadAllText(config.ReportPath);
        Assert.Equal(text, File.ReadAllText(Path.Combine(folder, "deep", "latest.json")));
        var report = JsonDocument.Parse(text).RootElement;
        Assert.Equal("Error", report.GetProperty("outcome").GetString());
        Assert.Equal("idle", report.GetProperty("botPolicy").GetString());
        Assert.Equal("configuration error", report.GetProperty("notes")[0].GetString());
        Assert.Equal(1, report.GetProperty("telemetry").GetProperty("villageHealthEnd").GetDouble());
    }

    [Fact]
    public void A_tower_is_noted_as_it_was_last_seen_and_a_boss_once()
    {
        HarnessTelemetry live = new();
        live.RecordStrongholdOccupancy(new("one", 1, []));
        live.RecordStrongholdOccupancy(new("two", 1, []));
        Assert.True(live.RecordBossMutation(new("7", "Runner", "")));
        var copy = live.Copy();
        live.RecordStrongholdOccupancy(new("one", 2, [new("unit.archer", 3, 7)]));
        Assert.False(live.RecordBossMutation(new("7", "Runner", "")));

        Assert.Equal([("one", 2), ("two", 1)], live.FinalOccupancies.Select(static tower => (tower.StrongholdId, tower.Level)));
        Assert.Equal(1, copy.FinalOccupancies[0].Level);
    }
}

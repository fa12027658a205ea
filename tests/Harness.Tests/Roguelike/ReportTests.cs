using Harness.Roguelike;

namespace Harness.Tests.Roguelike;

public sealed class ReportTests
{
    [Theory]
    [InlineData("[Roguelike] perfect dodge, counter strike", "perfectDodges", 1)]
    [InlineData("[Roguelike] rock deflected (relay)", "rocksDeflected", 1)]
    [InlineData("[Roguelike] shield-bearers this wave: 3", "shieldBearersSpawned", 3)]
    [InlineData("[Roguelike] shield-bearers this wave: some", "shieldBearersSpawned", 0)]
    [InlineData("[Roguelike] passage committed: Village (tier 4)", "Village", 1)]
    [InlineData("[Roguelike] party traveled to wave 2 map (Battle)", "mapTravels", 1)]
    public void Log_lines_of_the_game_are_counted_once(string line, string field, int expected)
    {
        RoguelikeRunReport report = new();
        new LogSignals(report, report.Events.Add).Read(line);
        Assert.Contains($"\"{field}\":{expected}", Engine.Json.Write(report));
        Assert.Equal(0, report.CounterStrikes);
        Assert.Equal(line.Contains("traveled") ? [line] : [], report.Events);
    }

    [Theory]
    [InlineData("Pkharmat's burst!", "pkharmat-s-burst")]
    [InlineData("a  b", "a--b")]
    [InlineData("?!", "")]
    public void Labels_become_file_names(string label, string expected) => Assert.Equal(expected, HarnessCamera.Slug(label));
}

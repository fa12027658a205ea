using Application.Match;
using Application.Tests.Match;
using Harness.Match;
using SharedKernel.Identifiers;

namespace Harness.Tests.Match;

public sealed class MatchHarnessRunnerTests : IHarnessReportPort
{
    private static readonly MatchHarnessConfig Config = new() { MaxSimSeconds = 100, MaxRealSeconds = 50, StuckRealSeconds = 9 };

    private readonly List<MatchHarnessReport> reports = [];

    void IHarnessReportPort.Write(MatchHarnessReport report) => reports.Add(report);

    [Theory]
    [InlineData(1, 1, 0, true, true, true, HarnessOutcome.Defeat, "village destroyed")]
    [InlineData(50, 1, 0, true, true, false, HarnessOutcome.Victory, "gameplay completed")]
    [InlineData(1, 1, 0, true, false, false, HarnessOutcome.Defeat, "gameplay defeat")]
    [InlineData(50, 100, 9, false, false, false, HarnessOutcome.Timeout, "max real time reached")]
    [InlineData(1, 100, 9, false, false, false, HarnessOutcome.Timeout, "max simulation time reached")]
    [InlineData(1, 1, 9, false, false, false, HarnessOutcome.Timeout, "stuck guard reached")]
    [InlineData(49, 99, 8, false, false, false, HarnessOutcome.Running, "")]
    public void The_matchs_own_result_counts_before_any_time_limit(
        double real, double sim, double sinceProgress, bool completed, bool victory, bool died, HarnessOutcome outcome, string reason) =>
        Assert.Equal(new(outcome, reason), HarnessTerminationPolicy.Evaluate(
            Config, new(real, sim, sinceProgress, completed, victory, new() { VillageDied = died })));

    /// <summary>The bot gives orders for a minute, in a match that runs without an engine.</summary>
    [Fact]
    public async Task The_coverage_bot_tries_every_command_and_each_is_counted_once()
    {
        MatchWorld world = new();
        using MatchScope match = new(world.Dependencies());
        MatchHarnessRunner runner = new(Config with { MaxSimSeconds = 60 }, match.Commands, new CoverageHarnessBot(0), this);
        HarnessTelemetry live = new() { EnemiesKilled = 3 };
        HarnessBotSnapshot field = new()
        {
            Resources = 1000,
            Destinations = [new(SceneEntityId.Parse("tower"), 4, [new(CatalogId.Parse("unit.archer"), 2)])],
            Units = [new(CatalogId.Parse("unit.archer"), 50, 3, 150)],
            Buffs = [new(CatalogId.Parse("buff.slot.0"), 10)],
            Abilities = [new(CatalogId.Parse("ability.thicket"), true)],
            Enemies = [new(new(1), new(5, 0, 5), 50)],
            Loot = [new(2)],
        };
        for (var frame = 0; frame <= 240; frame++)
            await runner.TickAsync(new(0, frame / 4.0, 0, false, false, live), () => field);
        live.EnemiesKilled = 4;

        var report = Assert.Single(reports);
        Assert.True(runner.IsFinished);
        Assert.Equal((HarnessOutcome.Timeout, 60, 3), (report.Outcome, report.SimSeconds, report.Telemetry.EnemiesKilled));
        // The match refuses the first command, which only the harness knows, and an ability that is still recharging.
        Assert.Equal("0 100 100 300 19 1 1 28", string.Join(' ',
            report.Actions.ProgressionCommands, report.Actions.DestinationCommands, report.Actions.WarriorSpawnCommands,
            report.Actions.WarriorsRequested, report.Actions.BuffCommands, report.Actions.AbilityCommands,
            report.Actions.RecallCommands, report.Actions.LootCommands));
        Assert.Contains("aslan spawns 3 unit.archer", world.Calls);
    }

    [Fact]
    public async Task The_bot_is_asked_for_orders_every_half_second()
    {
        using MatchScope match = new(new MatchWorld().Dependencies());
        MatchHarnessRunner runner = new(Config, match.Commands, new IdleHarnessBot(), this);
        List<double> asked = [];
        foreach (var now in (double[])[.4, .6, .9, 1.2])
            await runner.TickAsync(new(0, now, 0, false, false, new()), () =>
            {
                asked.Add(now);
                return new();
            });
        Assert.Equal([.6, 1.2], asked);
    }
}

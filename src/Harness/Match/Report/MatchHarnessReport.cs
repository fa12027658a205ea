namespace Harness.Match;

/// <summary>The result of a run. It no longer changes.</summary>
public sealed record MatchHarnessReport(HarnessOutcome Outcome, string Reason, MatchHarnessConfig Config)
{
    public double RealSeconds { get; init; }

    public double SimSeconds { get; init; }

    /// <summary>Number of orders that the match carried out.</summary>
    public int IssuedActions { get; init; }

    public HarnessTelemetry Telemetry { get; init; } = new();

    public IReadOnlyList<string> Notes { get; init; } = [];

    public HarnessActionCounts Actions { get; init; } = new();
}

namespace Harness.Match;

/// <summary>How a run went. Nothing in it changes any more.</summary>
public sealed record MatchHarnessReport(HarnessOutcome Outcome, string Reason, MatchHarnessConfig Config)
{
    public double RealSeconds { get; init; }

    public double SimSeconds { get; init; }

    /// <summary>Commands that the match carried out.</summary>
    public int IssuedActions { get; init; }

    public HarnessTelemetry Telemetry { get; init; } = new();

    public IReadOnlyList<string> Notes { get; init; } = [];

    public HarnessActionCounts Actions { get; init; } = new();
}

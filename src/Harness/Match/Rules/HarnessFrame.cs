namespace Harness.Match;

/// <summary>How a run stands in one frame. Seconds count from its start.</summary>
/// <param name="SimSeconds">Game time.</param>
/// <param name="Completed">The match has ended.</param>
/// <param name="Telemetry">Live: it goes on changing.</param>
public readonly record struct HarnessFrame(
    double RealSeconds, double SimSeconds, double RealSecondsSinceProgress, bool Completed, bool Victory, HarnessTelemetry Telemetry);

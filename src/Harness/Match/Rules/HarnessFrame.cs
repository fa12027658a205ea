namespace Harness.Match;

/// <summary>The state of a run in one frame. Seconds count from its start.</summary>
/// <param name="SimSeconds">Game time.</param>
/// <param name="Completed">Whether the match has ended.</param>
/// <param name="Telemetry">Counts that go on changing after this frame.</param>
public readonly record struct HarnessFrame(
    double RealSeconds, double SimSeconds, double RealSecondsSinceProgress, bool Completed, bool Victory, HarnessTelemetry Telemetry);

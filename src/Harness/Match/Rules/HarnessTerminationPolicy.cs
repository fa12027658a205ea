namespace Harness.Match;

/// <summary>Decides when a run is over. The end of the match counts before any time limit.</summary>
public static class HarnessTerminationPolicy
{
    public static HarnessTerminationDecision Evaluate(MatchHarnessConfig config, HarnessFrame frame)
    {
        ArgumentNullException.ThrowIfNull(config);
        if (frame.Telemetry.VillageDied) return new(HarnessOutcome.Defeat, "village destroyed");
        if (frame.Completed)
            return frame.Victory ? new(HarnessOutcome.Victory, "gameplay completed") : new(HarnessOutcome.Defeat, "gameplay defeat");
        if (Reached(frame.RealSeconds, config.MaxRealSeconds)) return new(HarnessOutcome.Timeout, "max real time reached");
        if (Reached(frame.SimSeconds, config.MaxSimSeconds)) return new(HarnessOutcome.Timeout, "max simulation time reached");
        return Reached(frame.RealSecondsSinceProgress, config.StuckRealSeconds)
            ? new(HarnessOutcome.Timeout, "stuck guard reached")
            : new(HarnessOutcome.Running);
    }

    private static bool Reached(double seconds, double limit) => limit > 0 && seconds >= limit;
}

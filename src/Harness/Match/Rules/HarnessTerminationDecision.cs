namespace Harness.Match;

/// <summary>Whether a run is over, and why.</summary>
public readonly record struct HarnessTerminationDecision(HarnessOutcome Outcome, string Reason = "")
{
    public bool Finished => Outcome != HarnessOutcome.Running;
}

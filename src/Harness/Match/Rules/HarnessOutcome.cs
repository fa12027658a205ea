namespace Harness.Match;

/// <summary>How a run ended.</summary>
public enum HarnessOutcome
{
    Running = 0,
    Victory = 1,
    Defeat = 2,
    Timeout = 3,
    Error = 4,
}

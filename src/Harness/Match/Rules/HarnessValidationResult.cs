namespace Harness.Match;

/// <summary>Whether a configuration can be played, and what is wrong with it.</summary>
public readonly record struct HarnessValidationResult(string Message)
{
    public bool IsValid => string.IsNullOrEmpty(Message);
}

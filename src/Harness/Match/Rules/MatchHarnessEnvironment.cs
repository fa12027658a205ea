namespace Harness.Match;

/// <summary>Environment variables that let a match play itself.</summary>
public static class MatchHarnessEnvironment
{
    /// <summary>Path of a configuration. If it is set, the program opens the battle named there and plays it.</summary>
    public const string ConfigVariable = "MATCH_HARNESS_CONFIG";

    /// <summary>Free text for the report, which says what version of the code was played.</summary>
    public const string SourceVariable = "MATCH_HARNESS_GIT";
}

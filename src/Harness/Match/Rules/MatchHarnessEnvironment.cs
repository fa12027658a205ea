namespace Harness.Match;

/// <summary>The variables that let a match play itself.</summary>
public static class MatchHarnessEnvironment
{
    /// <summary>The path of a configuration; set, it opens the battle named there and plays it.</summary>
    public const string ConfigVariable = "MATCH_HARNESS_CONFIG";

    /// <summary>Free text for the report: which state of the code this was.</summary>
    public const string SourceVariable = "MATCH_HARNESS_GIT";
}

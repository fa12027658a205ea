using System.Text.RegularExpressions;

namespace Harness.Roguelike;

/// <summary>Exit codes of a run. They say whether it got to its end, and whether all checks succeeded.</summary>
internal static partial class Verdicts
{
    public const int Fine = 0, Failed = 1, Unfinished = 2;

    /// <summary>Beginning of the reason for which a run ended too soon.</summary>
    public const string TooSoon = "FAILED: ";

    public static string Of(bool fine) => fine ? "OK" : "FAIL";

    /// <summary>Whether a line of the timeline reports a failed check.</summary>
    public static bool IsBad(string line) => Bad.IsMatch(line);

    [GeneratedRegex(@"\bFAIL\b|-> (WRONG|FLOATING|WALKED THROUGH)|leap from .*BOXED IN|text overflow .*: [1-9]|DEAD CONTENT")]
    private static partial Regex Bad { get; }
}

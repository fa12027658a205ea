using System.Text.RegularExpressions;

namespace Harness.Roguelike;

/// <summary>What a run says to whoever started it: whether it got to its end, and whether all that it checked was as it should be.</summary>
internal static partial class Verdicts
{
    public const int Fine = 0, Failed = 1, Unfinished = 2;

    /// <summary>The reasons for an end begin with it when it came too soon.</summary>
    public const string TooSoon = "FAILED: ";

    public static string Of(bool fine) => fine ? "OK" : "FAIL";

    /// <summary>Whether an event tells of a check that went wrong.</summary>
    public static bool IsBad(string line) => Bad.IsMatch(line);

    [GeneratedRegex("-> (FAIL|WRONG|FLOATING|WALKED THROUGH)|leap from .*BOXED IN|text overflow .*: [1-9]|DEAD CONTENT")]
    private static partial Regex Bad { get; }
}

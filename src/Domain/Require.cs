using System.Runtime.CompilerServices;

namespace Domain;

/// <summary>Checks numbers before rules are built on them. The error names the parameter.</summary>
internal static class Require
{
    public static void NotNegative(
        double value, string message = "A finite, non-negative number is required.",
        [CallerArgumentExpression(nameof(value))] string name = "")
    {
        if (!double.IsFinite(value) || value < 0) throw new ArgumentOutOfRangeException(name, message);
    }

    public static void Positive(
        double value, string message = "A finite, positive number is required.",
        [CallerArgumentExpression(nameof(value))] string name = "")
    {
        if (!double.IsFinite(value) || value <= 0) throw new ArgumentOutOfRangeException(name, message);
    }
}

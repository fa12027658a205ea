using System.Globalization;

namespace Harness.Roguelike;

/// <summary>The switches of an unattended run: environment variables that begin with ROGUELIKE_HARNESS_.</summary>
internal static class HarnessVariable
{
    public const string Master = "ROGUELIKE_HARNESS";

    /// <summary>The value of a switch, or an empty text.</summary>
    public static string Text(string name) => Platform.Current.Variable($"{Master}_{name}") ?? "";

    public static string Word(string name) => Text(name).Trim().ToLowerInvariant();

    public static bool Flag(string name) => Text(name) == "1";

    /// <exception cref="FormatException">The switch is set to something else than a whole number.</exception>
    public static int Whole(string name, int fallback) =>
        Text(name) is not { Length: > 0 } text ? fallback
        : int.TryParse(text, out var value) ? value : throw new FormatException($"{name}={text} is no whole number.");

    /// <exception cref="FormatException">The switch is set to something else than a number.</exception>
    public static float Number(string name, float fallback) =>
        Text(name) is not { Length: > 0 } text ? fallback
        : float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value
        : throw new FormatException($"{name}={text} is no number.");

    public static void Set(string name, string value) => Platform.Current.SetVariable(name.Length > 0 ? $"{Master}_{name}" : Master, value);
}

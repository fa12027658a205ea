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

    public static int Whole(string name, int fallback) => int.TryParse(Text(name), out var value) ? value : fallback;

    public static float Number(string name, float fallback) =>
        float.TryParse(Text(name), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : fallback;

    public static void Set(string name, string value) => Platform.Current.SetVariable(name.Length > 0 ? $"{Master}_{name}" : Master, value);
}

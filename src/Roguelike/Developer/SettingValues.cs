using System.Globalization;

namespace Roguelike.Developer;

/// <summary>The values that a setting accepts, and the complaint about any other value.</summary>
public sealed class SettingValues
{
    /// <summary>Accepts 1 for yes and 0 for no.</summary>
    public static readonly SettingValues Flag = new("1", static text => text.Trim() is "0" or "1" ? null : "this must be 1 or 0.");

    private readonly Func<string, string?> findError;

    private SettingValues(string description, Func<string, string?> findError) => (Description, this.findError) = (description, findError);

    /// <summary>Description of the accepted values, for the help.</summary>
    public string Description { get; }

    public static SettingValues Text(string description) => new(description, static _ => null);

    /// <summary>Accepts texts that a function checks.</summary>
    /// <param name="findError">Returns what is wrong with a text, or null.</param>
    public static SettingValues Checked(string description, Func<string, string?> findError) => new(description, findError);

    public static SettingValues Whole(int minimum = int.MinValue) => new("a whole number", text =>
        !int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? "this is no whole number."
        : value < minimum ? $"the least value is {minimum}." : null);

    public static SettingValues Number(float minimum = float.MinValue) => new("a number", text =>
        !float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) || !float.IsFinite(value) ? "this is no number."
        : value < minimum ? string.Create(CultureInfo.InvariantCulture, $"the least value is {minimum}.") : null);

    /// <summary>Accepts one of these words.</summary>
    public static SettingValues Word(params string[] words) => new(string.Join(" | ", words), text => FindUnknownWord([text.Trim()], words));

    /// <summary>Accepts one or several of these words, separated by commas or by +, since a comma ends a knob.</summary>
    public static SettingValues Words(params string[] words) => new(string.Join(", ", words), text => FindUnknownWord(Split(text), words));

    /// <summary>Accepts words of a list that is too long for the help.</summary>
    public static SettingValues Words(string description, Func<IEnumerable<string>> words) => new(
        description, text => FindUnknownWord(Split(text), [.. words()]));

    public static string[] Split(string text) => text.Split([',', ' ', '+'], StringSplitOptions.RemoveEmptyEntries);

    public string? FindError(string text) => findError(text);

    private static string? FindUnknownWord(string[] given, string[] words)
    {
        foreach (var word in given)
            if (!words.Contains(word, StringComparer.OrdinalIgnoreCase)) return $"there is no value \"{word}\". {Spelling.Near(word, words)}";
        return given.Length > 0 ? null : "it needs a word.";
    }
}

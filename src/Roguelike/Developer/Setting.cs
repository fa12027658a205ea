using System.Globalization;

namespace Roguelike.Developer;

/// <summary>A value that a developer can give to the game by name: a switch, a knob or a number of the balance.</summary>
public abstract class Setting(string name, SettingValues allowedValues, string help)
{
    public string Name { get; } = name;

    public SettingValues AllowedValues { get; } = allowedValues;

    /// <summary>Effect of the setting, in one line.</summary>
    public string Help { get; } = help;

    /// <summary>The value that was given, or an empty text.</summary>
    public abstract string Text { get; }

    public bool IsSet => Text.Length > 0;

    /// <summary>Whether the setting has a value that it accepts. Any other counts as none.</summary>
    public bool IsValid => IsSet && AllowedValues.FindError(Text) is null;

    public string Word => Text.Trim().ToLowerInvariant();

    public int? Whole => IsValid && int.TryParse(Text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : null;

    public float? Number => IsValid && float.TryParse(Text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : null;

    public bool Is(string word) => Text.AsSpan().Trim().Equals(word, StringComparison.OrdinalIgnoreCase);

    /// <summary>Returns in one line why a name or its value isn't valid, or null if both are.</summary>
    public static string? FindError(IEnumerable<Setting> known, string name, string value)
    {
        var all = known.ToList();
        if (all.Find(setting => setting.Name == name) is not { } asked)
            return $"There is no setting {name}. {Spelling.Near(name, all.ConvertAll(static setting => setting.Name))}";
        return asked.AllowedValues.FindError(value) is { } complaint ? $"{name}={value}: {complaint}" : null;
    }
}

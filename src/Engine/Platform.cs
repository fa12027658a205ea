using System.Globalization;

namespace Engine;

/// <summary>What the machine and the way the program was started say. Tests put another one in its place.</summary>
public class Platform
{
    private string? dataFolder;

    public static Platform Current { get; set; } = new();

    /// <summary>A phone or tablet. A developer may say so anywhere.</summary>
    public virtual bool IsMobile => Variable("ORVANE_MOBILE") == "1";

    public virtual bool IsAndroid => false;

    /// <summary>Nobody sits before it: no window, no sound, as fast as it goes.</summary>
    public virtual bool IsBatch => Arguments.Contains("-batchmode", StringComparer.OrdinalIgnoreCase);

    public virtual bool HasGraphics => !Arguments.Contains("-nographics", StringComparer.OrdinalIgnoreCase);

    /// <summary>As they were given; the program's own path comes first.</summary>
    public virtual IReadOnlyList<string> Arguments { get; } = Environment.GetCommandLineArgs();

    /// <summary>The languages that the player prefers, the first one most, as two-letter codes.</summary>
    public virtual IReadOnlyList<string> Languages { get; set; } = [FromShell()];

    /// <summary>Where this user's things are kept from one start to the next.</summary>
    public virtual string DataFolder => dataFolder ??= Directory.CreateDirectory(
        Variable("ORVANE_DATA") is { Length: > 0 } chosen
            ? chosen
            : Path.Combine(
                Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create),
                "Orvane")).FullName;

    public virtual string? Variable(string name) => Environment.GetEnvironmentVariable(name);

    public virtual void SetVariable(string name, string? value) => Environment.SetEnvironmentVariable(name, value);

    // The process itself speaks no language, so that numbers look the same everywhere.
    private static string FromShell()
    {
        var locale = Environment.GetEnvironmentVariable("LANGUAGE") ?? Environment.GetEnvironmentVariable("LANG") ?? "";
        return locale.Length >= 2 ? locale[..2].ToLower(CultureInfo.InvariantCulture) : "en";
    }
}

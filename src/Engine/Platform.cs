using System.Diagnostics;

namespace Engine;

/// <summary>What the machine and the way the program was started say. Tests put another one in its place.</summary>
public class Platform
{
    private string? dataFolder;

    public static Platform Current { get; set; } = new();

    /// <summary>Raised for whatever can shake.</summary>
    public static event Action? Vibrating;

    /// <summary>How often the game asked for a buzz.</summary>
    public int Vibrations { get; private set; }

    /// <summary>A phone or tablet. A developer may say so anywhere.</summary>
    public virtual bool IsMobile => Variable("ORVANE_MOBILE") == "1";

    public virtual bool IsAndroid => false;

    /// <summary>Nobody sits before it: no window, no sound, as fast as it goes.</summary>
    public virtual bool IsBatch => Has("-batchmode");

    public virtual bool HasGraphics => !Has("-nographics");

    /// <summary>Whether developers' tools may be used. Whoever builds the game for players defines SHIPPED.</summary>
#if SHIPPED
    public virtual bool IsDevelopment => false;
#else
    public virtual bool IsDevelopment => true;
#endif

    /// <summary>As they were given; the program's own path comes first.</summary>
    public virtual IReadOnlyList<string> Arguments { get; } = Environment.GetCommandLineArgs();

    /// <summary>
    /// The languages that the player prefers, the first one most, as two-letter codes. The process itself speaks none, so
    /// that numbers look the same everywhere.
    /// </summary>
    public virtual IReadOnlyList<string> Languages { get; set; } = ["en"];

    /// <summary>Where this user's things are kept from one start to the next.</summary>
    public virtual string DataFolder => dataFolder ??= Made(Path.GetFullPath(
        Variable("ORVANE_DATA") is { Length: > 0 } chosen
            ? chosen
            : Path.Combine(
                Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
                "Orvane")));

    /// <summary>Where the program itself lies.</summary>
    public virtual string ProgramFolder => AppContext.BaseDirectory;

    /// <summary>Bytes that the whole process holds.</summary>
    public virtual long Memory => Environment.WorkingSet;

    public virtual string? Variable(string name) => Environment.GetEnvironmentVariable(name);

    /// <summary>For this process and those it starts.</summary>
    public virtual void SetVariable(string name, string? value) => Environment.SetEnvironmentVariable(name, value);

    /// <summary>Shows a page of the web in the player's own browser.</summary>
    public virtual void Browse(Uri page)
    {
        if (page.Scheme != Uri.UriSchemeHttps) throw new ArgumentException("Only pages under https are opened.", nameof(page));
        try
        {
            using var browser = Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true });
        }
        catch (Exception error) when (error is System.ComponentModel.Win32Exception or InvalidOperationException)
        {
            Log.Warning($"There is no browser for {page}");
        }
    }

    /// <summary>A short buzz in the player's hands, where there is anything that can.</summary>
    public virtual void Vibrate()
    {
        Vibrations++;
        Log.Info($"vibration {Vibrations}");
        Vibrating?.Invoke();
    }

    /// <summary>Asks the program to end after this frame.</summary>
    public virtual void Quit(int exitCode = 0) => Game.Quit(exitCode);

    /// <summary>Where no folder can be made the game goes on, and keeps nothing.</summary>
    private static string Made(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Nothing can be kept in {folder}: {error.Message}");
        }
        return folder;
    }

    private bool Has(string option) => Arguments.Contains(option, StringComparer.OrdinalIgnoreCase);
}

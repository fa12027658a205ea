using System.Diagnostics;

namespace Engine;

/// <summary>The machine and the way in which the program was started. Tests replace <see cref="Current"/>.</summary>
public class Platform
{
    private string? dataFolder;

    public static Platform Current { get; set; } = new();

    /// <summary>Raised when every device that can vibrate should do so.</summary>
    public static event Action? Vibrating;

    /// <summary>Number of vibrations that the game has asked for.</summary>
    public int Vibrations { get; private set; }

    /// <summary>Whether this is a phone or tablet. Developers can claim so on any machine with ORVANE_MOBILE=1.</summary>
    public virtual bool IsMobile => GetVariable("ORVANE_MOBILE") == "1";

    public virtual bool IsAndroid => false;

    /// <summary>The updater of this installation, or null where players update the game themselves.</summary>
    public virtual IPackageUpdater? Updater => null;

    /// <summary>Whether the program runs unattended: without window and sound, as fast as it can.</summary>
    public virtual bool IsBatch => Has("-batchmode");

    public virtual bool HasGraphics => !Has("-nographics");

    /// <summary>Whether developers' tools may be used. Builds for players define SHIPPED, which locks them.</summary>
#if SHIPPED
    public virtual bool IsDevelopment => false;
#else
    public virtual bool IsDevelopment => true;
#endif

    /// <summary>The command line as given; the program's own path comes first.</summary>
    public virtual IReadOnlyList<string> Arguments { get; } = Environment.GetCommandLineArgs();

    /// <summary>
    /// The player's preferred languages as codes such as "en", best first. The process itself uses none of them, so that numbers look
    /// the same everywhere.
    /// </summary>
    public virtual IReadOnlyList<string> Languages { get; set; } = ["en"];

    /// <summary>The folder that keeps this user's data from one start to the next.</summary>
    public virtual string DataFolder => dataFolder ??= Made(Path.GetFullPath(
        GetVariable("ORVANE_DATA") is { Length: > 0 } chosen
            ? chosen
            : Path.Combine(
                Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
                "Orvane")));

    /// <summary>The folder for files that the game can make again. It may not exist yet.</summary>
    public virtual string CacheFolder =>
        GetVariable("ORVANE_CACHE") is { Length: > 0 } chosen ? Path.GetFullPath(chosen)
        : OperatingSystem.IsWindows() || GetVariable("ORVANE_DATA") is { Length: > 0 } ? Path.Combine(DataFolder, "cache")
        : Path.Combine(
            GetVariable("XDG_CACHE_HOME") is ['/', ..] caches ? caches
                : Path.Combine(
                    Environment.GetFolderPath(Environment.SpecialFolder.UserProfile, Environment.SpecialFolderOption.DoNotVerify), ".cache"),
            "Orvane");

    public virtual string? GetVariable(string name) => Environment.GetEnvironmentVariable(name);

    /// <summary>Sets an environment variable for this process and those it starts.</summary>
    public virtual void SetVariable(string name, string? value) => Environment.SetEnvironmentVariable(name, value);

    /// <summary>Opens a web page in the player's own browser.</summary>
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

    /// <summary>Makes the player's devices vibrate briefly, if any can.</summary>
    public virtual void Vibrate()
    {
        Vibrations++;
        Log.Info($"vibration {Vibrations}");
        Vibrating?.Invoke();
    }

    /// <summary>Asks the program to end after this frame.</summary>
    public virtual void Quit(int exitCode = 0) => Game.Quit(exitCode);

    /// <summary>Creates the data folder. If that fails, the game goes on but saves nothing.</summary>
    private static string Made(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Nothing can be saved in {folder}: {error.Message}");
        }
        return folder;
    }

    private bool Has(string option) => Arguments.Contains(option, StringComparer.OrdinalIgnoreCase);
}

using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Engine;

/// <summary>
/// Small values that outlive the program. Saving merges only this process's changes into the file, so that several processes never lose
/// each other's values.
/// </summary>
public static class Preferences
{
    /// <summary>The system's error number for a read-only disk, where trying again is useless.</summary>
    private const int ReadOnlyDisk = 30;

    /// <summary>Values that were set since the last save; null stands for a deleted one.</summary>
    private static Dictionary<string, string?> changed = [];

    /// <summary>Saves of computed values that didn't reach the disk, and are called again with the next save.</summary>
    private static readonly HashSet<Action> refused = [];

    /// <summary>Values that were last read from the file or written to it.</summary>
    private static Dictionary<string, string> stored = [];
    private static Dictionary<string, string>? values;
    private static string? file;
    private static bool? canSave;

    /// <summary>The file that holds the values. Setting another one drops unsaved changes and reads the values of that file.</summary>
    public static string File
    {
        get => file ??= Path.Combine(Platform.Current.DataFolder, "preferences.json");
        set
        {
            file = Path.GetFullPath(value);
            (values, stored, canSave, WasKeptAside) = (null, [], null, false);
            changed.Clear();
            refused.Clear();
        }
    }

    private static Dictionary<string, string> Values
    {
        get
        {
            if (values is null) Refresh();
            return values!;
        }
    }

    /// <summary>Whether the last save reached the disk. Before the first one, whether this player may write there at all.</summary>
    public static bool CanSave
    {
        get => canSave ??= MayWrite();
        private set => canSave = value;
    }

    /// <summary>Whether the file couldn't be read. It was kept then, and all values began anew.</summary>
    public static bool WasKeptAside { get; private set; }

    public static bool Has(string key) => Values.ContainsKey(key);

    public static string GetString(string key, string otherwise = "") => Values.GetValueOrDefault(key, otherwise);

    public static int GetInt(string key, int otherwise = 0) =>
        int.TryParse(Values.GetValueOrDefault(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public static float GetFloat(string key, float otherwise = 0) =>
        float.TryParse(Values.GetValueOrDefault(key), NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public static void SetString(string key, string value) => changed[key] = Values[key] = value;

    public static void SetInt(string key, int value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static void SetFloat(string key, float value) => SetString(key, value.ToString(CultureInfo.InvariantCulture));

    public static void Delete(string key)
    {
        Values.Remove(key);
        changed[key] = null;
    }

    /// <summary>Reads the file again, which other processes may have changed.</summary>
    public static void Refresh()
    {
        try
        {
            Read();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The preferences can't be opened: {error.Message}");
            values ??= [];
        }
    }

    /// <summary>Saves all changes, and first what was computed and refused before.</summary>
    public static void Save()
    {
        foreach (var again in refused.ToArray())
        {
            again();
            if (refused.Contains(again)) return;
        }
        if (changed.Count > 0) Save(static () => { });
    }

    /// <summary>Makes the first save as quick as later ones. May be called from any thread.</summary>
    public static void Prepare() => _ = Json.Write(new Dictionary<string, string>(), pretty: true);

    /// <summary>Saves values that are computed from those on the disk. No other process writes in between.</summary>
    /// <param name="again">
    /// Called if the values didn't reach the disk, with the next small save or when the program ends. Computes and saves them anew.
    /// </param>
    /// <returns>Whether the values reached the disk. If not, compute them anew from the file the next time.</returns>
    public static bool Save(Action change, Action? again = null)
    {
        Dictionary<string, string?> unsaved = new(changed);
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(File)!);
            using var turn = WaitForTurn();
            Read();
            change();
            Replace(Json.Write(Values, pretty: true));
            stored = new(Values);
            changed.Clear();
            if (again is not null) refused.Remove(again);
            CanSave = refused.Count == 0;
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            changed = unsaved;
            if (again is not null) refused.Add(again);
            Game.Quitting -= Save;
            Game.Quitting += Save;
            Log.Error($"The preferences can't be saved: {error.Message}");
            return CanSave = false;
        }
    }

    /// <summary>Takes over the values on the disk, except those changed here.</summary>
    private static void Read()
    {
        Load();
        values = new(stored);
        foreach (var (key, value) in changed)
        {
            if (value is null) values.Remove(key);
            else values[key] = value;
        }
    }

    /// <summary>Reads the file. If it was deleted or spoilt while the program runs, what was last seen in it still counts.</summary>
    private static void Load()
    {
        // A link counts as a file even if it leads to none yet.
        if (!System.IO.File.Exists(FindTarget())) return;
        var text = Retry(static () => System.IO.File.ReadAllText(File), IsHeld);
        try
        {
            var read = Json.Read<Dictionary<string, string?>>(text) ?? [];
            stored = read.Where(static entry => entry.Value is not null).ToDictionary(static entry => entry.Key, static entry => entry.Value!);
        }
        catch (JsonException)
        {
            WasKeptAside |= stored.Count == 0;
            // The name is made from the content, so that no file is kept twice and none replaces another.
            var aside = $"{File}.{Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..12]}.unreadable";
            if (System.IO.File.Exists(aside)) return;
            // A full disk can cut the copy short, so the original stays until the copy is whole.
            System.IO.File.Copy(File, aside + ".part", overwrite: true);
            System.IO.File.Move(aside + ".part", aside);
            Log.Warning($"The preferences can't be read; the file is kept as {aside}.");
        }
    }

    /// <summary>Replaces the file in one step: readers see the old file or the new one, never half of one, even if the machine stops.</summary>
    private static void Replace(string text)
    {
        var target = FindTarget();
        var fresh = target + ".new";
        using (FileStream stream = new(fresh, FileMode.Create, FileAccess.Write))
        {
            stream.Write(Encoding.UTF8.GetBytes(text));
            stream.Flush(flushToDisk: true);
        }
        Retry(() =>
        {
            System.IO.File.Move(fresh, target, overwrite: true);
            return true;
        }, IsHeld);
    }

    /// <summary>
    /// Returns the path that is read and replaced. Players may link the file into a folder that another computer shares, so the link
    /// stays.
    /// </summary>
    private static string FindTarget()
    {
        var mostLinks = 40;
        return OperatingSystem.IsWindows() || new FileInfo(File).LinkTarget is null ? File : FollowLinks(File, ref mostLinks);
    }

    /// <summary>Follows links in all parts of a path, since a relative link begins in the real folder and not in a link to it.</summary>
    private static string FollowLinks(string path, ref int left)
    {
        if (Path.GetDirectoryName(path) is not { } folder) return path;
        folder = FollowLinks(folder, ref left);
        path = Path.Combine(folder, Path.GetFileName(path));
        return new FileInfo(path).LinkTarget is { } next && left-- > 0 ? FollowLinks(Path.GetFullPath(next, folder), ref left) : path;
    }

    /// <summary>Whether the folder is there and open to this player. If an administrator has copied it, it may not be.</summary>
    private static bool MayWrite()
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(File)!);
            WaitForTurn().Dispose();
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Waits for the lock on the file. A process that saves again and again has to queue behind those already waiting.</summary>
    private static FileStream WaitForTurn()
    {
        using var next = WaitFor(".next");
        return WaitFor(".lock");
    }

    private static FileStream WaitFor(string part) =>
        Retry(() => new FileStream(File + part, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None),
            static error => error is IOException && error.HResult != ReadOnlyDisk);

    /// <summary>Whether another program, such as a virus scanner, holds the file: Windows then neither replaces nor reads it.</summary>
    private static bool IsHeld(Exception error) => OperatingSystem.IsWindows() && error is IOException or UnauthorizedAccessException;

    /// <summary>Tries again for a second as long as the error may pass.</summary>
    private static T Retry<T>(Func<T> attempt, Func<Exception, bool> passes)
    {
        for (var tries = 0;; tries++)
        {
            try
            {
                return attempt();
            }
            catch (Exception error) when (tries < 200 && passes(error))
            {
                Thread.Sleep(5);
            }
        }
    }
}

using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Engine;

/// <summary>
/// Small values that outlive the program. Saving writes only what this process changed over what is there by now, so that
/// several of them never lose each other's.
/// </summary>
public static class Preferences
{
    /// <summary>The system's number for an error that no waiting mends.</summary>
    private const int ReadOnlyDisk = 30;

    private static Dictionary<string, string?> changed = [];
    private static Dictionary<string, string>? values;
    private static string? file;

    /// <summary>Where they are kept; another place starts with what lies there.</summary>
    public static string File
    {
        get => file ??= Path.Combine(Platform.Current.DataFolder, "preferences.json");
        set
        {
            file = Path.GetFullPath(value);
            values = null;
            changed.Clear();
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

    /// <summary>False after a save that didn't get to the disk.</summary>
    public static bool CanSave { get; private set; } = true;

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

    /// <summary>Looks again at what is there by now.</summary>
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

    public static void Save()
    {
        if (changed.Count > 0) Save(static () => { });
    }

    /// <summary>Saves values that grow out of those on the disk. No other process writes while they change.</summary>
    /// <returns>Whether they got there. If not, they are to grow anew out of what is there the next time.</returns>
    public static bool Save(Action change)
    {
        Dictionary<string, string?> unsaved = new(changed);
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(File)!);
            using var turn = WaitForTurn();
            Read();
            change();
            Replace(Json.Write(Values, pretty: true));
            changed.Clear();
            return CanSave = true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            changed = unsaved;
            Log.Error($"The preferences can't be saved: {error.Message}");
            return CanSave = false;
        }
    }

    /// <summary>Takes over what is on the disk, but for what was changed here.</summary>
    private static void Read()
    {
        values = Load();
        foreach (var (key, value) in changed)
        {
            if (value is null) values.Remove(key);
            else values[key] = value;
        }
    }

    private static Dictionary<string, string> Load()
    {
        if (!System.IO.File.Exists(File)) return [];
        var text = Insist(static () => System.IO.File.ReadAllText(File), IsHeld);
        try
        {
            var stored = Json.Read<Dictionary<string, string?>>(text) ?? [];
            return stored.Where(static entry => entry.Value is not null).ToDictionary(static entry => entry.Key, static entry => entry.Value!);
        }
        catch (JsonException)
        {
            // Named after what it says, so that none is kept twice and none takes another's place.
            var aside = $"{File}.{Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..12]}.unreadable";
            if (System.IO.File.Exists(aside)) return [];
            // On a full disk the original stays until its copy is whole.
            System.IO.File.Copy(File, aside + ".part", overwrite: true);
            System.IO.File.Move(aside + ".part", aside);
            Log.Warning($"The preferences can't be read and begin anew; the old ones are kept as {aside}.");
            return [];
        }
    }

    /// <summary>Whoever reads meanwhile sees the old file or the new one, never half of one, whatever stops the machine.</summary>
    private static void Replace(string text)
    {
        var fresh = File + ".new";
        using (FileStream stream = new(fresh, FileMode.Create, FileAccess.Write))
        {
            stream.Write(Encoding.UTF8.GetBytes(text));
            stream.Flush(flushToDisk: true);
        }
        Insist(() =>
        {
            System.IO.File.Move(fresh, File, overwrite: true);
            return true;
        }, IsHeld);
    }

    /// <summary>Whoever saves again and again has to line up behind those who wait already.</summary>
    private static FileStream WaitForTurn()
    {
        using var next = WaitFor(".next");
        return WaitFor(".lock");
    }

    private static FileStream WaitFor(string part) =>
        Insist(() => new FileStream(File + part, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None),
            static error => error is IOException && error.HResult != ReadOnlyDisk);

    /// <summary>Windows lets nobody replace a file while another program reads it, if only to look for viruses, nor read it then.</summary>
    private static bool IsHeld(Exception error) => OperatingSystem.IsWindows() && error is IOException or UnauthorizedAccessException;

    /// <summary>Tries for a second what another program may be in the way of.</summary>
    private static T Insist<T>(Func<T> attempt, Func<Exception, bool> passes)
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

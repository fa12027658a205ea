using Application;

namespace Roguelike.Developer;

/// <summary>
/// Reads the short settings that a developer gives to the game: `-rlknob key,key=value`, or the environment variable ROGUELIKE_KNOBS.
/// Without them every look-up returns null.
/// </summary>
public static partial class PerfKnobs
{
    private static readonly HashSet<object> FirstSeen = [];
    private static Dictionary<string, string>? knobs;
    private static string spec = "";

    public static IReadOnlyDictionary<string, string> All => knobs ??= Parse();

    /// <summary>The text from which the knobs were read.</summary>
    public static string Spec
    {
        get
        {
            _ = All;
            return spec;
        }
    }

    public static int Difficulty => int.TryParse(Get("difficulty"), out var level) ? level : 0;

    /// <summary>Returns the value of a knob, "on" if it was given without a value, or null if it wasn't given.</summary>
    public static string? Get(string key) => All.GetValueOrDefault(key);

    /// <summary>Sets a knob for the rest of the process; null removes it.</summary>
    public static void Set(string key, string? value)
    {
        _ = All;
        if (value is null) knobs!.Remove(key);
        else knobs![key] = value;
    }

    /// <summary>With the knob "hitch", logs when an object is used for the first time.</summary>
    public static void FirstUse(string kind, object? thing, string name, string detail = "")
    {
        if (thing is null || Get("hitch") is null || !FirstSeen.Add(thing)) return;
        Log.Info($"[PerfKnobs] first {kind} {name}{detail} at {Clock.RealNow:0.00} s, frame {Clock.Frame}");
    }

    /// <summary>Returns the text that follows -rlknob, or null.</summary>
    public static string? ArgAfter(IReadOnlyList<string> arguments) => new LaunchOptions(arguments).Next("-rlknob")?.Trim('"');

    internal static Dictionary<string, string> Read(string text)
    {
        Dictionary<string, string> read = [];
        foreach (var piece in text.Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = piece.Split('=');
            read[parts[0].Trim().ToLowerInvariant()] = parts.Length > 1 ? parts[1].Trim().ToLowerInvariant() : "on";
        }
        return read;
    }

    private static Dictionary<string, string> Parse()
    {
        spec = ArgAfter(Platform.Current.Arguments) ?? Platform.Current.GetVariable("ROGUELIKE_KNOBS") ?? "";
        return Read(spec);
    }
}

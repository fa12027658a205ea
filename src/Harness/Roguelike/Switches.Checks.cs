namespace Harness.Roguelike;

internal static partial class Switches
{
    /// <summary>Returns in one line why a run can't do what the environment asks for, or null if it can.</summary>
    /// <param name="variables">Names and values of all environment variables.</param>
    public static string? FindError(IEnumerable<KeyValuePair<string, string>> variables, bool drawn = true)
    {
        Dictionary<string, string> values = [];
        var isRun = false;
        foreach (var (name, value) in variables)
        {
            isRun |= name == Switch.Master && value.Length > 0;
            if (name.StartsWith(Switch.Prefix, StringComparison.Ordinal) && value.Length > 0) values[name[Switch.Prefix.Length..]] = value;
        }
        return values.Select(static pair => Setting.FindError(All, pair.Key, pair.Value))
            .Append(PerfKnobs.All.Select(static knob => Setting.FindError(DeveloperSettings.All, knob.Key, knob.Value)).FirstOrDefault(IsSaid))
            .Append(isRun ? FindConflict(values, drawn) : null)
            .FirstOrDefault(IsSaid);

        static bool IsSaid(string? complaint) => complaint is not null;
    }

    /// <summary>Returns why these switches can't be used together, or null if they can.</summary>
    private static string? FindConflict(Dictionary<string, string> given, bool drawn)
    {
        var enabled = All.Where(option => given.GetValueOrDefault(option.Name, "0") != "0").ToList();
        var modes = enabled.FindAll(option => HarnessModes.Has(option, given[option.Name]));
        if (modes.Count < 2) modes = enabled.FindAll(HarnessModes.IsBeginning) is { Count: > 1 } beginnings ? beginnings : modes;
        if (modes.Count > 1) return $"{modes[0].Name} and {modes[1].Name} are two runs: ask for one of them.";
        if (!drawn && enabled.Find(static option => option.NeedsPicture) is { } drawnOnly)
            return $"{drawnOnly.Name} needs a picture: run it without -undrawn.";
        return enabled.Find(option => option.Readers.Count > 0 && !option.Readers.Any(Asks)) is { } unused
            ? $"{unused.Name} does nothing here: it belongs to "
                + $"{string.Join(" or ", unused.Readers.Select(static reader => reader == Bot ? "a run that the bot plays" : reader.Name))}."
            : null;

        bool Asks(Switch reader) => reader == Bot ? modes.Count == 0 : enabled.Contains(reader);
    }

    private static string? Folder(string path)
    {
        try
        {
            Directory.CreateDirectory(path);
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException)
        {
            return $"this folder can't be made. {error.Message}";
        }
    }

    private static string? WrongLever(string text)
    {
        foreach (var lever in text.Split(';', StringSplitOptions.RemoveEmptyEntries))
        {
            if (lever.Split('=') is not [var name, var value]) return $"\"{lever}\" is no LEVER=NUMBER.";
            if (Setting.FindError(BalanceNumbers.All, name.Trim(), value) is { } complaint) return complaint;
        }
        return null;
    }
}

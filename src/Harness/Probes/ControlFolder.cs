using System.Globalization;
using Harness.Replay;

namespace Harness.Probes;

/// <summary>
/// A folder in the user's data through which another program controls a probe: files in it switch the probe on, ask for reports, and
/// hold settings.
/// </summary>
internal sealed class ControlFolder(string name)
{
    public const string Switch = "enabled", Request = "run";

    private readonly string place = Path.Combine(Platform.Current.DataFolder, name);

    /// <summary>Whether this is a developers' build and the probe is switched on.</summary>
    public bool IsSwitchedOn => Platform.Current.IsDevelopment && Has(Switch);

    public string PathOf(string file) => Path.Combine(place, file);

    public bool Has(string file) => File.Exists(PathOf(file));

    /// <summary>Returns the text of a file, or null without one.</summary>
    public string? Read(string file)
    {
        // Usually there is none, and some callers ask in every frame.
        if (!Has(file)) return null;
        try
        {
            return ReplayCommandFile.ReadPublishedCommand(PathOf(file)).Trim();
        }
        catch (Exception lack) when (lack is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>Returns the text of a file and deletes it, so that it counts only once.</summary>
    public string? Take(string file)
    {
        var text = Read(file);
        if (text is not null) File.Delete(PathOf(file));
        return text;
    }

    public float? Number(string file) =>
        float.TryParse(Read(file), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : null;

    /// <summary>Reads a share of the picture's width and height. Returns null unless it lies between .5 and 1.</summary>
    public float? Scale(string file) => Number(file) is >= .5f and <= 1 and var scale ? scale : null;

    /// <summary>Saves a report in a file named after the title and the time, and returns its path.</summary>
    public string Save<T>(string title, T report)
    {
        var path = PathOf(string.Create(CultureInfo.InvariantCulture, $"{title}-{DateTime.UtcNow:yyyyMMdd-HHmmss}.json"));
        File.WriteAllText(path, Json.Write(report, pretty: true));
        return path;
    }
}

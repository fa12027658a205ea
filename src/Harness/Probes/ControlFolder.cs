using System.Globalization;
using Harness.Replay;

namespace Harness.Probes;

/// <summary>
/// A folder among the user's data through which somebody outside steers a probe: its files switch it on, ask for something, and say how.
/// </summary>
internal sealed class ControlFolder(string name)
{
    public const string Switch = "enabled", Request = "run";

    private readonly string place = Path.Combine(Platform.Current.DataFolder, name);

    /// <summary>Whether a developer has switched on what is steered from there.</summary>
    public bool IsSwitchedOn => Platform.Current.IsDevelopment && Has(Switch);

    public string PathOf(string file) => Path.Combine(place, file);

    public bool Has(string file) => File.Exists(PathOf(file));

    /// <summary>What a file says; null without one.</summary>
    public string? Read(string file)
    {
        // Most of the time there is none, and some ask in every frame.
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

    /// <summary>The same once: then the file is gone.</summary>
    public string? Take(string file)
    {
        var text = Read(file);
        if (text is not null) File.Delete(PathOf(file));
        return text;
    }

    public float? Number(string file) =>
        float.TryParse(Read(file), NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : null;

    /// <summary>A share of the picture's width and height. What is no such share counts as nothing.</summary>
    public float? Scale(string file) => Number(file) is >= .5f and <= 1 and var scale ? scale : null;

    /// <summary>Saves a report under a name and the time.</summary>
    public string Save<T>(string title, T report)
    {
        var path = PathOf(string.Create(CultureInfo.InvariantCulture, $"{title}-{DateTime.UtcNow:yyyyMMdd-HHmmss}.json"));
        File.WriteAllText(path, Json.Write(report, pretty: true));
        return path;
    }
}

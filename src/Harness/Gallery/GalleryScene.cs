using System.Globalization;
using Battlefield.Land;

namespace Harness.Gallery;

/// <summary>
/// Opens one thing of a battle alone, seen as its player sees it: <c>./play -show NAME</c>, in a window or as pictures.
/// </summary>
/// <remarks>
/// <c>-hour</c> 0 is noon, .5 dusk, 1 midnight; <c>-height</c> moves the eye; <c>-size</c> 1080x1920 sets the picture's;
/// <c>-picture FILE</c> saves it after <c>-after</c> seconds (several, with commas, save several) and ends; with <c>-strip SECONDS</c>
/// it shows twelve moments from there on. NAME can also be "outlines", which has everything as small black shapes.
/// </remarks>
public static class GalleryScene
{
    public const string Name = "Gallery";

    /// <summary>What was asked for; null without that wish.</summary>
    private static Exhibit? Asked => Option("-show") is { } name
        ? Exhibits.All.FirstOrDefault(exhibit => exhibit.Name == name)
            ?? throw new ArgumentException($"Nothing here is called \"{name}\". There are: {string.Join(", ", Exhibits.All.Select(static one => one.Name))}.")
        : null;

    /// <summary>Whether the program was asked to show something alone.</summary>
    public static bool IsAsked => Option("-show") is not null;

    public static void Register() => Game.Register(Name, static _ =>
    {
        if (Option("-show") == Outlines.Word) new SceneObject("Outlines").Add<Outlines>().Draw(Option("-picture") ?? "outlines.png");
        else Open(Asked!);
    });

    private static void Open(Exhibit exhibit)
    {
        Meadow meadow = new();
        exhibit.Build(meadow);
        meadow.Lay();
        Meadow.Light(Number("-hour", 0));
        var camera = new SceneObject("Main Camera") { Tag = Camera.MainTag }.Add<Camera>();
        var height = Number("-height", exhibit.Height);
        BattleLens.Aim(camera, meadow.On(exhibit.Look.X, exhibit.Look.Y), height);
        var isNear = height < 15;
        RenderSettings.Quality = new(1, 1, MathF.Ceiling(MathF.Max(height * 1.1f, 12) / 8) * 8, isNear ? 2048 : 1024, true)
        {
            SoftShadows = isNear,
        };
        if (Option("-picture") is { } file)
            new SceneObject("Photographer").Add<Photographer>().Take(file, Option("-after") ?? "1", Option("-size"), Number("-strip", 0));
    }

    private static float Number(string option, float without) =>
        Option(option) is { } text ? float.Parse(text, CultureInfo.InvariantCulture) : without;

    private static string? Option(string name)
    {
        var words = Platform.Current.Arguments;
        for (var i = 0; i + 1 < words.Count; i++)
            if (words[i] == name) return words[i + 1];
        return null;
    }
}

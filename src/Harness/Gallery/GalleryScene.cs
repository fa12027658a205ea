using System.Globalization;
using Application;
using Battlefield.Land;

namespace Harness.Gallery;

/// <summary>Opens one exhibit alone, seen as its player sees it, in a window or as pictures: <c>./play -show NAME</c>.</summary>
/// <remarks>
/// <c>-hour</c> sets the time of day, where 0 is noon, .5 dusk and 1 midnight; <c>-height</c> the metres from the ground to the camera;
/// and <c>-size</c> the size of pictures, such as 1080x1920. <c>-picture FILE</c> saves a picture after <c>-after</c> seconds and ends
/// the program; several times, with commas between them, save several pictures. With <c>-strip SECONDS</c> the picture shows twelve
/// moments from there on. The name "outlines" draws everything as small black shapes. With <c>-judge</c>, exhibits that follow the
/// rules of a battle end by themselves, and say whether all shot, struck and walked as they should.
/// </remarks>
public static class GalleryScene
{
    public const string Name = "Gallery";

    private const float Evening = .45f;

    private static Exhibit? Asked => Exhibits.All.FirstOrDefault(static exhibit => exhibit.Name == Option("-show"));

    /// <summary>Whether the program was started with <c>-show</c>.</summary>
    public static bool IsAsked => Platform.Current.Arguments.Contains("-show");

    /// <summary>What to tell a user whose options name no exhibit, or null if they are right.</summary>
    public static string? OptionsError =>
        !IsAsked ? Option("-picture") is null ? null : "Add -show NAME to say what -picture photographs."
        : Asked is not null || Option("-show") == Outlines.Word ? null
        : (Option("-show") is { } unknown ? $"There is nothing called \"{unknown}\" to show. " : "")
            + $"Choose from {string.Join(", ", Exhibits.All.Select(static one => one.Name))}, {Outlines.Word}.";

    public static void Register() => Game.Register(Name, static _ =>
    {
        if (Option("-show") == Outlines.Word) new SceneObject("Outlines").Add<Outlines>().Draw(Option("-picture") ?? "outlines.png");
        else Open(Asked!);
    });

    /// <summary>Ends the program if an exhibit can't be built, so that no script waits for a picture that never comes.</summary>
    private static void Open(Exhibit exhibit)
    {
        try
        {
            Build(exhibit);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            Game.Quit(1);
        }
    }

    private static void Build(Exhibit exhibit)
    {
        Meadow meadow = new() { IsLevel = exhibit.IsLevel || exhibit.UsesRoguelike };
        exhibit.Build(meadow);
        if (!exhibit.IsComplete)
        {
            meadow.Lay();
            Meadow.Light(Number("-hour", exhibit.UsesRoguelike ? Evening : 0));
        }
        var camera = new SceneObject("Main Camera") { Tag = Camera.MainTag }.Add<Camera>();
        var height = Number("-height", exhibit.UsesRoguelike ? 20 : exhibit.Height);
        if (exhibit.UsesRoguelike) camera.Add<ThirdPersonCamera>().SetTarget(Find.First<PlayerController>());
        else BattleLens.Aim(camera, meadow.On(exhibit.Look.X, exhibit.Look.Y), height);
        var isNear = height < 15;
        // Steps of eight metres, at least two of them.
        var shadowDistance = MathF.Ceiling(MathF.Max(height * 1.1f, 12) / 8) * 8;
        RenderSettings.Quality = new(Scale: 1, Cascades: 1, shadowDistance, ShadowSize: isNear ? 2048 : 1024, Effects: true)
        {
            SoftShadows = isNear,
        };
        if (Option("-picture") is { } file)
            new SceneObject("Photographer").Add<Photographer>().Take(file, Option("-after") ?? "1", Option("-size"), Number("-strip", 0));
    }

    private static float Number(string option, float without) =>
        Option(option) is { } text ? float.Parse(text, CultureInfo.InvariantCulture) : without;

    private static string? Option(string name) => new LaunchOptions(Platform.Current.Arguments).Next(name);
}

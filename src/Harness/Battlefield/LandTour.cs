using System.Diagnostics;
using System.Globalization;
using Battlefield.Land;
using Battlefield.Land.Maps;
using Domain.World;
using Harness.Roguelike;

namespace Harness.Battlefield;

/// <summary>
/// Photographs the lands of battles without a battle, and tells what each view costs. LANDSHOTS lists views as
/// MAP:x,z[,height[,phase[,pitch[,turn]]]], with x and z in cells, and the time of day from 0 for its first moment over .5 for dusk to
/// 1. A MAP alone is shown whole, from above. It can also be a map file, such as valley.txt, or random-7, a map generated from the seed
/// 7. The text of that one is printed, so that it can become a map file. LANDSIZE=1080x1920 sets the size of the pictures, LANDGRID=1
/// prints where people can walk and how far it is.
/// </summary>
[Order(int.MaxValue)]   // after the scenery has arrived
public sealed class LandTour : Component
{
    private const string Tour = "LandTour";
    private const int Frames = 12;

    private static (string Map, float[] View)[] views = [];
    private static int nextView;
    private static Battleground ground = null!;
    private static long startedAt;
    private static bool hasFailed;

    /// <summary>Returns the scene in which the tour begins, or null if LANDSHOTS lists no view.</summary>
    public static string? Begin()
    {
        views = [.. Switches.LandShots.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Read)];
        if (views.Length == 0) return null;
        Game.Register(Tour, Build);
        return Tour;
    }

    protected override void OnStart() => Run(Play());

    private static (string, float[]) Read(string view) => view.Split(':') is [var map, var numbers]
        ? (map, [.. numbers.Split(',').Select(static number => float.Parse(number, CultureInfo.InvariantCulture))]) : (view, []);

    private static void Build(Scene scene)
    {
        startedAt = Stopwatch.GetTimestamp();
        ground = Battleground.Raise(scene, views[nextView].Map);
        new SceneObject("Main Camera") { Tag = Camera.MainTag }.Add<Camera>();
        RenderSettings.Quality = BattleLens.Quality;
        new SceneObject(Tour).Add<LandTour>();
    }

    private static void Tell(string what) => Log.Info($"[RoguelikeHarness] {what}");

    private static void LogLines(string lines)
    {
        foreach (var line in lines.Split('\n')) Tell(line);
    }

    private IEnumerator<Wait> Play()
    {
        var raiseMilliseconds = Stopwatch.GetElapsedTime(startedAt).TotalMilliseconds;
        var size = Switches.LandSize.Text.Split('x');
        if (size.Length == 2) Screen.Resize(int.Parse(size[0], CultureInfo.InvariantCulture), int.Parse(size[1], CultureInfo.InvariantCulture));
        (Screen.VerticalSync, Screen.FrameRate, Clock.FixedFrameSeconds) = (0, -1, 1 / 30f);
        var map = views[nextView].Map;
        Tell($"{map}: raised in {raiseMilliseconds:0} ms");
        if (!BattleMap.IsFile(map) && !BattleMap.Names.Contains(map)) LogLines($"the map's text:\n{TerrainMapText.ToText(ground.Map)}");
        if (Switches.LandGrid.On) LogLines($"where fighters can walk:\n{new CellGrid(ground)}");
        for (; nextView < views.Length && views[nextView].Map == map; nextView++)
            if (LiesOutside(views[nextView].View))
            {
                Tell($"{map} has no cell {views[nextView].View[0]},{views[nextView].View[1]}: "
                    + $"it is {ground.Map.Width} by {ground.Map.Depth} -> FAIL");
                hasFailed = true;
            }
            else yield return Wait.For(Shoot(map, views[nextView].View));
        if (nextView < views.Length)
        {
            Game.Load(Tour);
            yield break;
        }
        Tell("run finished: land tour");
        Game.Quit(hasFailed ? Verdicts.Failed : Verdicts.Fine);
    }

    private static bool LiesOutside(float[] view) => view is [var x, var z, ..]
        && (x < 0 || z < 0 || x > ground.Map.Width - 1 || z > ground.Map.Depth - 1);

    private static IEnumerator<Wait> Shoot(string map, float[] view)
    {
        var isWholeLand = view.Length < 2;
        float x = isWholeLand ? (ground.Map.Width - 1) / 2f : view[0], z = isWholeLand ? (ground.Map.Depth - 1) / 2f : view[1],
            height = Number(2, isWholeLand ? 300 : 30), phase = Number(3, .2f);
        ground.DayNight!.SetPhase(phase);
        BattleLens.Aim(Camera.Main!, ground.On(x * Battleground.CellSize, z * Battleground.CellSize), height,
            Number(4, isWholeLand ? 89 : BattleLens.Pitch), Number(5, 0));
        yield return Wait.Frames(4);
        FrameMeter meter = new();
        while (meter.Frames < Frames)
        {
            yield return Wait.Frame;
            meter.Take();
        }
        var name = string.Create(
            CultureInfo.InvariantCulture, $"{Path.GetFileNameWithoutExtension(map)}-{x:0.#}-{z:0.#}-{height:0}-{phase:0.00}-{Screen.Width}.jpg");
        Screenshot.SaveNext(Path.Combine(Directory.CreateDirectory(Switches.Out.Text).FullName, name));
        yield return Wait.Frame;
        Tell($"{name}: wall {FrameMeter.Summarize(meter.Wall)} | main {FrameMeter.Summarize(meter.MainThreadTimes)} | {meter.Picture}");

        float Number(int index, float usual) => index < view.Length ? view[index] : usual;
    }
}

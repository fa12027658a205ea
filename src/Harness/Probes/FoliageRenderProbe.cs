using System.Globalization;
using System.Numerics;
using Application;
using Battlefield.View;
using Harness.Capture;

namespace Harness.Probes;

/// <summary>
/// Measures what the plants of a battle cost: <c>--varrow-foliage-probe=FOLDER</c> saves a profile whenever the view has been still for
/// a while. <c>--foliage-baseline</c> draws plants one by one, with shared meshes; <c>--foliage-unbatched</c> draws them one by one
/// just as the game shows them.
/// </summary>
[Order(10000)]
public sealed class FoliageRenderProbe : Component
{
    private const string Argument = "--varrow-foliage-probe=", Baseline = "baseline", Unbatched = "unbatched", AsPlayed = "paintover";
    private const float StillSeconds = 1.5f, MinSquaredMove = .001f;
    private const int WarmUp = 8, WantedFrames = 90;

    private readonly List<double> frames = [];
    private readonly List<RenderStatistics> works = [];
    private string directory = "", mode = "";
    private long scene;
    private Vector3 position;
    private Vector2 size;
    private double stableSince;
    private int sequence, warmUp;
    private bool isRecorded;
    private RenderTarget? film;

    public static void Install()
    {
        LaunchOptions told = new(Platform.Current.Arguments);
        if (!Platform.Current.IsDevelopment || told.ValueAfter(Argument) is not { } folder) return;
        var probe = Game.Lasting.Add("FoliageRenderProbe").Add<FoliageRenderProbe>();
        probe.directory = Directory.CreateDirectory(folder).FullName;
        probe.mode = told.Has("--foliage-baseline") ? Baseline : told.Has("--foliage-unbatched") ? Unbatched : AsPlayed;
        File.WriteAllLines(Path.Combine(probe.directory, "available-render-counters.txt"), ["Draws", "Repeated draws", "Shader changes", "Triangles"]);
    }

    protected override void OnLateUpdate()
    {
        if (Camera.Main.OrNull() is not { } camera) return;
        // A battle that opens again has its plants merged again.
        if (Game.Scene.Handle != scene)
        {
            scene = Game.Scene.Handle;
            if (mode != AsPlayed && Find.First<CameraMove>() is { } rig) LoosePlants.Show(rig.Ground, shared: mode == Baseline);
            StartOver(camera);
        }
        if (Vector3.DistanceSquared(camera.Transform.Position, position) > MinSquaredMove || Screen.Size != size) StartOver(camera);
        if (isRecorded || Clock.RealNow - stableSince < StillSeconds) return;
        var milliseconds = Shoot(camera);
        if (warmUp++ < WarmUp) return;
        frames.Add(milliseconds);
        works.Add(RenderStatistics.LastFrame);
        if (frames.Count == WantedFrames) Save(camera);
    }

    protected override void OnDestroy() => film?.Dispose();

    /// <summary>Starts over, and waits until nothing moves.</summary>
    private void StartOver(Camera camera)
    {
        (position, size, stableSince, warmUp, isRecorded) = (camera.Transform.Position, Screen.Size, Clock.RealNow, 0, false);
        frames.Clear();
        works.Clear();
    }

    private double Shoot(Camera camera)
    {
        if (film?.Width != Screen.Width || film.Height != Screen.Height)
        {
            film?.Dispose();
            film = new(Screen.Width, Screen.Height, "Foliage");
        }
        return camera.Time(film);
    }

    private void Save(Camera camera)
    {
        FoliageProfile profile = new()
        {
            Scene = Game.Scene.Name, Mode = mode, Gpu = Screen.Device, Cpu = Processor(), Width = Screen.Width, Height = Screen.Height,
            Samples = frames.Count, Camera = position, CameraEuler = camera.Transform.Rotation.Euler(), FieldOfView = camera.FieldOfView,
            FrameMedianMs = frames.At(.5), FrameP95Ms = frames.At(.95), StandardDrawCallsMedian = Median(static work => work.Draws),
            InstancedDrawCallsMedian = Median(static work => work.InstancedDraws), SetPassMedian = Median(static work => work.ShaderChanges),
            TrianglesMedian = Median(static work => work.Triangles), RenderCountersAvailable = Median(static work => work.Triangles) > 0,
        };
        var path = Path.Combine(
            directory, string.Create(CultureInfo.InvariantCulture, $"{sequence++:000}-{Game.Scene.Name}-{Screen.Width}x{Screen.Height}.json"));
        File.WriteAllText(path, Json.Write(profile, pretty: true));
        isRecorded = true;
        Log.Info($"FOLIAGE_FRAME_PROFILE {path}");
    }

    private double Median(Func<RenderStatistics, double> count) => works.Select(count).ToList().At(.5);

    private static string Processor()
    {
        const string list = "/proc/cpuinfo", title = "model name";
        return File.Exists(list) && File.ReadLines(list).FirstOrDefault(static line => line.StartsWith(title, StringComparison.Ordinal)) is { } line
            ? line[(line.IndexOf(':') + 1)..].Trim() : "";
    }
}

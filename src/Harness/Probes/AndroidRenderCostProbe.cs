using System.Text.Json;
using Battlefield.Forces;
using Battlefield.View;
using Content.Armies;

namespace Harness.Probes;

/// <summary>
/// Measures on a player's own device what it costs to draw a battle. Files in the folder "render-cost-probe" of his data control it:
/// "enabled" switches it on if it is there when the game starts, and each "run" asks for one report.
/// </summary>
public sealed partial class AndroidRenderCostProbe : Component
{
    private const string Folder = "render-cost-probe";
    private const float Pause = .5f;

    private readonly ControlFolder files = new(Folder);

    public static void Install()
    {
        if (new ControlFolder(Folder).IsSwitchedOn) Game.Lasting.Add("AndroidRenderCostProbe").Add<AndroidRenderCostProbe>();
    }

    protected override void OnStart() => Run(Poll());

    private static (int All, int Seen) CountWarriors(Camera camera)
    {
        var warriors = Find.All<WarriorAI>();
        return (warriors.Length, warriors.Count(man =>
            camera.WorldToViewport(man.Transform.Position) is { X: >= 0 and <= 1, Y: <= 1, Z: > 0 } spot && spot.Y >= camera.HiddenLowerShare));
    }

    private IEnumerator<Wait> Poll()
    {
        while (true)
        {
            yield return Wait.RealSeconds(Pause);
            if (Camera.Main.OrNull() is not { } camera) continue;
            if (camera.Get<MobileWorldResolution>() is { } resolution) resolution.OverrideScale = files.Scale("world-scale");
            if (files.Take("camera-now") is { } text && PoseOf(text) is { } pose) Move(camera, pose);
            if (files.Take(ControlFolder.Request) is null) continue;
            // A fault ends only this report, not the probe.
            yield return Wait.For(Run(Measure(camera)));
        }
    }

    private static RenderCostReport? PoseOf(string? text)
    {
        try
        {
            return text is null ? null : Json.Read<RenderCostReport>(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static void Move(Camera camera, RenderCostReport pose)
    {
        camera.Transform.Place(pose.CameraPosition, Rotations.Euler(pose.CameraEuler));
        if (pose.OrthographicSize > 0) (camera.Orthographic, camera.HalfHeight) = (true, pose.OrthographicSize);
    }

    private IEnumerator<Wait> Measure(Camera camera)
    {
        var cameraTransform = camera.Transform;
        RenderCostReport report = new()
        {
            Scene = Game.Scene.Name, Gpu = Screen.Device, Version = typeof(Game).Assembly.GetName().Version?.ToString() ?? "",
            Width = Screen.Width, Height = Screen.Height, LiveCameraPosition = cameraTransform.Position, CameraPosition = cameraTransform.Position,
            CameraEuler = cameraTransform.Rotation.Euler(), OrthographicSize = camera.Orthographic ? camera.HalfHeight : 0,
        };
        if (Find.First<ArmyView>() is { } army)
        {
            var crowd = army.Census;
            (report.CrowdFull, report.CrowdMedium, report.CrowdCoarse) = (crowd.Take(3).Sum(), crowd.Skip(3).Take(2).Sum(), crowd.Skip(5).Sum());
            report.CrowdSuspended = Math.Max(army.Count - crowd.Sum(), 0);
        }
        yield return Wait.For(Watch(camera, report));
        if (camera == null)
        {
            Log.Info("Render cost request cancelled: scene changed during live sampling.");
            yield break;
        }
        if (files.Has("live-only"))
            report.Comparison = "None: the game was sampled as it is played, without a render or read-back of the probe's own.";
        else yield return Wait.For(Compare(camera, report));
        if (report.Costs.Count == 0)
            report.Scope = "Live Engine frame pacing and automatic camera callbacks, including overlay UI and simulation; "
                + "no manual renders during sampling.";
        if (camera == null) Log.Info("Render cost request cancelled: scene changed during the comparison.");
        else Log.Info($"Render cost report: {files.Save(report.Scene, report)}");
    }
}

using System.Numerics;
using Harness.Capture;

namespace Harness.Roguelike;

/// <summary>Photographs an ambusher from near and from afar: once as he steps out of hiding, and once as he holds a hero down.</summary>
internal sealed class AbrekLook(RunDriver driver)
{
    private static readonly (string Name, float View, Vector3 From)[] Views = [("", 40, new(1.5f, .4f, 2.6f)), ("_far", 50, new(4, 5.5f, 6))];

    private readonly HashSet<string> shotMoments = [];

    /// <summary>Looks for one of these moments in a line of the log.</summary>
    public void ReadLogLine(string line)
    {
        if (!GameSwitches.Abrek.On || !Platform.Current.HasGraphics) return;
        foreach (var (sign, moment) in new[] { (" tell:", "tell"), (" pinned ", "pin") })
            if (line.Contains(sign, StringComparison.Ordinal) && shotMoments.Add(moment)) driver.Run(Shoot(moment));
    }

    private IEnumerator<Wait> Shoot(string moment)
    {
        yield return Wait.EndOfFrame;
        if (Find.First<AbrekAmbusher>().OrNull() is not { } abrek) yield break;
        var (focus, camera) = (abrek.Transform.Position + 1.1f * Vector3.UnitY, OffScreen.CopyCamera());
        using RenderTarget film = new(960, 720, "AbrekLook");
        foreach (var (name, fieldOfView, offset) in Views)
        {
            var offsetInWorld = Vector3.Transform(offset, abrek.Transform.Rotation);
            camera.FieldOfView = fieldOfView;
            camera.Transform.Place(focus + offsetInWorld, Rotations.Look(-offsetInWorld));
            var path = Path.Combine(driver.OutputDirectory, $"abrek_look_{moment}{name}.png");
            camera.Save(film, path);
            Log.Info($"[Roguelike] abrek look shot -> {path}");
        }
        camera.Owner.Destroy();
    }
}

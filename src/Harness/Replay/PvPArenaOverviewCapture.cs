using System.Numerics;
using Battlefield.Land;

namespace Harness.Replay;

/// <summary>A whole battlefield from straight above, as a square picture that doesn't depend on the screen.</summary>
public static class PvPArenaOverviewCapture
{
    private const int Pixels = 1600;
    private const float High = 400, Far = 1000, Margin = 1.04f;

    /// <summary>Saves it under the scene's name, north up.</summary>
    public static void Capture(string directory)
    {
        var land = ReplaySurvey.Rig.Ground;
        var size = new Vector2(land.Map.Width, land.Map.Depth) * Battleground.CellSize;
        // From so high up one would see little but haze.
        var air = (RenderSettings.FogDensity, RenderSettings.MistDensity);
        (RenderSettings.FogDensity, RenderSettings.MistDensity) = (0, 0);
        using RenderTarget target = new(Pixels, Pixels, "Replay arena overview");
        SceneObject made = new("Replay arena overview");
        try
        {
            var camera = made.Add<Camera>();
            camera.CopyFrom(Camera.Main!);
            (camera.Enabled, camera.Orthographic, camera.Far, camera.LowerCut, camera.Scale) = (false, true, Far, 0, 1);
            camera.HalfHeight = MathF.Max(size.X, size.Y) / 2 * Margin;
            camera.Transform.Place(land.On(size.X / 2, size.Y / 2) + new Vector3(0, High, 0), Turns.Look(-Vector3.UnitY, Vector3.UnitZ));
            camera.Render(target);
            ImageFile.Save(target.Read(), Path.Combine(directory, $"{Game.Scene.Name}-overview.png"));
        }
        finally
        {
            made.Destroy();
            (RenderSettings.FogDensity, RenderSettings.MistDensity) = air;
        }
    }
}

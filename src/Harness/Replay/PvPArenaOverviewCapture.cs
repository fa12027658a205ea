using System.Numerics;
using Battlefield.Land;
using Harness.Capture;

namespace Harness.Replay;

/// <summary>Photographs a whole battlefield from straight above, in a square picture that doesn't depend on the screen.</summary>
public static class PvPArenaOverviewCapture
{
    private const int Pixels = 1600;
    private const float CameraHeight = 400, FarPlane = 1000, Margin = 1.04f;

    /// <summary>Saves the picture under the scene's name, with north at the top.</summary>
    public static void Capture(string directory)
    {
        var land = ReplaySurvey.Rig.Ground;
        var size = new Vector2(land.Map.Width, land.Map.Depth) * Battleground.CellSize;
        // From this height, haze would hide the ground.
        var usualAir = (RenderSettings.FogDensity, RenderSettings.MistDensity);
        (RenderSettings.FogDensity, RenderSettings.MistDensity) = (0, 0);
        using RenderTarget film = new(Pixels, Pixels, "Replay arena overview");
        var camera = OffScreen.CopyCamera();
        try
        {
            (camera.Orthographic, camera.Far) = (true, FarPlane);
            camera.HalfHeight = MathF.Max(size.X, size.Y) / 2 * Margin;
            camera.Transform.Place(land.On(size.X / 2, size.Y / 2) + new Vector3(0, CameraHeight, 0), Rotations.Look(-Vector3.UnitY, Vector3.UnitZ));
            camera.Save(film, Path.Combine(directory, $"{Game.Scene.Name}-overview.png"));
        }
        finally
        {
            camera.Owner.Destroy();
            (RenderSettings.FogDensity, RenderSettings.MistDensity) = usualAir;
        }
    }
}

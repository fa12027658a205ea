using Battlefield.Land.Form;

namespace Battlefield.Land;

/// <summary>
/// Finds out how high the camera is above what it looks at, and shows plants in their plainer form while that is far. They go on
/// throwing the shadows of the full form, so that no shadow has to be drawn anew.
/// </summary>
[Order(200)]
internal sealed class DetailByZoom : Component
{
    /// <summary>From so many metres up plainer plants will do in a picture of 720 lines; the full ones return lower.</summary>
    private const float Height = 39, Slack = 3;

    private readonly List<(MeshRenderer Near, MeshRenderer? Far)> plants = [];
    private readonly List<MeshRenderer> small = [];
    private bool isFar;

    public LandForm Land { get; set; } = null!;

    public void Add(MeshRenderer near, MeshRenderer? far)
    {
        plants.Add((near, far));
        Show(near, far);
    }

    /// <summary>What only is there while the camera is near.</summary>
    public void Add(MeshRenderer plant)
    {
        small.Add(plant);
        plant.ForcedOff = isFar;
    }

    protected override void OnLateUpdate()
    {
        if (Camera.Main.OrNull() is not { } camera) return;
        if (Land.TryHit(camera.Transform.Position, camera.Transform.Forward, out var seen)) RenderSettings.GroundHeight = seen.Y;
        var height = (camera.Transform.Position.Y - RenderSettings.GroundHeight) * 720 / (Screen.Height * camera.Scale);
        if (height > (isFar ? Height - Slack : Height) == isFar) return;
        isFar = !isFar;
        foreach (var (near, far) in plants) Show(near, far);
        foreach (var plant in small) plant.ForcedOff = isFar;
    }

    private void Show(MeshRenderer near, MeshRenderer? far)
    {
        near.Shadows = isFar ? ShadowMode.Only : ShadowMode.On;
        if (far != null) far.ForcedOff = !isFar;
    }
}

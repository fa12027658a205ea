using Content.Land;
using Content.Places;

namespace Roguelike.Scenes;

/// <summary>
/// Adds the mountains in the background. Painting them takes a while, so the first time they may appear when the game can already be
/// played.
/// </summary>
public sealed class Horizon : Component
{
    private static Task? painting;

    protected override void OnCreate()
    {
        painting ??= Task.Run(Mountains.Prepare);
        if (painting.IsCompleted) AddMountains();
    }

    protected override void OnUpdate()
    {
        if (painting!.IsCompleted) AddMountains();
    }

    private void AddMountains()
    {
        Enabled = false;
        // The ridges have no mist between them, since from inside an arena it would lie below the valley's floor.
        foreach (var piece in new Vista(SharedMaterials.Ridge, null, Mountains.Painting).Build())
        {
            var renderer = new SceneObject(piece.Name, Transform).Add<MeshRenderer>();
            (renderer.Mesh, renderer.Material, renderer.Shadows, renderer.TakesShadows) = (piece.Mesh, piece.Material, ShadowMode.Off, false);
        }
    }
}

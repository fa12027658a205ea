using Content.Land;
using Content.Places;

namespace Roguelike.Casting;

/// <summary>The mountains. Painting them takes a while, so the first time they come up behind a place that can be played already.</summary>
public sealed class Horizon : Component
{
    private static Task? painting;

    protected override void OnCreate()
    {
        painting ??= Task.Run(Mountains.Prepare);
        if (painting.IsCompleted) Rise();
    }

    protected override void OnUpdate()
    {
        if (painting!.IsCompleted) Rise();
    }

    private void Rise()
    {
        Enabled = false;
        // From inside an arena the mist between the ridges lies below the valley's floor.
        foreach (var piece in new Vista(Surfaces.Ridge, null, Mountains.Painting).Build())
        {
            var shown = new SceneObject(piece.Name, Transform).Add<MeshRenderer>();
            (shown.Mesh, shown.Material, shown.Shadows, shown.TakesShadows) = (piece.Mesh, piece.Material, ShadowMode.Off, false);
        }
    }
}

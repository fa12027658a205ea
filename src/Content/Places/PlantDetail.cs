using Content.Plants;
using Engine;
using Engine.Graphics;

namespace Content.Places;

/// <summary>Leaves out the low plants of a group where they are far away, when pictures must be cheap.</summary>
[Order(200)]
public sealed class PlantDetail : Component
{
    /// <summary>How far from the eye they stay, in metres.</summary>
    private const float Reach = 13;

    private Renderer[] plants = [];
    private bool thinned;

    protected override void OnStart() => plants =
        [.. Owner.GetAllInChildren<MeshRenderer>(includeInactive: true).Where(
            static plant => Flora.Names.Contains(plant.Owner.Name) && !Flora.IsTree(plant.Owner.Name))];

    protected override void OnLateUpdate()
    {
        var camera = Camera.Main;
        var thin = !RenderSettings.Quality.Effects;
        if (camera == null || !thin && !thinned) return;
        thinned = thin;
        var eye = camera.Transform.Position;
        foreach (var plant in plants)
            if (plant != null) plant.ForcedOff = thin && plant.Bounds.Distance(eye) > Reach;
    }
}

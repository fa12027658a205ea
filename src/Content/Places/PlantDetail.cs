using Content.Plants;
using Engine;
using Engine.Graphics;

namespace Content.Places;

/// <summary>
/// Shows the low plants of a group, and small things among them, only as far from the camera, and with such shadows, as the graphics
/// quality allows.
/// </summary>
[Order(200)]
public sealed class PlantDetail : Component
{
    private readonly List<(MeshRenderer Plant, ShadowMode Shadows)> plants = [];
    private RenderQuality? shown;

    /// <summary>Adds a small thing that isn't a plant. Only has an effect before this component starts, or when the quality changes.</summary>
    public void Add(MeshRenderer small) => plants.Add((small, small.Shadows));

    protected override void OnStart() => plants.AddRange(Owner.GetAllInChildren<MeshRenderer>(includeInactive: true)
        .Where(static plant => Flora.Names.Contains(plant.Owner.Name) && !Flora.IsTree(plant.Owner.Name))
        .Select(static plant => (plant, plant.Shadows)));

    protected override void OnLateUpdate()
    {
        var quality = RenderSettings.Quality;
        if (ReferenceEquals(quality, shown)) return;
        shown = quality;
        ShaderGlobals.Set("_RLPlantReach", quality.PlantReach);
        foreach (var (plant, shadows) in plants)
        {
            if (plant == null) continue;
            plant.ShownWithin = quality.PlantReach;
            plant.Shadows = quality.PlantShadows ? shadows : ShadowMode.Off;
        }
    }
}

using Content.Plants;
using Engine;
using Engine.Graphics;

namespace Content.Places;

/// <summary>
/// Lets the low plants of a group, and small things that lie among them, reach as far from the eye and throw such shadows as the
/// quality of pictures allows.
/// </summary>
[Order(200)]
public sealed class PlantDetail : Component
{
    private readonly List<(MeshRenderer Plant, ShadowMode Shadows)> plants = [];
    private RenderQuality? shown;

    /// <summary>Takes on something small that isn't a plant; before it starts.</summary>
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

using System.Numerics;
using Content.Lights;
using Content.Places;
using Content.Props;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine;

namespace Content.Strongholds.Fire;

/// <summary>Iron baskets by the road, in which fires burn at night.</summary>
public static class Beacons
{
    /// <summary>Radius in metres and brightness of a beacon's light.</summary>
    private const float Radius = 10, Brightness = 1.15f;

    /// <summary>Height of the flames, in metres.</summary>
    private const float FlameHeight = 1.05f;

    /// <summary>Adds all beacons of a map as one mesh.</summary>
    public static void Raise(Transform root, IReadOnlyList<Vector3> feet)
    {
        if (feet.Count == 0) return;
        Shape posts = new();
        for (var i = 0; i < feet.Count; i++) posts.With(FarmProps.Beacon(i), Matrix4x4.CreateTranslation(feet[i]));
        SceneObject road = new("Beacons", root);
        road.Transform.Show(posts.ToMesh("Beacons"), SharedMaterials.Masonry);
        road.Transform.ShowUnshadowed(
            Blaze.Make(31, [.. feet.Select(static foot => new Vector4(foot + FarmProps.Flame, FlameHeight))]), Blaze.Torches);
        road.Add<LocalLightSource>().Lights.AddRange(
            feet.Select(static foot => new LocalLight(foot + FarmProps.Flame, Radius, Brightness, foot.X)));
    }
}

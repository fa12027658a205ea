using Engine.Graphics;
using Engine.Numerics;
using Engine.Physics;

namespace Engine.Input;

/// <summary>Brings a click to what stands in the world.</summary>
public static class WorldClicks
{
    /// <summary>Things on this layer are looked through.</summary>
    private const int Unseen = 2;

    private static readonly Hit[] Hits = new Hit[64];

    /// <summary>
    /// Asks all that the camera sees along a ray, the nearest first, and above each the objects that it belongs to. The first that
    /// takes clicks gets it; false when nothing does.
    /// </summary>
    public static bool Offer(Camera camera, Ray ray)
    {
        var count = Cast.Ray(ray.Origin, ray.Direction, camera.Far, Hits, (int)(camera.Layers & camera.PointerLayers & ~(1u << Unseen)));
        var hits = Hits.AsSpan(0, count);
        hits.Sort(static (a, b) => a.Distance.CompareTo(b.Distance));
        foreach (ref readonly var hit in hits)
            for (var at = hit.Collider.Transform; at is not null; at = at.Parent)
                foreach (var component in at.Owner.Components)
                {
                    if (component is not IClickable clickable || !component.IsActiveAndEnabled) continue;
                    clickable.Click(hit);
                    return true;
                }
        return false;
    }
}

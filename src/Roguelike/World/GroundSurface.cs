namespace Roguelike.World;

/// <summary>Finds the kind of surface on which a foot stands.</summary>
public static class GroundSurface
{
    /// <summary>Parts of objects' names that tell what they are made of.</summary>
    private static readonly string[]
        Stone = ["Floor", "Wall", "Stone", "Rock", "Boulder"], Cliff = ["Cliff", "Ridge", "Passage"],
        Wood = ["Wood", "Plank", "Board", "Bridge", "Crate", "Barrel", "Fence"];

    private static readonly Hit[] Hits = new Hit[6];

    public enum Surface
    {
        Grass, Dirt, Stone, Wood, Water,
    }

    public static Surface At(Vector3 foot)
    {
        var count = Cast.Ray(foot + new Vector3(0, .6f, 0), -Vector3.UnitY, 1.6f, Hits, triggers: false);
        Collider? under = null;
        var nearest = float.PositiveInfinity;
        foreach (var hit in Hits.AsSpan(0, count))
        {
            if (hit.Distance >= nearest || hit.Collider is CharacterBody
                || hit.Collider.Owner.GetInParents<Footfalls>(includeInactive: true) != null) continue;
            (under, nearest) = (hit.Collider, hit.Distance);
        }
        if (under != null && under.Name != "Ground")
            for (var at = under.Transform; at != null && at.Name != "Arena"; at = at.Parent)
                if (SurfaceByName(at.Name) is { } surface) return surface;
        return MeadowGrass.SurfaceAt(foot);
    }

    private static Surface? SurfaceByName(string name)
    {
        if (ContainsAny(name, Stone) || name is "Rockfall" or "EndCap" || ContainsAny(name, Cliff)) return Surface.Stone;
        return ContainsAny(name, Wood) ? Surface.Wood : null;
    }

    private static bool ContainsAny(string name, string[] words)
    {
        foreach (var word in words)
            if (name.Contains(word, StringComparison.Ordinal)) return true;
        return false;
    }
}

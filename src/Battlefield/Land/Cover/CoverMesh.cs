using static System.MathF;

namespace Battlefield.Land.Cover;

/// <summary>
/// All things of one kind that grow or lie in a region, as one mesh: in full, and in simpler forms for high cameras if there are any.
/// </summary>
internal sealed record CoverMesh(Mesh Near, params Mesh[] Plainer)
{
    public static CoverMesh[] Join(string name, List<PlacedMesh> stones) => Join(name, stones, 1, arePlants: false);

    /// <param name="leaves">Share of the leaves that still hang.</param>
    public static CoverMesh[] Join(string name, List<PlacedMesh> plants, float leaves) => Join(name, plants, leaves, arePlants: true);

    private static CoverMesh[] Join(string name, List<PlacedMesh> things, float leaves, bool arePlants)
    {
        var regions = things.GroupBy(static thing => (Floor(thing.At.X / GroundMesh.Region), Floor(thing.At.Y / GroundMesh.Region))).ToArray();
        var meshes = new CoverMesh[regions.Length];
        AllCores.For(0, meshes.Length, i => meshes[i] = Merged(regions[i], name, leaves, arePlants));
        return meshes;
    }

    private static CoverMesh Merged(IEnumerable<PlacedMesh> region, string name, float leaves, bool arePlants)
    {
        MeshMerger near = new(name, leaves), far = new(name + " from afar", leaves), farther = new(name + " from farther", leaves);
        // The camera looks north, so things in the south hide others. Drawn first, they save the work for what they hide.
        foreach (var thing in region.OrderBy(static thing => thing.At.Y))
        {
            near.Add(thing.Mesh, thing.Place, thing.Tint);
            if (thing.FarMesh is null) continue;
            far.Add(thing.FarMesh, thing.Place, thing.Tint);
            if (thing.FartherMesh is not null) farther.Add(thing.FartherMesh, thing.Place, thing.Tint);
        }
        return new(near.ToMesh(arePlants), [.. new[] { far, farther }.Where(static form => !form.IsEmpty).Select(form => form.ToMesh(arePlants))]);
    }
}

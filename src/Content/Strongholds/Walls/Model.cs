using System.Numerics;
using Content.Places;
using Content.Strongholds.Fire;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Walls;

/// <summary>Meshes and materials of a building, shared by all that look alike.</summary>
public sealed class Model(string name, BuildingParts building)
{
    /// <summary>Height of a torch's flame, in metres.</summary>
    private const float TorchHeight = 1.05f;

    private static readonly Lazy<Material> Stone = new(static () =>
    {
        Material clear = new(SharedMaterials.Masonry)
        {
            Name = "Stronghold", Texture = DiskCache.Get(AshlarTexture.Paint), Colour = Colour.White * (1 / AshlarTexture.Plain),
        };
        clear.SetKeyword("RL_NO_DITHER", true);
        return clear;
    });

    /// <summary>Material of all masonry and timber.</summary>
    public static Material Solid => Stone.Value;

    public string Name { get; } = name;

    /// <summary>Places where smoke leaves the building.</summary>
    public IReadOnlyList<Vector3> Flues { get; } = [.. building.Flues];

    /// <summary>Places of the torches, which light their surroundings at night.</summary>
    public IReadOnlyList<Vector3> Lamps { get; } = [.. building.Torches];

    internal Mesh Body { get; } = building.Body.ToMesh(name + "_Body");

    internal Mesh Cloth { get; } = building.Cloth.ToMesh(name + "_Cloth");

    internal Mesh Roofs { get; } = building.Roofs.ToMesh(name + "_Roofs");

    /// <summary>Openings, which shine at night. The ending of the name marks them as such.</summary>
    internal Mesh Openings { get; } = building.Openings.ToMesh("Village_Openings");

    internal Mesh Torches { get; } = Blaze.Make(7, [.. building.Torches.Select(static torch => new Vector4(torch, TorchHeight))]);

    /// <summary>The building in pieces, for its fall.</summary>
    internal Mesh Rubble => field ??= Walls.Rubble.Break(this);

    /// <summary>Creates a building of this model under an object.</summary>
    public Structure Spawn(Transform under)
    {
        var stands = new SceneObject(Name, under).Add<Structure>();
        stands.Raise(this);
        return stands;
    }
}

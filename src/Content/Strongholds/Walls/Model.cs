using System.Numerics;
using Content.Places;
using Content.Strongholds.Fire;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Walls;

/// <summary>A building's meshes, shared by all that look alike, and what it wears.</summary>
public sealed class Model(string name, Edifice made)
{
    private const float TorchHeight = 1.05f;

    private static readonly Lazy<Material> Stone = new(static () =>
    {
        Material clear = new(Surfaces.Masonry)
        {
            Name = "Stronghold", Texture = Ashlar.Paint(), Colour = Colour.White * (1 / Ashlar.Plain),
        };
        clear.Switch("RL_NO_DITHER", true);
        return clear;
    });

    /// <summary>What all masonry and timber wears.</summary>
    public static Material Solid => Stone.Value;

    public string Name { get; } = name;

    /// <summary>Where smoke leaves it, and where its torches burn.</summary>
    public IReadOnlyList<Vector3> Flues { get; } = [.. made.Flues];

    public IReadOnlyList<Vector3> Lamps { get; } = [.. made.Torches];

    internal Mesh Body { get; } = made.Body.ToMesh(name + "_Body");

    internal Mesh Cloth { get; } = made.Cloth.ToMesh(name + "_Cloth");

    internal Mesh Roofs { get; } = made.Roofs.ToMesh(name + "_Roofs");

    /// <summary>By this name others know what shines at night.</summary>
    internal Mesh Openings { get; } = made.Openings.ToMesh("Village_Openings");

    internal Mesh Torches { get; } = Blaze.Make(7, [.. made.Torches.Select(static torch => new Vector4(torch, TorchHeight))]);

    /// <summary>The same in pieces, for when it falls.</summary>
    internal Mesh Rubble => field ??= Walls.Rubble.Break(this);

    /// <summary>Puts one up under somebody.</summary>
    public Structure Stand(Transform under)
    {
        var stands = new SceneObject(Name, under).Add<Structure>();
        stands.Raise(this);
        return stands;
    }
}

using Content.Plants;
using Content.Props;
using Content.Shaping;
using Engine;
using Engine.Graphics;

namespace Content.Places;

/// <summary>The mesh and material of a kind of thing that stands in arenas, and the size of its collider.</summary>
/// <param name="Reach">Metres of the collider's radius; at 0 the thing blocks nothing.</param>
public readonly record struct PropLook(Mesh Mesh, Material Material, float Reach = 0, float Height = 0)
{
    private static readonly Dictionary<string, (Lazy<Mesh> Mesh, bool Stone, float Reach, float Height)> Props = new()
    {
        ["Snag"] = (Lazily("Snag", Bogland.Snag), false, .22f, 3), ["Wreck"] = (Lazily("Wreck", Settlement.Wreck), false, 0, 0),
        ["Tent_A"] = (Lazily("Tent_A", static () => Settlement.Tent(1)), false, 1.5f, 3),
        ["Tent_B"] = (Lazily("Tent_B", static () => Settlement.Tent(2)), false, 1.5f, 3),
        ["Banner_Moor"] = (Lazily("Banner_Moor", Settlement.Banner), false, .1f, 3.5f),
        ["Menhir_A"] = (Lazily("Menhir_A", static () => Settlement.Menhir(81)), true, .5f, 3),
        ["Menhir_B"] = (Lazily("Menhir_B", static () => Settlement.Menhir(84)), true, .5f, 3),
        ["Watchtower_Far"] = (Lazily("Watchtower_Far", static () => Watchtower.Raise()), true, .14f, 1),
        ["Watchtower_Ruin"] = (Lazily("Watchtower_Ruin", static () => Watchtower.Raise(.86f, ragged: true)), true, .14f, 1),
    };

    private static readonly Lazy<Mesh> Mound = Lazily("Hummock", Bogland.Hummock);

    public static PropLook Of(string kind)
    {
        if (Props.TryGetValue(kind, out var thing))
            return new(thing.Mesh.Value, thing.Stone ? SharedMaterials.Masonry : SharedMaterials.Timber, thing.Reach, thing.Height);
        if (kind == "Hummock") return new(Mound.Value, SharedMaterials.Plant);
        if (kind.StartsWith("Rock", StringComparison.Ordinal)) return new(Stones.Mesh(kind), SharedMaterials.Rock, Reach: .44f, Height: 1);
        if (kind.StartsWith("Pebble", StringComparison.Ordinal)) return new(Stones.Pebble(kind), SharedMaterials.Rock);
        var mesh = Flora.Mesh(kind);
        if (Flora.IsTree(kind)) return new(mesh, SharedMaterials.Plant, .5f, 6);
        return new(mesh, kind.Contains("Flower", StringComparison.Ordinal) ? SharedMaterials.Flower : SharedMaterials.Plant);
    }

    /// <summary>Makes all meshes on all cores.</summary>
    public static void Prepare() => AllCores.ForEach(Props.Values, static thing => _ = thing.Mesh.Value);

    private static Lazy<Mesh> Lazily(string name, Func<Shape> build) => new(() => build().ToMesh(name));
}

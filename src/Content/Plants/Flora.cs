using Content.Shaping;
using Engine;
using Engine.Graphics;

namespace Content.Plants;

/// <summary>
/// All plants by their names, which tell the game what they are: names with Grass, Flower, Shrub, Juniper, Fern or Bush are low plants,
/// names with Birch, Pine, Fir, Rowan, Oak or Tree are trees. Trees are about 12 m tall and meant to be shown smaller.
/// </summary>
public static class Flora
{
    private static readonly Dictionary<string, Func<Shape>> Growers = new()
    {
        ["Oak_A"] = static () => Broadleaf.Oak.Grow(1), ["Oak_B"] = static () => Broadleaf.Oak.Grow(2),
        ["Oak_C"] = static () => Broadleaf.Oak.Grow(11),
        ["Birch_A"] = static () => Broadleaf.Birch.Grow(3), ["Birch_B"] = static () => Broadleaf.Birch.Grow(4),
        ["Birch_C"] = static () => Broadleaf.Birch.Grow(12),
        ["Rowan_A"] = static () => Broadleaf.Rowan.Grow(5), ["Rowan_B"] = static () => Broadleaf.Rowan.Grow(13),
        ["Pine_A"] = static () => Conifer.Pine(6), ["Pine_B"] = static () => Conifer.Pine(7),
        ["Fir_A"] = static () => Conifer.Fir(8), ["Fir_B"] = static () => Conifer.Fir(9),
        ["Fir_C"] = static () => Conifer.Fir(10),
        ["Juniper_A"] = static () => Conifer.Juniper(1), ["Juniper_B"] = static () => Conifer.Juniper(2),
        ["BarberryShrub_A"] = static () => Herb.Shrub(2), ["BarberryShrub_B"] = static () => Herb.Shrub(3),
        ["ThornShrub_A"] = static () => Herb.Thorns(2), ["ThornShrub_B"] = static () => Herb.Thorns(3),
        ["HeatherBush_A"] = static () => Herb.Heather(3), ["HeatherBush_B"] = static () => Herb.Heather(4),
        ["Fern_A"] = static () => Herb.Fern(4), ["Fern_B"] = static () => Herb.Fern(5),
        ["FeatherGrass_A"] = static () => Herb.FeatherGrass(5), ["FeatherGrass_B"] = static () => Herb.FeatherGrass(6),
        ["ReedGrass_A"] = static () => Herb.Reed(6), ["ReedGrass_B"] = static () => Herb.Reed(7),
        ["GentianFlower"] = static () => Herb.Flower(7, new(.5f, .44f, .72f)),
        ["YarrowFlower"] = static () => Herb.Flower(8, new(.86f, .83f, .72f)),
        ["CrocusFlower"] = static () => Herb.Flower(9, new(.72f, .52f, .7f)),
    };

    private static readonly string[]
        LowWords = ["Grass", "Flower", "Shrub", "Juniper", "Fern", "Bush"], TreeWords = ["Birch", "Pine", "Fir", "Rowan", "Oak", "Tree"],
        ConiferWords = ["Pine", "Fir"];

    private static readonly Dictionary<string, Lazy<Mesh>> Grown =
        Growers.ToDictionary(static kind => kind.Key, static kind => new Lazy<Mesh>(() => kind.Value().ToMesh(kind.Key)));

    public static IReadOnlyCollection<string> Names => Growers.Keys;

    /// <summary>The trees of arenas. The first one is used for films.</summary>
    public static string[] ArenaTrees => ["Oak_A", "Birch_A", "Pine_A", "Rowan_A", "Oak_B", "Birch_B"];

    /// <summary>Returns the mesh of a plant. The first call for it makes the mesh.</summary>
    public static Mesh Mesh(string name) =>
        Grown.TryGetValue(name, out var mesh) ? mesh.Value
            : throw new ArgumentException($"There is no plant \"{name}\".");

    /// <summary>Makes all plants on all cores, so that none has to be made later.</summary>
    public static void Prepare() => AllCores.ForEach(Grown.Values, static mesh => _ = mesh.Value);

    public static bool IsTree(string name) => !IsLow(name);

    /// <summary>Whether a name is a low plant's: grass, a flower, a fern or a bush. Such a word takes precedence over a tree's.</summary>
    public static bool IsLow(string name) => HasWord(name, LowWords);

    /// <summary>Whether a name contains the word for a tree, even if it is a low plant's.</summary>
    public static bool HasTreeName(string name) => HasWord(name, TreeWords);

    /// <summary>Whether a tree of this name keeps its needles in winter.</summary>
    public static bool IsConifer(string name) => HasWord(name, ConiferWords);

    private static bool HasWord(string name, string[] words) => Array.Exists(words, word => name.Contains(word, StringComparison.Ordinal));
}

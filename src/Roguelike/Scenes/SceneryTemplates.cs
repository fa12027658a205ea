using Content.Places;
using Content.Plants;
using Content.Props;
using Content.Shaping;

namespace Roguelike.Scenes;

/// <summary>Templates of the things that stand in arenas, gorges and rest stops.</summary>
public static class SceneryTemplates
{
    private static readonly Lazy<Mesh>
        Tower = new(static () => Watchtower.Raise().ToMesh("Watchtower")), Felled = new(static () => RoadsideProps.Stump().ToMesh("Stump")),
        StrawMan = new(static () => RoadsideProps.StrawMan().ToMesh("StrawMan")),
        Box = new(static () => Breakables.Crate().ToMesh("Crate")), Pot = new(static () => Breakables.Jar().ToMesh("Jar"));

    public static readonly Template
        Rock = StaticProp("Rock", static () => Stones.All[0], static () => SharedMaterials.Rock),
        Stump = StaticProp("Stump", static () => Felled.Value, static () => SharedMaterials.Timber),
        Watch = StaticProp("Watchtower", static () => Tower.Value, static () => SharedMaterials.Masonry);

    /// <summary>Templates that replace the rocks or stumps of some maps, so that no place looks like another.</summary>
    public static IReadOnlyDictionary<string, Template[]> Landmarks { get; } = new Dictionary<string, Template[]>
    {
        ["arena_henge"] = Variants(
            "Monolith", static () => SharedMaterials.Rock, static kind => Outcrops.Monolith(700 + 10 * kind, broken: kind == 3), count: 4),
        ["arena_pillars"] = Variants("Columns", static () => SharedMaterials.Rock, static kind => Outcrops.Columns(720 + kind)),
        ["arena_crescent"] = Variants("Shards", static () => SharedMaterials.Rock, static kind => Outcrops.Shards(740 + 10 * kind)),
        ["arena_canyon"] = Variants("Crag", static () => SharedMaterials.Rock, static kind => Outcrops.Crag(760 + 10 * kind)),
        ["arena_embers"] = Variants("Chimney", static () => SharedMaterials.Masonry, static kind => Outcrops.Chimney(780 + kind)),
    };

    public static Template[] Trees { get; } = [.. Flora.ArenaTrees.Select(Plant)];

    public static PassageKit Kit { get; } = new()
    {
        Wood = new(SharedMaterials.Timber) { Name = "RoadTimber", Colour = new(.47f, .36f, .26f) },
        Stone = GorgeStone(),
        Ground = PassageMaterial(),
        Planks = DiskCache.Get(PlankTexture.Paint),
        Stones = [.. Stones.All.Select(static stone => StaticProp(stone.Name, () => stone, static () => SharedMaterials.Rock))],
        Ledges = Variants("Ledge", static () => SharedMaterials.Rock, static kind => Ledges.Rock(800 + 10 * kind), count: 4),
        Walls = Variants("DryWall", static () => SharedMaterials.Rock, static kind => Ledges.Wall(850 + 10 * kind)),
        Marks =
        [
            .. Variants("Cairn", static () => SharedMaterials.Rock, static kind => Ledges.Cairn(880 + 10 * kind), count: 1),
            .. Variants("LeaningStone", static () => SharedMaterials.Rock, static kind => Outcrops.Monolith(890 + kind), count: 1),
        ],
        Blocks = [.. Enumerable.Range(0, 6).Select(static kind => Ledges.Hewn(870 + kind).ToMesh("Hewn"))],
        Tufts = [.. ((string[])["FeatherGrass_A", "FeatherGrass_B", "HeatherBush_A", "Fern_A", "YarrowFlower"]).Select(Plant)],
        Crest = [.. ((string[])["Fir_A", "Fir_B", "Juniper_A", "Fir_C"]).Select(Plant)],
        Timber = RoadsideProps.Timber().ToMesh("SquaredTimber"),
        Crate = StaticProp("Crate", static () => Box.Value, static () => SharedMaterials.Timber),
        Jar = StaticProp("Jar", static () => Pot.Value, static () => SharedMaterials.Masonry),
        Hearth = FireTemplates.Hearth,
        Dummy = StaticProp("StrawMan", static () => StrawMan.Value, static () => SharedMaterials.Timber),
    };

    /// <summary>Makes the parts of <see cref="Kit"/> in advance, of which the texture of boards takes longest.</summary>
    public static void Prepare() => _ = Kit;

    /// <summary>Returns the template of an object that only has a mesh.</summary>
    internal static Template StaticProp(string name, Func<Mesh> shape, Func<Material> material) => new(name, made =>
    {
        var renderer = made.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = (shape(), material());
    });

    /// <param name="shape">Makes a variant from its number, which chooses the seed.</param>
    private static Template[] Variants(string name, Func<Material> material, Func<int, Shape> shape, int count = 3) =>
    [
        .. Enumerable.Range(0, count).Select(kind =>
        {
            Lazy<Mesh> made = new(() => shape(kind).ToMesh(name));
            return StaticProp(name, () => made.Value, material);
        }),
    ];

    private static Template Plant(string name) => StaticProp(
        name, () => Flora.Mesh(name),
        name.Contains("Flower", StringComparison.Ordinal) ? static () => SharedMaterials.Flower : static () => SharedMaterials.Plant);

    /// <summary>
    /// Returns the stone of gorges. Since these are narrow, it is darker than boulders outside, but lighter where the sun doesn't
    /// reach.
    /// </summary>
    private static Material GorgeStone()
    {
        Material stone = new(SharedMaterials.Rock) { Name = "GorgeStone", Colour = new(.54f, .5f, .45f) };
        stone.Set("_ShadeBoost", .8f);
        return stone;
    }

    private static Material PassageMaterial()
    {
        Material ground = new(SharedMaterials.Ground) { Name = "PassageGround" };
        ground.Set("_WorldMapped", 1);
        return ground;
    }
}

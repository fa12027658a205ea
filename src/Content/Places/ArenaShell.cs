using System.Numerics;
using Content.Land;
using Content.Plants;
using Content.Props;
using Engine;
using Engine.Graphics;
using Engine.Numerics;
using Engine.Physics;

namespace Content.Places;

/// <summary>
/// The parts that all arenas share, under the root "Arena": the ground, the plain around it, plants, stones, and the groups that only
/// some themes show. Fences, gates and fires come from the game, since they change during a run.
/// </summary>
public static class ArenaShell
{
    private static readonly string[] Shadowless = ["Grass", "Flower", "Fern", "Clover"];

    /// <summary>Makes all meshes and textures on all cores, so that <see cref="Raise"/> only has to place them.</summary>
    public static void Prepare() => AllCores.Invoke(
        SharedMaterials.Prepare, Flora.Prepare, static () => _ = Stones.All, static () => _ = Floors.Value,
        static () => _ = Plants.Value, PropLook.Prepare);

    private static readonly Lazy<(Mesh Disc, Mesh Plain, Mesh Pond, Mesh Flakes)> Floors =
        new(static () => (Disc.Floor(), Disc.Plain(), Disc.Pond(), Flakes.Scatter()));
    private static readonly Lazy<List<PropPlacement>> Plants = new(PropPositions.Plants);

    /// <summary>Creates the shell under the arena's root.</summary>
    public static void Raise(Transform arena)
    {
        var ground = AddRenderer("Ground", Floors.Value.Disc, SharedMaterials.Ground, arena, casts: false);
        ground.Owner.Add<MeshCollider>().Mesh = Floors.Value.Disc;
        AddRenderer("OuterPlain", Floors.Value.Plain, SharedMaterials.Ground, arena, casts: false).Owner.Add<MeshCollider>().Mesh =
            Floors.Value.Plain;
        Group("ArenaDetail", arena, Plants.Value);
        Group("Boulders", arena, PropPositions.Boulders);
        Group("Pebbles", arena, PropPositions.Pebbles());
        var pools = Group("BogPools", arena, PropPositions.Bog());
        for (var i = 0; i < Ground.Ponds.Length; i++)
        {
            var pond = Ground.Ponds[i];
            var water = AddRenderer("BogPond", Floors.Value.Pond, SharedMaterials.Pond, pools.Transform, casts: false).Transform;
            // No two ponds lie at the same height, since surfaces that overlap there would flicker.
            water.PlaceLocally(new(pond.X, .02f + i * .001f, pond.Z), Rotations.About(Vector3.UnitY, pond.Degrees));
            water.LocalScale = new(pond.Wide, 1, pond.Long);
        }
        pools.SetActive(false);
        Group("GroveDressing", arena, PropPositions.Grove()).SetActive(false);
        Group("Vista", arena, PropPositions.Beyond);

        // Groups that belong to a single theme. The others are switched on by properties of the theme.
        var seasons = new SceneObject("SeasonDressing", arena).Add<SeasonDressing>();
        seasons.Add("moor", Group("MoorDressing", arena, PropPositions.Moor));
        var frost = Group("FrostDressing", arena, PropPositions.Frost());
        var ash = Group("AshDressing", arena, PropPositions.Ash());
        foreach (var group in (ReadOnlySpan<SceneObject>)[frost, ash])
            AddRenderer("Flakes", Floors.Value.Flakes, SharedMaterials.Flakes, group.Transform, casts: false);
        foreach (var (_, x, z, _, height) in PropPositions.Smoke)
        {
            var column = AddRenderer("Smoke", Primitives.Quad, SharedMaterials.Smoke, ash.Transform, casts: false).Transform;
            (column.LocalPosition, column.LocalScale) = (new(x, -2, z), new(height));
        }
        seasons.Add("frost", frost);
        seasons.Add("ash", ash);
    }

    /// <summary>Gives the ground shader the matrix from the world to the ground's mask, for a disc that stands at a place.</summary>
    public static void SetMaskMatrix(Transform disc)
    {
        ShaderGlobals.Set("_RLDiscUV", disc.ToLocal * Disc.ToUv);
        ShaderGlobals.Set("_RLGroundMask", SharedMaterials.Ground.Texture);
    }

    private static SceneObject Group(string name, Transform arena, IEnumerable<PropPlacement> standing)
    {
        SceneObject group = new(name, arena);
        foreach (var thing in standing) Place(thing, group.Transform);
        group.Add<PlantDetail>();
        return group;
    }

    private static void Place(in PropPlacement thing, Transform group)
    {
        var kind = thing.Kind;
        var (mesh, material, radius, height) = PropLook.Of(kind);
        var distance = MathF.Sqrt(thing.X * thing.X + thing.Z * thing.Z);
        var casts = distance < Ground.DiscRadius + 6 && thing.Size > .2f
            && !Shadowless.Any(word => kind.Contains(word, StringComparison.Ordinal));
        var shown = AddRenderer(kind, mesh, material, group, casts);
        shown.Transform.PlaceLocally(new(thing.X, Disc.HeightAt(distance), thing.Z), Rotations.About(Vector3.UnitY, thing.Degrees));
        shown.Transform.LocalScale = new(thing.Size);

        // Small stones don't block, since people step over them.
        if (radius > 0 && (material != SharedMaterials.Rock || thing.Size > .6f)) AddCollider(shown.Owner, radius, height);
    }

    /// <summary>Gives a thing an upright capsule that bodies can't pass.</summary>
    private static void AddCollider(SceneObject thing, float radius, float height)
    {
        var trunk = thing.Add<CapsuleCollider>();
        (trunk.Radius, trunk.Height, trunk.Centre) = (radius, height, new(0, height / 2, 0));
    }

    private static MeshRenderer AddRenderer(string name, Mesh mesh, Material material, Transform under, bool casts)
    {
        var shown = new SceneObject(name, under).Add<MeshRenderer>();
        (shown.Mesh, shown.Material, shown.Shadows) = (mesh, material, casts ? ShadowMode.On : ShadowMode.Off);
        return shown;
    }
}

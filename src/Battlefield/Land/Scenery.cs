using Battlefield.Land.Cover;
using Battlefield.Land.Form;
using Battlefield.Sky;
using Content.Land;
using Content.Places;
using Content.Shaders;
using Content.Strongholds.Fire;

namespace Battlefield.Land;

/// <summary>
/// All that is only visible of a land. It can be made before its scene opens, on all cores, and then be put into scenes any number of
/// times.
/// </summary>
internal sealed class Scenery
{
    private static readonly Lazy<Texture> SwardTile = new(static () => DiskCache.Get(BattleGroundTexture.Paint));

    private readonly Landscape land;
    private readonly Mesh[] water;
    private readonly CoverMesh[] turf, stones, walls, trees, shrubs, tufts, litter;
    private readonly Texture soil;
    private readonly Vector3[] beacons;

    public Scenery(Landscape land)
    {
        this.land = land;
        var (form, country) = (land.Form, land.Battle.Country);
        var turf = Begin(() => GroundMesh.Lay(form, country)
            .Zip(GroundMesh.Lay(form, country, every: 2), static (near, far) => new CoverMesh(near, far)).ToArray());
        var (water, sward) = (Begin(() => Water.Fill(form, country.WaterHeight).ToArray()), Begin(() => SwardTile.Value));
        var sky = Begin(() => new Air(form, country.WaterHeight));
        var materials = Task.Run(SharedMaterials.Prepare);
        var (landmarks, growth) = (land.Landmarks, land.Growth);
        Cliffs cliffs = new(form, country, landmarks, 3);
        var soil = Begin(() => DiskCache.Get(land.Battle, () => Soil.Paint(form, land.Fields, landmarks.Paths,
            [.. growth.Trees.Select(static tree => (tree.At, Reach: 2.7f, Dark: .5f)),
            .. cliffs.Stones.Select(static stone => (stone.At, 1.4f, .2f)),
            // Little light reaches the foot of a wall, and soot lies around fires.
            .. form.Yards.Where(yard => !form.Map[yard.Cell.X, yard.Cell.Z].HasVillage).Select(static yard => (yard.At, 6.8f, .42f))])));
        var leaves = country.Theme.Season.Leaves;
        (trees, shrubs) = (CoverMesh.Join("Trees", growth.Trees, leaves),
            CoverMesh.Join("Undergrowth", growth.Undergrowth.FindAll(static plant => plant.FarMesh is not null), leaves));
        tufts = CoverMesh.Join("Tufts", growth.Undergrowth.FindAll(static plant => plant.FarMesh is null), leaves);
        (stones, walls) = (CoverMesh.Join("Stones", cliffs.Stones), CoverMesh.Join("Walls", land.Structures));
        (this.turf, this.water, this.soil, Air) = (turf.Result, water.Result, soil.Result, sky.Result);
        litter = CoverMesh.Join("Litter", FlowersAndStones.Scatter(form, country, land.Fields, landmarks));
        beacons = RoadLights.Along(form, country.WaterHeight);
        Task.WaitAll(sward, materials);

        static Task<T> Begin<T>(Func<T> make) => Task.Run(make);
    }

    public Air Air { get; }

    /// <summary>Puts everything into the open scene, and passes its colours to the shaders.</summary>
    public void Raise(Transform root)
    {
        var (form, country) = (land.Form, land.Battle.Country);
        var map = form.Map;
        ShaderGlobals.Set("_RLDiscUV", Soil.PaintMask(form));
        ShaderGlobals.Set("_RLGroundMask", soil);
        var northEast = new Vector2(map.Width - .5f, map.Depth - .5f) * LandForm.Cell;
        ShaderGlobals.Set("_LandEdge", new Vector4(-LandForm.Cell / 2, -LandForm.Cell / 2, northEast.X, northEast.Y));
        var mainHeight = form.MainLevel * LandForm.Level;
        // Clouds begin 10 m beyond the map's edge and close at 88 m. They hang between the land's main height and 26 m above it.
        ShaderGlobals.Set("_LandClouds", new Vector4(10, 88, mainHeight, mainHeight + 26));

        Material grass = new(ContentShaders.Find("Varrow/Land"), "Land"), lake = new(ContentShaders.Find("Varrow/Lake"), "Lake");
        grass.Set("_Sward", SwardTile.Value);
        grass.Colour = country.Theme.GroundTint;
        grass.Set("_RockColor", new Vector4(country.Rock, 1));
        grass.Set("_Bracken", new Vector4(country.BrackenColour, country.BrackenShare));
        grass.Set("_Litter", country.LeafLitter);
        grass.Set("_Snowy", country.SnowLine < 50 ? 1f : 0);
        lake.Set("_Deep", new Vector4(country.DeepWaterColour, 1));
        foreach (var mesh in water) root.Show(mesh, lake, ShadowMode.Off);

        var rock = WithoutDithering(SharedMaterials.Rock);
        rock.Colour = new(country.Rock.X, country.Rock.Y, country.Rock.Z);
        var detail = root.Owner.Add<DetailByZoom>();
        detail.Land = form;

        // Blocks of rock cover steep ground and cast its shadows.
        Show(turf, grass, ShadowMode.Off);
        Show(stones, rock);
        Show(walls, SharedMaterials.Masonry);
        Beacons.Raise(root, beacons);
        // Seen from high above, a crown doesn't show its inside, so the back faces of its leaves aren't drawn.
        var tree = WithoutDithering(SharedMaterials.SwayingTree);
        Show(trees, tree, afar: new(tree) { Faces = Facing.Front });
        var plants = WithoutDithering(SharedMaterials.SwayingPlant);
        Show(shrubs, plants);
        // From afar, such small things couldn't be seen but their shadows could, so they cast none.
        foreach (var (mesh, _) in tufts) detail.AddSmall(root.Show(mesh, plants, ShadowMode.Off));
        foreach (var (mesh, _) in litter) detail.AddSmall(root.Show(mesh, SharedMaterials.Masonry, ShadowMode.Off));

        void Show(CoverMesh[] meshes, Material material, ShadowMode shadows = ShadowMode.On, Material? afar = null)
        {
            foreach (var (full, simpler) in meshes)
                detail.Add(
                    [root.Show(full, material, shadows), .. simpler.Select(form => root.Show(form, afar ?? material, ShadowMode.Off))]);
        }
    }

    /// <summary>Returns a copy of a material that never turns see-through, for things that never stand in front of a hero.</summary>
    private static Material WithoutDithering(Material material)
    {
        Material copy = new(material);
        copy.SetKeyword("RL_NO_DITHER", true);
        return copy;
    }
}

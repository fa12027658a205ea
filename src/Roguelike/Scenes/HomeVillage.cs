using Content.Bodies;
using Content.Clips;
using Content.Land;
using Content.Motion;
using Content.Places;
using Content.Plants;
using Content.Props;

namespace Roguelike.Scenes;

/// <summary>
/// The family's home village, which the title screen shows. It stands far from every arena, and its scenery is disabled until it is
/// shown.
/// </summary>
public static class HomeVillage
{
    /// <summary>Place of the village in the world, four kilometres from the arenas.</summary>
    private static readonly Vector3 Place = new(0, 2.5f, -4000);

    /// <summary>Degrees by which the village is turned, so that the evening sun comes from the left and a little from behind.</summary>
    private const float VillageYaw = 48;

    /// <summary>
    /// Degrees by which each view turns aside. Panels cover the left quarter of the picture and nearly half of it on the right, so that
    /// a view's subject appears between them.
    /// </summary>
    private const float ViewYawOffset = 8.5f;

    private static readonly Lazy<Mesh>
        Ground = new(VillageLand.Ground), Mist = new(VillageMist.Sheet), Banks = new(VillageMist.Banks),
        Buildings = new(static () => DiskCache.Get(static () => Village.Buildings().ToMesh("Village")));
    private static readonly Lazy<Mesh>[] Towers =
        [.. Enumerable.Range(0, VillageTower.Tiers).Select(static tier =>
            new Lazy<Mesh>(() => DiskCache.Get(() => VillageTower.Raise(tier).ToMesh($"Tower_{tier}"))))];
    private static readonly Lazy<List<Mesh>> Grass = new(static () => DiskCache.Get(VillageLand.Grass));
    private static readonly Lazy<Texture> Mask = new(static () => DiskCache.Get(VillageLand.Mask));
    private static readonly Lazy<AnimatedBody[]> Seated = new(static () =>
    [
        .. DiskCache.Get(static () =>
                BodyBuilder.Build([Roster.Kinsman(armed: false), Roster.Kinsman(2, armed: false)])
                    .Select(static body => (Body: body, Animations: AnimationBuilder.Of(Villager.Rig, body.Skeleton, overLegs: false))).ToArray())
            .Select(static made => new AnimatedBody(made.Body, made.Animations, AnimationRigs.Kinsman)),
    ]);

    /// <summary>Makes all meshes on all cores, so that <see cref="AddScenery"/> only has to place them.</summary>
    public static void Prepare() => AllCores.Invoke(
        static () => _ = Seated.Value, static () => _ = Grass.Value, static () => _ = Mask.Value,
        static () => AllCores.ForEach([Ground, Mist, Banks, Buildings, .. Towers], static mesh => _ = mesh.Value));

    public static void Build(Transform? parent)
    {
        var root = SceneObject.CreateInactive("HomeVillage", parent);
        root.Transform.Place(Place, Rotations.About(Vector3.UnitY, VillageYaw));
        var content = SceneObject.CreateInactive("Scenery", root.Transform);
        var aul = root.Add<AulDiorama>();
        aul.Content = content;
        aul.TowerTiers = [.. Towers.Select(_ => SceneObject.CreateInactive("Tower", content.Transform))];
        content.Add<VillageScenery>().Towers = aul.TowerTiers;
        // Where the camera stands, and where it looks: at the whole village, the tower, the smithy and the hearth.
        aul.Views =
        [
            View(new(1, 8.8f, -32), new(-.4f, 9.2f, 8)), View(Village.Tower + new Vector3(2, 8, -25), Village.Tower + 9 * Vector3.UnitY),
            View(Village.Smithy + new Vector3(1.5f, 2.4f, -9), Village.Smithy + 1.6f * Vector3.UnitY),
            View(Village.Hearth + new Vector3(1.1f, 2.1f, -6.4f), Village.Hearth + 1.3f * Vector3.UnitY),
        ];
        aul.TowerViews = [.. Enumerable.Range(0, VillageTower.Tiers).Select(tier =>
        {
            var height = VillageTower.Height(tier);
            return View(
                Village.Tower + new Vector3(2, 1.5f + height * .4f, -11 - height * .85f), Village.Tower + (.3f + height * .5f) * Vector3.UnitY);
        })];
        aul.Sites = [Spot(VillageLand.On(Village.Tower.X, Village.Tower.Z - 4)), Spot(Village.Forge), Spot(Village.Hearth + .6f * Vector3.UnitY)];
        root.SetActive(true);
        Game.WhenShown(Prepare);

        Transform View(Vector3 eye, Vector3 target) => Spot(eye, Rotations.About(Vector3.UnitY, ViewYawOffset) * Rotations.Look(target - eye));

        Transform Spot(Vector3 at, Quaternion? turn = null)
        {
            var spot = new SceneObject("Spot", root.Transform).Transform;
            spot.PlaceLocally(at, turn ?? Quaternion.Identity);
            return spot;
        }
    }

    /// <summary>Adds the village's scenery to the scene, with each tower on the object made for it.</summary>
    internal static void AddScenery(Transform village, SceneObject[] towers)
    {
        var stone = WithoutFading(SharedMaterials.Masonry);
        Material soil = GroundCopy(SharedMaterials.Ground, village), meadow = GroundCopy(SharedMaterials.Meadow, village);
        AddMesh("Ground", Ground.Value, soil, village).Shadows = ShadowMode.Off;
        foreach (var patch in Grass.Value) AddMesh("Grass", patch, meadow, village).Shadows = ShadowMode.Off;
        AddMesh("Buildings", Buildings.Value, stone, village);
        for (var tier = 0; tier < towers.Length; tier++)
        {
            towers[tier].Transform.PlaceLocally(Village.Tower, Rotations.About(Vector3.UnitY, 8));
            SetMesh(towers[tier], Towers[tier].Value, stone);
        }
        AddPlants(village);
        AddFires(village);
        AddVillagers(village);
        AddMountains(village);
    }

    private static void AddPlants(Transform under)
    {
        Material tree = WithoutFading(SharedMaterials.SwayingTree), herb = WithoutFading(SharedMaterials.SwayingPlant);
        herb.Set("_RLPlantReach", 1000f);   // the village is seen from afar
        foreach (var plant in Village.Plants())
        {
            var renderer = AddMesh(plant.Kind, Flora.Mesh(plant.Kind), Flora.IsTree(plant.Kind) ? tree : herb, under);
            renderer.Transform.PlaceLocally(VillageLand.On(plant.X, plant.Z), Rotations.About(Vector3.UnitY, plant.Degrees));
            renderer.Transform.LocalScale = new(plant.Size);
            if (!Flora.IsTree(plant.Kind)) renderer.Shadows = ShadowMode.Off;
        }
    }

    /// <summary>Adds fires under the cauldron and in the forge, and smoke over the roofs.</summary>
    private static void AddFires(Transform under)
    {
        // Fires burn as soon as they are enabled, so they stay disabled until all their parts are there.
        var fires = SceneObject.CreateInactive("Fires", under);
        foreach (var (at, size) in new[] { (Village.Hearth + .12f * Vector3.UnitY, 1.1f), (Village.Forge, .8f) })
        {
            SceneObject fire = new("Fire", fires.Transform);
            fire.Transform.LocalPosition = at;
            FireTemplates.Kindle(fire.Transform, 0, size);
        }
        foreach (var chimney in Village.Chimneys) AddSmoke(fires.Transform, chimney);
        fires.SetActive(true);
    }

    /// <summary>Adds two villagers who sit at the fire, a smith who tries a blade, and a guard in front of the tower.</summary>
    private static void AddVillagers(Transform under)
    {
        for (var seat = 0; seat < Seated.Value.Length; seat++)
        {
            var yaw = VillageHearth.Seats[seat];
            Place(
                Seated.Value[seat], Village.Hearth + Vector3.Transform(VillageHearth.Bench * Vector3.UnitZ, Rotations.About(Vector3.UnitY, yaw)),
                yaw + 180);
        }
        Place(BodyMeshes.Kinsman(2), VillageLand.On(-5.1f, -1.4f), 40);
        Place(BodyMeshes.Kinsman(0), VillageLand.On(3.6f, 17), 215);

        void Place(AnimatedBody figure, Vector3 at, float yaw)
        {
            SceneObject kin = new("Kin", under);
            kin.Transform.PlaceLocally(at, Rotations.About(Vector3.UnitY, yaw));
            figure.Body.Spawn(kin.Transform, figure.Animations, AnimatedBody.Skin);
        }
    }

    /// <summary>Adds the mountains, and the mist that fills the valley in front of them.</summary>
    private static void AddMountains(Transform under)
    {
        SceneObject far = new("Far", under);
        far.Transform.PlaceLocally(new(0, 3, 0), Rotations.About(Vector3.UnitY, 18));
        Material mist = new(SharedMaterials.Mist) { Name = "VillageMist", Colour = new(1.1f, 1.07f, 1.04f, 1.6f), Queue = 2510 };
        Backdrop("Mist", Mist.Value, mist, under);
        Backdrop("Banks", Banks.Value, new(Shader.Find("Roguelike/VistaCloud")) { Queue = 2511 }, under);
        foreach (var piece in new Vista(SharedMaterials.Ridge, SharedMaterials.Mist, Mountains.Painting).Build())
            if (piece.Name is not "Skirt") Backdrop(piece.Name, piece.Mesh, piece.Material, far.Transform);

        static void Backdrop(string name, Mesh mesh, Material material, Transform under)
        {
            var renderer = AddMesh(name, mesh, material, under);
            (renderer.Shadows, renderer.TakesShadows) = (ShadowMode.Off, false);
        }
    }

    private static MeshRenderer AddMesh(string name, Mesh mesh, Material material, Transform under) => SetMesh(new(name, under), mesh, material);

    private static MeshRenderer SetMesh(SceneObject thing, Mesh mesh, Material material)
    {
        var renderer = thing.Add<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = (mesh, material);
        return renderer;
    }

    /// <summary>Returns a copy of the material that never fades in front of the hero, who is far away here.</summary>
    private static Material WithoutFading(Material original)
    {
        Material copy = new(original) { Name = "Village" + original.Name };
        copy.SetKeyword("RL_NO_DITHER", true);
        return copy;
    }

    /// <summary>Returns a copy of a ground's material that reads the village's own mask.</summary>
    private static Material GroundCopy(Material original, Transform village)
    {
        Material copy = new(original) { Name = "Village" + original.Name, Colour = ArenaTheme.Get("moor").GroundTint };
        // Turns x and z into texture coordinates on the mask's inner half, which soil.glsl then maps to the whole mask.
        const float innerSide = VillageLand.MaskSide / 2;
        Matrix4x4 toMask = new(1 / innerSide, 0, 0, 0, 0, 0, 0, 0, 0, 1 / innerSide, 0, 0, .5f, .5f, 0, 1);
        copy.Set("_WorldMapped", 1);
        copy.Set("_RLDiscUV", village.ToLocal * toMask);
        copy.Set("_RLGroundMask", Mask.Value);
        return copy;
    }

    /// <summary>Adds thin smoke that rises from a chimney and leans with the wind.</summary>
    private static void AddSmoke(Transform under, Vector3 at)
    {
        Material puff = new(Shader.Find("Sprites/Default"), "ChimneySmoke") { Texture = WorldTextures.Dot() };
        var smoke = AmbientLife.MakeSystem("Smoke", puff, max: 26, maxScreenSize: .4f, under);
        smoke.Transform.PlaceLocally(at, Rotations.About(Vector3.UnitX, -90));
        (smoke.Shape, smoke.Lifetime, smoke.Speed, smoke.Size) = (EmissionShape.Cone(7, .12f), new(6, 8), new(.7f, 1), new(.5f, .8f));
        (smoke.Colour, smoke.Rate, smoke.Drift) = (new(.86f, .83f, .82f, .3f), 3, new(.45f, 0, .25f));
        (smoke.PlaysWhenEnabled, smoke.Prewarms) = (true, true);
        smoke.SizeOverLife = Curve.Line(.6f, 4);
        smoke.ColourOverLife = new((0, Colour.White with { A = 0 }), (.12f, Colour.White), (1, Colour.White with { A = 0 }));
    }
}

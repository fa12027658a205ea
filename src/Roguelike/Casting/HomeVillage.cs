using Content.Land;
using Content.Places;
using Content.Plants;
using Content.Props;

namespace Roguelike.Casting;

/// <summary>The family's village, which the title shows. It stands far from every arena and is switched off until then.</summary>
public static class HomeVillage
{
    /// <summary>Where it stands, and how it is turned: the evening sun comes from the left and a little from behind.</summary>
    private static readonly Vector3 Place = new(0, 2.5f, -4000);
    private static float Turn = float.Parse(Environment.GetEnvironmentVariable("TURN") ?? "48");

    private static readonly Lazy<Mesh> Ground = new(VillageLand.Ground), Mist = new(VillageMist.Sheet), Banks = new(VillageMist.Banks), Buildings = new(static () => Village.Buildings().ToMesh("Village"));
    private static readonly Lazy<List<Mesh>> Grass = new(VillageLand.Grass);
    private static readonly Lazy<Texture> Mask = new(VillageLand.Mask);
    private static readonly Lazy<Mesh>[] Towers = [.. Enumerable.Range(0, VillageTower.Tiers).Select(static tier => new Lazy<Mesh>(() => VillageTower.Raise(tier).ToMesh($"Tower_{tier}")))];

    /// <summary>Makes all meshes on all cores, so that <see cref="Build"/> only has to stand them up.</summary>
    public static void Prepare() => Parallel.Invoke(
        static () => _ = Grass.Value, static () => _ = Mask.Value, static () => Parallel.ForEach([Ground, Mist, Banks, Buildings, .. Towers], static mesh => _ = mesh.Value));

    public static void Build(Transform? parent)
    {
        SceneObject root = new("HomeVillage", parent);
        root.Transform.Place(Place, Turns.About(Vector3.UnitY, Turn));
        SceneObject content = new("Scenery", root.Transform);
        var stone = Clear(Surfaces.Masonry);
        Material soil = Laid(Surfaces.Ground, root.Transform), meadow = Laid(Surfaces.Meadow, root.Transform);
        Show("Ground", Ground.Value, soil, content.Transform).Shadows = ShadowMode.Off;
        foreach (var patch in Grass.Value) Show("Grass", patch, meadow, content.Transform).Shadows = ShadowMode.Off;
        Show("Buildings", Buildings.Value, stone, content.Transform);
        for (var tier = 0; tier < Towers.Length; tier++)
        {
            var tower = Show($"Tower_{tier}", Towers[tier].Value, stone, content.Transform);
            tower.Transform.PlaceLocally(Village.Tower, Turns.About(Vector3.UnitY, 8));
            tower.Owner.SetActive(tier == 3);
        }
        Plant(content.Transform);
        Light(content.Transform);
        Gather(content.Transform);
        Surround(content.Transform);
        Aim("View_0", new(1, 8.8f, -32), new(-.4f, 9.2f, 8));
        Aim("View_2", Village.Smithy + new Vector3(1.5f, 2.4f, -9), Village.Smithy + new Vector3(0, 1.6f, 0));
        Aim("View_3", Village.Hearth + new Vector3(1.5f, 2.6f, -8), Village.Hearth + new Vector3(0, 1.2f, 0));
        for (var tier = 0; tier < VillageTower.Tiers; tier++)
        {
            var high = VillageTower.Height(tier);
            Aim($"View_1{tier}", Village.Tower + new Vector3(2, 1.5f + high * .4f, -11 - high * .85f), Village.Tower + new Vector3(0, .3f + high * .5f, 0));
        }

        Transform Aim(string name, Vector3 eye, Vector3 at)
        {
            var view = new SceneObject(name, root.Transform).Transform;
            view.PlaceLocally(eye, Turns.About(Vector3.UnitY, 8.5f) * Turns.Look(at - eye));
            return view;
        }
    }

    private static void Plant(Transform under)
    {
        Material tree = Clear(Surfaces.SwayingTree), herb = Clear(Surfaces.SwayingPlant);
        foreach (var plant in Village.Plants())
        {
            var shown = Show(plant.Kind, Flora.Mesh(plant.Kind), Flora.IsTree(plant.Kind) ? tree : herb, under);
            shown.Transform.PlaceLocally(VillageLand.On(plant.X, plant.Z), Turns.About(Vector3.UnitY, plant.Turn));
            shown.Transform.LocalScale = new(plant.Size);
            if (!Flora.IsTree(plant.Kind)) shown.Shadows = ShadowMode.Off;
        }
    }

    /// <summary>The fires: one under the cauldron, one in the forge.</summary>
    private static void Light(Transform under)
    {
        foreach (var (name, at, size) in new[] { ("HearthFire", Village.Hearth + .12f * Vector3.UnitY, 1.1f), ("ForgeFire", Village.Forge, .8f) })
        {
            SceneObject fire = new(name, under);
            fire.Transform.LocalPosition = at;
            Fireside.Kindle(fire.Transform, 0, size);
        }
        foreach (var chimney in Village.Chimneys) Smoke(under, chimney, 1);
    }

    /// <summary>Kin who wait for the hero.</summary>
    private static void Gather(Transform under)
    {
        foreach (var (kin, at, turn) in new[] { (0, new Vector3(-2.6f, 0, -11.3f), 125f), (1, new Vector3(.9f, 0, -11.1f), 215f), (2, new Vector3(-5.1f, 0, -1.4f), 40f) })
        {
            SceneObject stand = new("Kin", under);
            stand.Transform.PlaceLocally(VillageLand.On(at.X, at.Z), Turns.About(Vector3.UnitY, turn));
            Figures.Kinsmen[kin].Body.Stand(stand.Transform, Figures.Kinsmen[kin].Can, Figure.Skin);
        }
    }

    /// <summary>The mountains, and mist that fills the valley before them.</summary>
    private static void Surround(Transform under)
    {
        SceneObject far = new("Far", under);
        far.Transform.PlaceLocally(new(0, 3, 0), Turns.About(Vector3.UnitY, 18));
        Material mist = new(Surfaces.Mist) { Name = "VillageMist", Colour = new(1.1f, 1.07f, 1.04f, 1.6f), Queue = 2510 };
        Backdrop("Mist", Mist.Value, mist, under);
        Backdrop("Banks", Banks.Value, new(Shader.Find("Roguelike/VistaCloud")) { Queue = 2511 }, under);
        foreach (var piece in new Vista(Surfaces.Ridge, Surfaces.Mist, Mountains.Painting).Build())
            if (piece.Name is not "Skirt") Backdrop(piece.Name, piece.Mesh, piece.Material, far.Transform);

        static void Backdrop(string name, Mesh mesh, Material material, Transform under)
        {
            var shown = Show(name, mesh, material, under);
            (shown.Shadows, shown.TakesShadows) = (ShadowMode.Off, false);
        }
    }

    private static MeshRenderer Show(string name, Mesh mesh, Material material, Transform under)
    {
        var shown = new SceneObject(name, under).Add<MeshRenderer>();
        (shown.Mesh, shown.Material) = (mesh, material);
        return shown;
    }

    /// <summary>A material that never thins out before a hero, who is far away here.</summary>
    private static Material Clear(Material shared)
    {
        Material own = new(shared) { Name = "Village" + shared.Name };
        own.Switch("RL_NO_DITHER", true);
        return own;
    }

    /// <summary>A material of the ground that reads the village's own mask.</summary>
    private static Material Laid(Material shared, Transform root)
    {
        Material own = new(shared) { Name = "Village" + shared.Name, Colour = ArenaTheme.Get("moor").GroundTint };
        const float side = VillageLand.MaskSide / 2;
        Matrix4x4 toMask = new(1 / side, 0, 0, 0, 0, 0, 0, 0, 0, 1 / side, 0, 0, .5f, .5f, 0, 1);
        own.Set("_WorldMapped", 1);
        own.Set("_RLDiscUV", root.ToLocal * toMask);
        own.Set("_RLGroundMask", Mask.Value);
        return own;
    }

    /// <summary>Thin smoke that rises from a chimney and leans with the wind.</summary>
    private static void Smoke(Transform under, Vector3 at, float size)
    {
        var smoke = AmbientLife.MakeSystem("Smoke", new(Shader.Find("Sprites/Default"), "ChimneySmoke") { Texture = WorldTextures.Dot() }, 26, .4f, under);
        smoke.Transform.PlaceLocally(at, Turns.About(Vector3.UnitX, -90));
        (smoke.Shape, smoke.Lifetime, smoke.Speed, smoke.Size) = (EmissionShape.Cone(7, .12f * size), new(6, 8), new Interval(.7f, 1) * size, new Interval(.5f, .8f) * size);
        (smoke.Colour, smoke.Rate, smoke.Drift, smoke.PlaysWhenEnabled, smoke.Prewarms) = (new(.78f, .75f, .74f, .2f), 3, new(.35f, 0, .2f), true, true);
        smoke.SizeOverLife = Curve.Line(.6f, 4);
        smoke.ColourOverLife = new((0, Colour.White with { A = 0 }), (.12f, Colour.White), (1, Colour.White with { A = 0 }));
    }
}

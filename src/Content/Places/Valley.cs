using System.Numerics;
using Content.Land;
using Content.Plants;
using Content.Props;
using Content.Shaders;
using Content.Shaping;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Places;

/// <summary>
/// A place in the mountains with all that never moves in it. Its parts are made on all cores; standing them up is quick.
/// </summary>
public sealed class Valley
{
    private readonly Theme theme;
    private readonly Scenery scenery;
    private readonly Ground ground;
    private readonly Dictionary<string, Mesh[]> parts = [];
    private readonly Texture painting;

    public Valley(Theme theme, Detail detail)
    {
        (this.theme, scenery, ground) = (theme, theme.Scenery, new(theme));
        FarLand farLand = new(theme, detail);
        Palisade palisade = new(ground, theme, detail);
        var painted = Task.Run(() => new FloorPaint(ground, theme).Paint(Marks()));
        var tile = Task.Run(Land.Grain.Paint);
        parts["Ground"] = Meshes("Ground", Floor.Build(ground));
        parts["Plain"] = Meshes("Plain", farLand.Build());
        parts["Woods"] = Meshes("Woods", new DistantWood(farLand, theme, detail).Build());
        parts["Plants"] = Meshes("Plants", new Planting(ground, farLand, theme, detail).Grow(scenery, Taken(palisade)));
        parts["Palisade"] = Meshes("Palisade", palisade.Build());
        parts["Props"] = Meshes("Props", [Tower(), Stones()]);
        parts["Air"] = Meshes("Air", [Air()]);
        Squares = [.. new Meadow(ground, theme, detail).Build().AsParallel().Select(Square)];
        painting = Picture("Painting", FloorPaint.Size, painted.Result);
        painting.Repeats = false;
        Grain = Picture("Grain", Land.Grain.Size, tile.Result);
    }

    /// <summary>Blades, grit and clouds in one small tile, which the fire shader reads as well.</summary>
    public Texture Grain { get; }

    /// <summary>Where fires burn in their bowls.</summary>
    public IEnumerable<Vector3> Fires => scenery.Fires.Select(fire => On(fire));

    /// <summary>Stones and the tower, as posts to walk round: their foot and, in W, their reach.</summary>
    public IEnumerable<Vector4> Posts =>
        scenery.Stones.Select(stone => new Vector4(On(new(stone.X, stone.Z)), stone.Size * .62f))
            .Concat(scenery.Chosen.Where(plant => plant.Plant < Plant.Juniper).Select(plant => new Vector4(On(new(plant.X, plant.Z)), .34f * plant.Size)));

    /// <summary>Grass in three layers for each square, the broadest blades first.</summary>
    private (Vector3 Centre, Mesh[] Layers)[] Squares { get; }

    /// <summary>Stands everything up under an object.</summary>
    public void Build(Transform under)
    {
        ContentShaders.Load();
        Material leaf = new(Shader.Find("Valley/Leaf")), solid = new(Shader.Find("Standard")), floor = new(Shader.Find("Valley/Floor"));
        floor.Set("_Painting", painting);
        floor.Set("_Grain", Grain);
        Material fire = new(Shader.Find("Valley/Fire"));
        fire.Set("_Grain", Grain);
        fire.Set("_Drift", new Vector4(theme.Motes.Drift, 0));
        foreach (var (name, meshes) in parts)
        {
            var material = name switch { "Ground" => floor, "Plain" or "Woods" or "Plants" => leaf, "Air" => fire, _ => solid };
            foreach (var mesh in meshes) Show(name, mesh, under, material).Shadows = name is "Palisade" or "Props" or "Plants" ? ShadowMode.On : ShadowMode.Off;
        }
        var meadow = new SceneObject("Meadow", under).Add<MeadowDetail>();
        foreach (var (centre, layers) in Squares)
            meadow.Add(centre, [.. layers.Select(layer => Show("Grass", layer, meadow.Transform, leaf))]);
        RenderSettings.Sky = new(Shader.Find("Sky/Air")) { Texture = Clouds() };
        RenderSettings.Sky.Set("_CloudCover", theme.Air.Clouds);
        RenderSettings.Sky.Switch("TEXTURED", true);
    }

    private static MeshRenderer Show(string name, Mesh mesh, Transform under, Material material)
    {
        var shown = new SceneObject(name, under).Add<MeshRenderer>();
        (shown.Mesh, shown.Material) = (mesh, material);
        return shown;
    }

    private static Mesh[] Meshes(string name, IEnumerable<Shape> shapes) =>
        [.. shapes.AsParallel().AsOrdered().Where(static shape => shape.Triangles > 0).Select(shape => shape.ToMesh(name, burns: name is "Props" or "Palisade"))];

    private static (Vector3, Mesh[]) Square(Shape square)
    {
        Mesh[] layers = [square.ToMesh("Grass", 0, .16f), square.ToMesh("Grass", .16f, .42f), square.ToMesh("Grass", .42f)];
        foreach (var layer in layers) layer.Bounds = layer.Bounds.Grown(.3f);
        return (layers[0].Bounds.Centre, layers);
    }

    private static Texture Picture(string name, int size, uint[] texels)
    {
        var pixels = new byte[texels.Length * 4];
        Buffer.BlockCopy(texels, 0, pixels, 0, pixels.Length);
        return new(size, size, pixels, name: name);
    }

    private Texture Clouds()
    {
        Texture clouds = new(Grain.Width, Grain.Height, format: TextureFormat.Grey, name: "Clouds");
        for (var i = 0; i < clouds.Pixels.Length; i++) clouds.Pixels[i] = Grain.Pixels[4 * i + 2];
        return clouds;
    }

    private Vector3 On(Vector2 spot, float above = 0) => new(spot.X, ground.Height(spot.X, spot.Y) + above, spot.Y);

    private IEnumerable<Mark> Marks()
    {
        Vector3[] litter = [new(.74f, .58f, .25f), new(.58f, .4f, .22f), new(.48f, .32f, .2f)];
        return scenery.Stones.Select(stone => new Mark(stone.X, stone.Z, stone.Size * 1.5f, .5f))
            .Concat(scenery.Fires.Select(fire => new Mark(fire.X, fire.Y, 1.3f, .6f)))
            .Concat(scenery.Chosen.Select(tree => new Mark(tree.X, tree.Z, 3.2f, .25f, theme.Leaves > 0 ? litter : null)));
    }

    private Vector3[] Taken(Palisade palisade) =>
    [
        new(TowerFoot.X, TowerFoot.Z, 2.6f),
        .. palisade.Passages.Select(passage => new Vector3(passage.X, passage.Z, 5)),
        .. scenery.Stones.Select(stone => new Vector3(stone.X, stone.Z, stone.Size)),
        .. scenery.Fires.Select(fire => new Vector3(fire, 1)),
        .. scenery.Wrecks.Select(wreck => wreck with { Z = 3 }),
    ];

    private Vector3 TowerFoot => Vector3.Transform(
        new(0, -.4f, Land.Ground.FenceRadius + 4.5f), Turns.About(Vector3.UnitY, scenery.Tower.Bearing));

    private Shape Tower()
    {
        Shape shape = new();
        var turn = MathF.PI + (scenery.Tower.Bearing + scenery.Tower.Turn) * Angles.ToRadians;
        new Watchtower(shape, Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(TowerFoot), theme, scenery.Tower.Ruin).Build();
        return shape;
    }

    private Shape Stones()
    {
        Shape shape = new();
        for (var i = 0; i < scenery.Stones.Length; i++)
        {
            var (x, z, size, tall) = scenery.Stones[i];
            Boulder.Add(shape, On(new(x, z), -.12f * size), new Vector3(1, tall, .9f) * size, theme, new Dice(i + 40));
        }
        foreach (var wreck in scenery.Wrecks) Wreck.Add(shape, On(new(wreck.X, wreck.Y)), wreck.Z, theme);
        if (theme.Burnt > 0) Embers.Add(shape, ground, 50000);
        return shape;
    }

    private Shape Air()
    {
        Shape shape = new();
        foreach (var smoke in scenery.Smoke)
        {
            Flame.Smoke(shape, On(new(smoke.X, smoke.Y)), smoke.Z, new(.27f, .24f, .235f), new Dice((int)smoke.X));
            Flame.Smoulder(shape, On(new(smoke.X, smoke.Y), smoke.Z * .06f), smoke.Z * .22f);
        }
        Flame.Air(shape, theme.Motes);
        return shape;
    }
}

using System.Numerics;
using Content.Props;
using Content.Shaders;
using Content.Shaping;
using Content.Strongholds.Marks;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Loot;

/// <summary>
/// Loot that a fallen boss leaves on the ground. It is half as large again as life, so that it can be found among a hundred warriors.
/// </summary>
public sealed class LootDrop : Component
{
    private static readonly Vector3 Gold = new(.8f, .5f, .15f), Bronze = new(.55f, .35f, .16f), Stone = new(.5f, .47f, .43f),
        Sack = new(.5f, .37f, .24f);
    private static readonly Lazy<Mesh> Ray = new(static () => Chest.Ray().ToMesh("Ray"));
    private static Material? glow;

    private MeshRenderer ray = null!;
    private double began;

    /// <summary>Lays loot on the ground, turned by some degrees, in a ring of light of some metres across.</summary>
    public static LootDrop Lay(LootKind kind, Vector3 at, float turn, float ring)
    {
        var drop = new SceneObject("Loot").Add<LootDrop>();
        drop.Transform.Place(at, Rotations.About(Vector3.UnitY, turn));
        drop.Transform.LocalScale = new(1.5f);
        var shape = kind switch { LootKind.Gift => Gift(), LootKind.Points => Star(), _ => Purse() };
        drop.Transform.Show(shape.ToMesh("Loot"), Model.Solid);
        GroundMarks.Glimmer(at, ring).Transform.SetParent(drop.Transform);
        return drop;
    }

    protected override void OnCreate()
    {
        began = Clock.Now;
        ray = Transform.ShowUnshadowed(Ray.Value, glow ??= new(ContentShaders.Find("Varrow/LootRay"), "LootRay"));
    }

    protected override void OnUpdate()
    {
        // The ray grows as the loot lands. After that it pulsates so slowly that it never distracts.
        var age = (float)(Clock.Now - began);
        var height = 2.7f * Smooth.Step(0, .6f, age) * (1 + .06f * MathF.Sin(age * 1.8f));
        ray.Transform.PlaceLocally(new(0, height * .98f, 0), Quaternion.Identity);
        ray.Transform.LocalScale = new(.5f, height, .5f);
    }

    private static Shape Gift()
    {
        Shape shape = new();
        shape.With(Chest.Body(), Matrix4x4.Identity).With(Chest.Lid(),
            Matrix4x4.CreateRotationX(-.5f) * Matrix4x4.CreateTranslation(Chest.LidPlace));
        return new Shape().With(shape, Matrix4x4.CreateRotationY(MathF.PI));
    }

    /// <summary>Makes a bronze star as tall as a man's hip, leant on a stone.</summary>
    private static Shape Star()
    {
        Shape shape = new();
        const int rays = 8;
        shape.Block(Matrix4x4.CreateRotationY(.3f), new(-.42f, -.2f, .02f), new(.46f, .5f, .62f), Stone, bevel: 0, taper: .12f);
        var frame = Matrix4x4.CreateRotationX(.72f) * Matrix4x4.CreateTranslation(0, .56f, -.22f);
        for (var ray = 0; ray < rays * 2; ray++)
        {
            Vector3 a = Point(ray), b = Point(ray + 1), top = At(0, 0, -.2f), under = At(0, 0, .08f);
            // Each ray has a ridge between a bright and a dark flank.
            shape.Facet(a, b, top, -Vector3.UnitZ + Vector3.UnitY, Gold * (ray % 2 == 0 ? 1.2f : .72f));
            shape.Facet(a, b, under, Vector3.UnitZ - Vector3.UnitY, Bronze * .7f);
        }
        return shape;

        Vector3 Point(int ray)
        {
            var (sin, cos) = MathF.SinCos(ray * MathF.PI / rays);
            return At(sin * (ray % 2 == 0 ? .78f : .36f), cos * (ray % 2 == 0 ? .78f : .36f), 0);
        }

        Vector3 At(float x, float y, float z) => Vector3.Transform(new(x, y, z), frame);
    }

    /// <summary>Makes a sack that burst over its coins.</summary>
    private static Shape Purse()
    {
        Shape shape = new();
        Dice dice = new(4);
        shape.Lathe(Matrix4x4.CreateRotationX(-.5f) * Matrix4x4.CreateTranslation(0, .1f, .28f), 8, new(Height: -.1f, Radius: .36f, Sack * .6f),
            new(.16f, .56f, Sack), new(.5f, .44f, Sack * 1.15f), new(.7f, .16f, Sack * .8f), new(.84f, .3f, Sack * 1.3f),
            new(.8f, .02f, Sack * .4f));
        for (var coin = 0; coin < 26; coin++)
        {
            var (sin, cos) = MathF.SinCos(dice.Next() * MathF.Tau);
            var distance = dice.Between(.1f, .85f);
            var frame = Matrix4x4.CreateFromYawPitchRoll(dice.Next() * 6, dice.Around(.5f), dice.Around(.5f))
                * Matrix4x4.CreateTranslation(sin * distance, .07f + .22f * (1 - distance), cos * distance * .7f - .42f);
            shape.Block(frame, new(-.13f, -.03f, -.13f), new(.13f, .03f, .13f), Gold * dice.Between(.8f, 1.3f), 0, .02f);
        }
        return shape;
    }
}

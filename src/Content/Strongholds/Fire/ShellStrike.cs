using System.Numerics;
using Content.Shaders;
using Content.Shaping;
using Content.Strongholds.Marks;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Fire;

/// <summary>
/// One shell of an artillery strike: the streak in which it falls, the burst, and the crater that cools afterwards.
/// </summary>
public sealed class ShellStrike : Component
{
    private const float Falls = .55f, Cools = 9, Shown = 46, Stays = 40;

    private static readonly PropertyId Ember = "_Ember";
    private static readonly Lazy<Mesh> Cloud = new(MakeBurst), Clods = new(MakeClods);

    private readonly Vector3[] streak = new Vector3[2];
    private Light flash = null!;
    private LineRenderer trail = null!;
    private MeshRenderer crater = null!;
    private Vector3 from;
    private float lands;

    /// <param name="from">Where the shell was fired, high above.</param>
    public static void Fall(Vector3 from, Vector3 at, float turn)
    {
        var strike = new SceneObject("Shell").Add<ShellStrike>();
        strike.Transform.Place(at, Turns.About(Vector3.UnitY, turn));
        (strike.from, strike.lands) = (at + Vector3.Normalize(from - at) * Shown, Clock.Now + Falls);
    }

    /// <summary>Only the burst and its crater, for a shell that somebody else has shown until now.</summary>
    public static void Burst(Vector3 at)
    {
        var strike = new SceneObject("Shell burst").Add<ShellStrike>();
        strike.Transform.Position = at;
        strike.lands = Clock.Now;
        strike.Owner.Destroy(Stays);
    }

    protected override void OnCreate()
    {
        flash = new SceneObject("Flash", Transform).Add<Light>();
        (flash.Colour, flash.Range, flash.Enabled) = (new(1, .6f, .25f), 16, false);
        flash.Transform.LocalPosition = new(0, 2, 0);
        trail = new SceneObject("Streak", Transform).Add<LineRenderer>();
        trail.Material = new(Shader.Find("Sprites/Default"), "Streak");
        (trail.Width, trail.Colours) = (Curve.Line(.04f, .42f), Gradient.Line(new(1, .42f, .1f, 0), new(1, .74f, .36f, 1)));
    }

    protected override void OnUpdate()
    {
        var age = Clock.Now - lands;
        if (age < 0)
        {
            var share = 1 + age / Falls;
            streak[0] = Vector3.Lerp(from, Transform.Position, MathF.Max(0, share - .3f));
            streak[1] = Vector3.Lerp(from, Transform.Position, share);
            trail.SetPoints(streak);
            return;
        }
        if (trail.Enabled) Land();
        var left = MathF.Max(0, 1 - age / .3f);
        (flash.Intensity, flash.Enabled) = (7 * left * left, left > 0);
        crater.Material!.Set(Ember, new Vector4(1.1f, .3f, .05f, .9f * MathF.Max(0, 1 - age / Cools)));
    }

    private void Land()
    {
        trail.Enabled = false;
        crater = GroundMarks.Scorch(Transform.Position, 6.4f, Transform.Position.X * 40, 1);
        crater.Transform.SetParent(Transform);
        Show(Clods.Value, new(ContentShaders.Find("Varrow/Debris"), "Clods"));
        Show(Cloud.Value, Puffs.Material(Colour.White, burns: true));
    }

    private void Show(Mesh mesh, Material material)
    {
        material.Set("_Start", Clock.Now);
        Transform.ShowAir(mesh, material);
    }

    private static Mesh MakeBurst()
    {
        const int fire = 9, earth = 16;
        Dice dice = new(31);
        return Puffs.Make("ShellBurst", fire + earth, i =>
        {
            var burns = i >= earth;
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var outward = burns ? dice.Between(1, 4) : dice.Between(1, 6);
            return new Puff
            {
                From = new(0, .5f, 0), Throw = new(sin * outward, burns ? dice.Between(3, 9) : dice.Between(3, 15),
                    cos * outward), Drag = 3, Wait = burns ? -.04f : dice.Between(0, .08f),
                Life = burns ? dice.Between(.7f, 1.2f) : dice.Between(1.5f, 2.6f), Small = .6f,
                Large = burns ? dice.Between(1.5f, 2.1f) : dice.Between(1.5f, 2.4f),
                Tint = new(burns ? new Vector3(.25f) : new Vector3(.33f, .285f, .235f) * dice.Between(.8f, 1.15f), .95f),
                    Wind = .5f, Heat = burns ? 1.1f : 0,
            };
        }, new(new(-6, -1, -6), new(6, 9, 6)));
    }

    private static Mesh MakeClods()
    {
        Dice dice = new(32);
        Shape shape = new();
        List<Vector4> middles = [], throws = [];
        for (var i = 0; i < 18; i++)
        {
            var first = shape.Corners.Length;
            var size = dice.Between(.1f, .26f);
            shape.Shard(dice, size, new Vector3(.3f, .235f, .17f) * dice.Between(.8f, 1.15f));
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            var speed = dice.Between(1.5f, 5.5f);
            for (var corner = first; corner < shape.Corners.Length; corner++)
            {
                middles.Add(new(sin * .4f, .3f, cos * .4f, .25f));
                throws.Add(new(sin * speed, 6 + speed * .4f, cos * speed, 3 + i % 4));
            }
        }
        var mesh = shape.ToMesh("Clods");
        (mesh.Uv1, mesh.Uv2, mesh.Bounds) = ([.. middles], [.. throws], new(new(-9, -1, -9), new(9, 8, 9)));
        return mesh;
    }
}

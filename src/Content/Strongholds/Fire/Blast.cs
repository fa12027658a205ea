using System.Numerics;
using Content.Shaders;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Fire;

/// <summary>
/// Explosion of a stronghold: a flash, a ball of fire, flying stones, and dust that runs along the ground as far as the blast causes
/// damage.
/// </summary>
public sealed class Blast : Component
{
    /// <summary>Seconds until all of it is gone.</summary>
    private const float Seconds = 7;

    /// <summary>Seconds that the flash lights its surroundings.</summary>
    private const float FlashSeconds = .45f;

    private static readonly PropertyId Start = "_Start";
    private static readonly Vector3 Dust = new(.58f, .49f, .37f), Stone = new(.5f, .44f, .36f);

    /// <summary>Meshes by the radius and the height of the blast, in decimetres.</summary>
    private static readonly Dictionary<(int Radius, int Height), (Mesh Dust, Mesh Fire, Mesh Stones)> Meshes = [];

    private Light flash = null!;
    private float height;
    private double began;

    /// <param name="radius">Metres up to which it causes damage.</param>
    /// <param name="height">Height that its fire reaches, in metres.</param>
    public static void Spawn(Vector3 at, float radius, float height)
    {
        var blast = new SceneObject("Blast").Add<Blast>();
        blast.Transform.Position = at;
        (blast.height, blast.began) = (height, Clock.Now);
        var key = ((int)(radius * 10), (int)(height * 10));
        if (!Meshes.TryGetValue(key, out var meshes))
        {
            meshes = (MakeDust(radius), MakeFire(height), MakeStones(height, radius));
            Meshes[key] = meshes;
        }
        blast.Show(meshes.Stones, new(ContentShaders.Find("Varrow/Debris"), "Debris"));
        blast.Show(meshes.Dust, Puffs.Material(Colour.White));
        blast.Show(meshes.Fire, Puffs.Material(Colour.White, burns: true));
        blast.Owner.Destroy(Seconds);
    }

    protected override void OnCreate()
    {
        flash = new SceneObject("Flash", Transform).Add<Light>();
        (flash.Colour, flash.Range) = (new(1, .62f, .28f), 30);
    }

    protected override void OnUpdate()
    {
        var age = (float)(Clock.Now - began);
        flash.Transform.LocalPosition = new(0, height * .6f, -3);
        var remaining = MathF.Max(0, 1 - age / FlashSeconds);
        (flash.Intensity, flash.Enabled) = (5 * remaining * remaining, remaining > 0);
    }

    private void Show(Mesh mesh, Material material)
    {
        material.Set(Start, Clock.ToShaderTime(Clock.Now));
        Transform.ShowUnshadowed(mesh, material);
    }

    /// <summary>Makes the dust: a ring that stops where the blast ends, and more that rises from the middle.</summary>
    private static Mesh MakeDust(float radius)
    {
        const int outer = 28, inner = 13;
        const float drag = 3.2f;
        Dice dice = new(12);
        return Puffs.Make("BlastDust", outer + inner, i =>
        {
            var isOuter = i < outer;
            var (sin, cos) = MathF.SinCos((isOuter ? i * MathF.Tau / outer : i * Spiral.Step) + dice.Around(.08f));
            var distance = isOuter ? radius * dice.Between(.82f, .95f) - 2 : dice.Between(.5f, 3);
            // A puff comes to rest after its speed divided by its drag, so the speed follows from the distance.
            return new Puff
            {
                From = new(sin * 2, isOuter ? .5f : dice.Between(.4f, 4), cos * 2),
                Velocity = new(sin * distance * drag, isOuter ? .5f : dice.Between(2, 6), cos * distance * drag), Drag = drag,
                Delay = isOuter ? .03f : dice.Between(0, .25f), Lifetime = isOuter ? dice.Between(1.5f, 2.3f) : dice.Between(2.6f, 4),
                StartSize = isOuter ? .9f : 1.3f, EndSize = isOuter ? dice.Between(2, 2.9f) : dice.Between(3, 4.2f),
                Tint = new(Dust * dice.Between(.85f, 1.1f), .9f), Wind = isOuter ? .2f : .8f,
            };
        }, new(new(-radius - 4, -1, -radius - 4), new(radius + 4, 16, radius + 4)));
    }

    /// <summary>Makes the fire, which turns to black smoke.</summary>
    private static Mesh MakeFire(float height)
    {
        const int fire = 20, smoke = 10;
        Dice dice = new(13);
        return Puffs.Make("BlastFire", fire + smoke, i =>
        {
            var burns = i >= smoke;
            var direction = dice.Direction();
            direction = direction with { Y = MathF.Abs(direction.Y) * .9f + .15f };
            var startHeight = dice.Between(.1f, .85f) * height;
            return new Puff
            {
                From = new Vector3(direction.X, 0, direction.Z) * 1.2f + new Vector3(0, startHeight, 0),
                Velocity = direction * (burns ? dice.Between(8, 17) : dice.Between(3, 6)) + new Vector3(0, burns ? 1 : 4, 0),
                Drag = burns ? 3.4f : 1.1f, Delay = burns ? dice.Between(-.05f, .1f) : dice.Between(.1f, .7f),
                Lifetime = burns ? dice.Between(1.1f, 1.9f) : dice.Between(3, 5), StartSize = burns ? 1 : 1.4f,
                EndSize = burns ? dice.Between(2.6f, 3.8f) : dice.Between(3, 4.5f),
                Tint = new(new Vector3(1.06f, 1, .95f) * dice.Between(.2f, .34f), 1), Wind = burns ? .3f : 1,
                Heat = burns ? dice.Between(.85f, 1.2f) : .2f,
            };
        }, new(new(-14, -2, -14), new(16, height + 22, 16)));
    }

    /// <summary>Makes the stones and beams that fly out. The shader "Varrow/Debris" moves each from its start until it lies still.</summary>
    private static Mesh MakeStones(float height, float radius)
    {
        const int count = 54;
        Dice dice = new(14);
        Shape shape = new();
        List<Vector4> starts = [], velocities = [];
        for (var i = 0; i < count; i++)
        {
            var firstVertex = shape.Vertices.Length;
            var timber = i % 6 == 0;
            var size = dice.Between(.18f, .55f);
            if (timber) shape.Block(Matrix4x4.Identity, new(-.12f, -.12f, -1.1f), new(.12f, .12f, 1.1f), Masonry.Timber * .7f, bevel: 0);
            else shape.Shard(dice, size * 1.2f, Stone * dice.Between(.8f, 1.15f));
            var (sin, cos) = MathF.SinCos(dice.Next() * MathF.Tau);
            var startHeight = dice.Between(.5f, height * .9f);
            var speed = dice.Between(.25f, 1) * radius * .75f;
            for (var vertex = firstVertex; vertex < shape.Vertices.Length; vertex++)
            {
                // In w: the height above the ground, then how fast the piece spins.
                starts.Add(new(sin * 1.5f, startHeight, cos * 1.5f, startHeight - .1f));
                velocities.Add(new(sin * speed, 3 + speed * .8f, cos * speed, 4 + i % 5 * 1.3f));
            }
        }
        var mesh = shape.ToMesh("BlastStones");
        (mesh.Uv1, mesh.Uv2) = ([.. starts], [.. velocities]);
        mesh.Bounds = new(new(-radius * 2, -2, -radius * 2), new(radius * 2, height + 10, radius * 2));
        return mesh;
    }
}

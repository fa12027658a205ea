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
        const int ring = 28, middle = 13;
        const float drag = 3.2f;
        Dice dice = new(12);
        // A puff comes to rest after its speed divided by its drag, so the speed follows from the distance.
        return Puffs.Make("BlastDust", ring + middle, i =>
        {
            if (i < ring)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / ring + dice.Around(.08f));
                var distance = radius * dice.Between(.82f, .95f) - 2;
                return new Puff
                {
                    From = new(sin * 2, .5f, cos * 2), Velocity = new(sin * distance * drag, .5f, cos * distance * drag), Drag = drag,
                    Delay = .03f, Lifetime = dice.Between(1.5f, 2.3f), StartSize = .9f, EndSize = dice.Between(2, 2.9f),
                    Tint = new(Dust * dice.Between(.85f, 1.1f), .9f), Wind = .2f,
                };
            }
            else
            {
                var (sin, cos) = MathF.SinCos(i * Spiral.Step + dice.Around(.08f));
                var distance = dice.Between(.5f, 3);
                return new Puff
                {
                    From = new(sin * 2, dice.Between(.4f, 4), cos * 2),
                    Velocity = new(sin * distance * drag, dice.Between(2, 6), cos * distance * drag), Drag = drag,
                    Delay = dice.Between(0, .25f), Lifetime = dice.Between(2.6f, 4), StartSize = 1.3f, EndSize = dice.Between(3, 4.2f),
                    Tint = new(Dust * dice.Between(.85f, 1.1f), .9f), Wind = .8f,
                };
            }
        }, new(new(-radius - 4, -1, -radius - 4), new(radius + 4, 16, radius + 4)));
    }

    /// <summary>Makes the fire, which turns to black smoke.</summary>
    private static Mesh MakeFire(float height)
    {
        const int smoke = 10, fire = 20;
        Dice dice = new(13);
        return Puffs.Make("BlastFire", smoke + fire, i =>
        {
            var direction = dice.Direction();
            direction = direction with { Y = MathF.Abs(direction.Y) * .9f + .15f };
            var from = new Vector3(direction.X, 0, direction.Z) * 1.2f + new Vector3(0, dice.Between(.1f, .85f) * height, 0);
            if (i < smoke) return new Puff
            {
                From = from, Velocity = direction * dice.Between(3, 6) + new Vector3(0, 4, 0), Drag = 1.1f,
                Delay = dice.Between(.1f, .7f), Lifetime = dice.Between(3, 5), StartSize = 1.4f, EndSize = dice.Between(3, 4.5f),
                Tint = new(new Vector3(1.06f, 1, .95f) * dice.Between(.2f, .34f), 1), Wind = 1, Heat = .2f,
            };
            return new Puff
            {
                From = from, Velocity = direction * dice.Between(8, 17) + new Vector3(0, 1, 0), Drag = 3.4f,
                Delay = dice.Between(-.05f, .1f), Lifetime = dice.Between(1.1f, 1.9f), StartSize = 1, EndSize = dice.Between(2.6f, 3.8f),
                Tint = new(new Vector3(1.06f, 1, .95f) * dice.Between(.2f, .34f), 1), Wind = .3f, Heat = dice.Between(.85f, 1.2f),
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

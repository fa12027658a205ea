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
/// Impact of a shell: a white flash, a wave of dust that runs out over the grass, and a fountain of earth that rains down around a
/// crater, which glows for a while.
/// </summary>
public sealed class ShellStrike : Component
{
    /// <summary>Name under which the profiler counts the time that it takes to show an impact.</summary>
    public const string Showing = "Zevrin.Impact.SpawnEffect";

    /// <summary>Seconds that the flash lights its surroundings.</summary>
    private const float FlashSeconds = .28f;

    /// <summary>Seconds that the crater glows.</summary>
    private const float GlowSeconds = 9;

    /// <summary>Seconds after which the crater is gone as well.</summary>
    private const float LifetimeSeconds = 40;

    /// <summary>Seconds at the end of that time in which the crater fades.</summary>
    private const float FadeSeconds = 4;

    /// <summary>Metres that the crater's mark is wide.</summary>
    private const float CraterWidth = 6.8f;

    /// <summary>
    /// Metres that the crater's mark is raised. It is flat, so half of it would lie under the grass on a slope otherwise.
    /// </summary>
    private const float CraterLift = .3f;

    private static readonly Vector3 Soil = new(.37f, .33f, .285f), Dust = new(.56f, .48f, .37f);
    private static readonly Lazy<Mesh> Cloud = new(MakeCloud), Clods = new(MakeClods);

    /// <summary>Raised for each impact as soon as everything visible of it has been created.</summary>
    public static event Action<ShellStrike>? Shown;

    private Light flash = null!;
    private GroundMark? crater;
    private float height;
    private double began;

    /// <summary>Makes the meshes that all impacts share. It takes a while, and may be called from any thread.</summary>
    public static void Prepare() => _ = (Cloud.Value, Clods.Value);

    /// <summary>Shows the impact of a shell. High on a wall it leaves no crater.</summary>
    /// <param name="height">Metres above the ground, where its clods fall.</param>
    public static void Burst(Vector3 at, float height = 0)
    {
        var strike = new SceneObject("Shell burst").Add<ShellStrike>();
        strike.height = height;
        // Each place turns its burst and its crater in another way, the same on every machine.
        strike.Transform.Place(at, Rotations.About(Vector3.UnitY, at.X * 40));
        strike.Owner.Destroy(LifetimeSeconds);
    }

    protected override void OnCreate()
    {
        flash = new SceneObject("Flash", Transform).Add<Light>();
        (flash.Colour, flash.Range) = (new(1, .8f, .6f), 18);
        flash.Transform.LocalPosition = new(0, 2.5f, 0);
    }

    protected override void OnStart()
    {
        using var timing = Profiler.Section(Showing);
        began = Clock.Now;
        if (height == 0)
        {
            crater = GroundMarks.Scorch(Transform.Position + new Vector3(0, CraterLift, 0), CraterWidth, Transform.Position.X * 40);
            crater.Transform.SetParent(Transform);
        }
        Material clods = new(ContentShaders.Find("Varrow/Debris"), "Clods");
        clods.Set("_Drop", height);
        Show(Clods.Value, clods);
        Show(Cloud.Value, Puffs.Material(Colour.White, burns: true));
        Shown?.Invoke(this);
    }

    protected override void OnUpdate()
    {
        var age = (float)(Clock.Now - began);
        var remaining = MathF.Max(0, 1 - age / FlashSeconds);
        (flash.Intensity, flash.Enabled) = (7 * remaining * remaining, remaining > 0);
        if (crater != null) crater.Glow(MathF.Max(0, 1 - age / GlowSeconds), Smooth.Step(LifetimeSeconds - FadeSeconds, LifetimeSeconds, age));
    }

    private void Show(Mesh mesh, Material material)
    {
        material.Set("_Start", Clock.ToShaderTime(Clock.Now));
        Transform.ShowUnshadowed(mesh, material);
    }

    private static Mesh MakeCloud()
    {
        const int wave = 16, fountain = 18, fire = 6;
        Dice dice = new(31);
        return Puffs.Make("ShellBurst", wave + fountain + fire, i =>
        {
            var (sin, cos) = MathF.SinCos(i * Spiral.Step);
            if (i < wave)
            {
                (sin, cos) = MathF.SinCos(i * MathF.Tau / wave + dice.Around(.1f));
                return new Puff
                {
                    From = new(sin * .8f, .25f, cos * .8f), Velocity = new(sin * 17, .4f, cos * 17), Drag = 4.6f, Lifetime = dice.Between(.7f, 1.1f),
                    StartSize = .5f, EndSize = dice.Between(1.4f, 2), Tint = new(Dust * dice.Between(.95f, 1.15f), .5f), Wind = .2f,
                };
            }
            // The fountain is highest in its middle, where its last smoke drifts off. The share is 0 at its rim and 1 there.
            var share = (i - wave) / (fountain - 1f);
            if (i < wave + fountain) return new Puff
            {
                From = new(sin * .5f, .3f, cos * .5f), Velocity = new(sin * (6 - 4.5f * share), 5 + 19 * share, cos * (6 - 4.5f * share)),
                Drag = 2.6f, Delay = dice.Between(0, .05f), Lifetime = dice.Between(1, 1.4f) + 1.5f * share, StartSize = .35f,
                EndSize = dice.Between(.9f, 1.2f) + share, Tint = new(Soil * dice.Between(.8f, 1.25f), .95f - .3f * share), Wind = .4f + share,
            };
            return new Puff
            {
                From = new(0, .5f, 0), Velocity = new(sin * dice.Between(2, 6), dice.Between(3, 10), cos * dice.Between(2, 6)), Drag = 4.5f,
                Delay = -.03f, Lifetime = dice.Between(.35f, .6f), StartSize = 1, EndSize = dice.Between(1.6f, 2.1f),
                Tint = new(.25f, .24f, .23f, .95f), Wind = .5f, Heat = 1.25f,
            };
        }, new(new(-7, -1, -7), new(8, 13, 8)));
    }

    /// <summary>Makes the clods of earth, which the shader "Varrow/Debris" throws.</summary>
    private static Mesh MakeClods()
    {
        Dice dice = new(32);
        Shape shape = new();
        List<Vector4> starts = [], velocities = [];
        for (var i = 0; i < 30; i++)
        {
            var firstVertex = shape.Vertices.Length;
            shape.Shard(dice, dice.Between(.1f, .34f), new Vector3(.3f, .235f, .17f) * dice.Between(.8f, 1.15f));
            var (sin, cos) = MathF.SinCos(i * Spiral.Step);
            var speed = dice.Between(1.2f, 4.6f);
            for (var vertex = firstVertex; vertex < shape.Vertices.Length; vertex++)
            {
                // In w: the height above the ground, then how fast the clod spins.
                starts.Add(new(sin * .4f, .3f, cos * .4f, .25f));
                velocities.Add(new(sin * speed, 16.5f - speed * 1.6f, cos * speed, 3 + i % 4));
            }
        }
        var mesh = shape.ToMesh("Clods");
        (mesh.Uv1, mesh.Uv2, mesh.Bounds) = ([.. starts], [.. velocities], new(new(-15, -20, -15), new(15, 12, 15)));
        return mesh;
    }
}

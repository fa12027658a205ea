using System.Numerics;
using Content.Shaders;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Lights;

/// <summary>
/// All torches that fighters carry: a handle, a flame, a glow around it that can be seen from afar, and the light on the ground.
/// </summary>
public sealed class Torches : BatchRenderer
{
    /// <summary>Factor for the height and width of the rings, for each metre of the fighter who carries the torch.</summary>
    private const float SizePerMetre = .35f;

    /// <summary>Metres around a torch that it lights.</summary>
    private const float Radius = 3;

    /// <summary>Factor for the tint of its light.</summary>
    private const float Brightness = .4f;

    /// <summary>Metres from a hand within which its torch and the glow around it are seen.</summary>
    private const float Reach = 2;

    private const int Sides = 4;

    /// <summary>Rings from the handle's end to the flame's tip: height, radius, colour.</summary>
    private static readonly (float High, float Wide, Vector4 Paint)[] Rings =
    [
        (0, .035f, new(.18f, .09f, .035f, 1)), (.7f, .05f, new(.18f, .09f, .035f, 1)), (.64f, .04f, new(4, .6f, .04f, 1)),
        (.82f, .14f, new(8, 3.6f, .45f, 1)), (1.17f, 0, new(3, .55f, .03f, 1)),
    ];

    /// <summary>Neighbouring rings that a surface joins. There is none between the handle and the flame.</summary>
    private static readonly (int Low, int High)[] RingPairs = [(0, 1), (2, 3), (3, 4)];
    private static readonly Vector2[] Corners = [new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)];

    private static readonly int[] Triangles =
    [
        .. RingPairs.SelectMany(static pair => Enumerable.Range(0, Sides).SelectMany(side =>
        {
            int low = pair.Low * Sides, high = pair.High * Sides, next = (side + 1) % Sides;
            return new[] { low + side, high + side, high + next, low + side, high + next, low + next };
        })),
    ];

    private readonly List<(Vector3 At, float Size, float Seed)> torches = [];
    private Bounds around;
    private LocalLightSource lights = null!;

    public override Bounds Bounds => around.Grown(Reach);

    protected override void OnCreate()
    {
        Material = new(ContentShaders.Find("Varrow/Torch"), "Night torch");
        TakesShadows = false;
        lights = Add<LocalLightSource>();
    }

    /// <summary>Removes all torches, so that they can be added where they are now.</summary>
    public void Clear()
    {
        torches.Clear();
        lights.Lights.Clear();
    }

    /// <param name="hand">Where the torch is held, a quarter of its length above its lower end.</param>
    /// <param name="height">Metres from the fighter's soles to the top of his head.</param>
    /// <param name="seed">A random number, which lets each flame flicker at its own time.</param>
    public void Add(Vector3 hand, float height, float seed)
    {
        around = torches.Count == 0 ? new(hand, hand) : around.With(hand);
        var size = SizePerMetre * Math.Clamp(height, 1, 4);
        var foot = hand - new Vector3(0, .25f * size, 0);
        torches.Add((foot, size, seed));
        lights.Lights.Add(new(foot + new Vector3(0, .85f * size, 0), Radius, Brightness, seed));
    }

    protected override void Fill(Camera view, BatchBuffer corners)
    {
        foreach (var (at, size, seed) in torches)
        {
            var points = corners.Triangles(Rings.Length * Sides, Triangles);
            for (var ring = 0; ring < Rings.Length; ring++)
            {
                var (height, radius, paint) = Rings[ring];
                for (var side = 0; side < Sides; side++)
                {
                    Vector2 direction = side switch { 0 => new(1, 0), 1 => new(0, 1), 2 => new(-1, 0), _ => new(0, -1) };
                    points[ring * Sides + side] =
                        new(at + new Vector3(direction.X * radius, height, direction.Y * radius) * size, paint, new(0, 0, ring, seed));
                }
            }
        }
        foreach (var (at, size, seed) in torches)
        {
            // In place of a ring's number, -1 tells the shader that this is the glow.
            var glow = corners.Quads(1);
            for (var corner = 0; corner < 4; corner++)
                glow[corner] = new(at + new Vector3(0, .86f * size, 0), Vector4.One, new(Corners[corner], -1, seed));
        }
    }
}

using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Effects;

/// <summary>A crescent of light that sweeps from right to left, as most blades do, and then disappears.</summary>
public sealed class SweepingArc : Component
{
    /// <summary>Number of flat pieces from one end of the arc to the other.</summary>
    private const int Steps = 22;

    /// <summary>Metres from the arc's centre to its rim.</summary>
    private const float Radius = 1.95f;

    /// <summary>Metres that the arc's centre lies behind the object.</summary>
    private const float CentreBehind = 1.1f;

    /// <summary>Radians from the middle of the arc to either end.</summary>
    private const float HalfAngle = 1.15f;

    private static readonly Texture Comet = TexturePainter.Sheet("Comet", 64, 16, static (along, across) =>
    {
        var tail = along < .82f ? MathF.Pow(along / .82f, 2.2f) : Smooth.Ease((1 - along) / .18f);
        var edge = MathF.Pow(across, 2.4f) * Smooth.Ease((1 - across) * 9);
        return Colour.White with { A = tail * edge };
    });

    private static Mesh? arcMesh;
    private Material? light;
    private float age;

    public Colour Colour { get; set; } = Colour.White;

    /// <summary>Seconds that the light takes from end to end.</summary>
    public float Seconds { get; set; } = .2f;

    protected override void OnCreate()
    {
        var shown = Add<MeshRenderer>();
        shown.Mesh = arcMesh ??= MakeCrescent();
        shown.Shadows = ShadowMode.Off;
        shown.Material = light = new(Shader.Find("Sprites/Default")) { Blend = BlendMode.Additive, Texture = Comet, Colour = Colour };
        MoveLight();
    }

    protected override void OnUpdate()
    {
        age += Clock.Delta;
        if (age > Seconds) Owner.SetActive(false);
        else MoveLight();
    }

    /// <summary>
    /// Moves the light along the arc. It starts past the middle, where the blade is when its blow lands, shines in full for two thirds
    /// of its time and then fades.
    /// </summary>
    private void MoveLight()
    {
        var share = age / Seconds;
        light!.Tiling = new(.8f, 1, .42f - .85f * (1 - (1 - share) * (1 - share)), 0);
        light.Colour = Colour.Faded(Smooth.Ease((1 - share) * 3));
    }

    private static Mesh MakeCrescent()
    {
        // The arc is raised in front and leans to one side, so that a camera behind the blow sees its surface and not its edge.
        var lean = Rotations.Euler(-24, 0, 20);
        var (points, uvs, triangles) = (new Vector3[Steps * 2 + 2], new Vector4[Steps * 2 + 2], new List<int>());
        for (var i = 0; i <= Steps; i++)
        {
            var along = (float)i / Steps;
            var (sine, cosine) = MathF.SinCos((1 - along * 2) * HalfAngle);
            var width = .95f * MathF.Sin(MathF.PI * Math.Clamp(along, .02f, .98f));
            Vector3 direction = new(sine, 0, cosine), middle = Vector3.UnitZ * CentreBehind;
            points[2 * i] = Vector3.Transform(direction * (Radius - width) - middle, lean);
            points[2 * i + 1] = Vector3.Transform(direction * Radius - middle, lean);
            (uvs[2 * i], uvs[2 * i + 1]) = (new(along, 0, 0, 0), new(along, 1, 0, 0));
            if (i > 0) triangles.AddRange([2 * i - 2, 2 * i - 1, 2 * i, 2 * i, 2 * i - 1, 2 * i + 1]);
        }
        return new Mesh("Crescent") { Positions = points, Uv0 = uvs, Triangles = [.. triangles] }.WithBounds();
    }
}

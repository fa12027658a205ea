using System.Numerics;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Effects;

/// <summary>A crescent of light that runs from one side to the other, as a blade does, and is gone.</summary>
public sealed class SweepingArc : Component
{
    private const int Steps = 22;
    private const float Radius = 1.95f, Behind = 1.1f, HalfAngle = 1.15f;
    private static readonly Texture Comet = Painting.Sheet("Comet", 64, 16, static (along, across) =>
    {
        var tail = along < .82f ? MathF.Pow(along / .82f, 2.2f) : Smooth.Ease((1 - along) / .18f);
        var edge = MathF.Pow(across, 2.4f) * Smooth.Ease((1 - across) * 9);
        return Colour.White with { A = tail * edge };
    });

    private static Mesh? crescent;
    private Material? light;
    private float age;

    public Colour Colour { get; set; } = Colour.White;

    /// <summary>How long the light needs from end to end.</summary>
    public float Seconds { get; set; } = .2f;

    protected override void OnCreate()
    {
        var shown = Add<MeshRenderer>();
        shown.Mesh = crescent ??= MakeCrescent();
        shown.Shadows = ShadowMode.Off;
        shown.Material = light = new(Shader.Find("Sprites/Default")) { Blend = BlendMode.Additive, Texture = Comet, Colour = Colour };
        Run();
    }

    protected override void OnUpdate()
    {
        age += Clock.Delta;
        if (age > Seconds) Owner.SetActive(false);
        else Run();
    }

    /// <summary>Two thirds of the way it glows in full, then it fades where it is.</summary>
    private void Run()
    {
        var share = age / Seconds;
        light!.Tiling = new(.8f, 1, 1 - 1.7f * Smooth.Ease(share), 0);
        light.Colour = Colour.Faded(Smooth.Ease((1 - share) * 3));
    }

    private static Mesh MakeCrescent()
    {
        var (points, uvs, triangles) = (new Vector3[Steps * 2 + 2], new Vector4[Steps * 2 + 2], new List<int>());
        for (var i = 0; i <= Steps; i++)
        {
            var along = (float)i / Steps;
            var (sine, cosine) = MathF.SinCos((along * 2 - 1) * HalfAngle);
            var width = .75f * MathF.Sin(MathF.PI * Math.Clamp(along, .02f, .98f));
            points[2 * i] = new Vector3(sine, 0, cosine) * (Radius - width) - Vector3.UnitZ * Behind;
            points[2 * i + 1] = new Vector3(sine, 0, cosine) * Radius - Vector3.UnitZ * Behind;
            (uvs[2 * i], uvs[2 * i + 1]) = (new(along, 0, 0, 0), new(along, 1, 0, 0));
            if (i > 0) triangles.AddRange([2 * i - 2, 2 * i - 1, 2 * i, 2 * i, 2 * i - 1, 2 * i + 1]);
        }
        return new Mesh("Crescent") { Positions = points, Uv0 = uvs, Triangles = [.. triangles] }.WithBounds();
    }
}

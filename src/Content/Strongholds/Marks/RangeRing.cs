using System.Numerics;
using Content.Effects;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Marks;

/// <summary>Line on the ground that shows the range of something. It is never thinner than three pixels.</summary>
public sealed class RangeRing : Component
{
    /// <summary>Name under which the profiler lists the laying of range rings.</summary>
    public const string ProfilerSection = "range rings";

    /// <summary>Metres that the line runs above the ground.</summary>
    private const float HeightAboveGround = .35f;

    /// <summary>Pixels that the solid part of the line is wide at least.</summary>
    private const float LeastPixels = 3;

    private static Texture? plain, dashes;

    private LineRenderer line = null!;
    private float shownWidth;

    /// <summary>Draws a new ring. Broken lines are for artillery.</summary>
    public static RangeRing Draw(Vector3 centre, float radius, Func<float, float, float> ground, Colour colour, bool broken)
    {
        var ring = new SceneObject("Range").Add<RangeRing>();
        ring.Lay(centre, radius, ground);
        ring.line.Colours = Gradient.Plain(colour);
        (ring.line.Material!.Texture, ring.line.TilesPerMetre) = broken ? (dashes ??= Band(dashed: true), .4f)
            : (plain ??= Band(dashed: false), 1);
        return ring;
    }

    /// <summary>Whether the ring is visible through houses and hills.</summary>
    public bool ShowsThrough
    {
        set => line.Material!.ShowsThrough = value;
    }

    /// <summary>Moves the ring to another place.</summary>
    public void Lay(Vector3 centre, float radius, Func<float, float, float> ground)
    {
        using var timing = Profiler.Section(ProfilerSection);
        Transform.Position = centre;
        var count = Math.Clamp((int)MathF.Ceiling(MathF.Tau * radius / 1.5f), 64, 512);
        var points = new Vector3[count + 1];
        for (var i = 0; i <= count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            float x = centre.X + sin * radius, z = centre.Z + cos * radius;
            points[i] = new(x, ground(x, z) + HeightAboveGround, z);
        }
        line.SetPoints(points);
    }

    protected override void OnCreate()
    {
        line = Add<LineRenderer>();
        line.Material = new(Shader.Find("Sprites/Default"), "Range");
        line.Plane = Vector3.UnitY;
    }

    protected override void OnLateUpdate()
    {
        var camera = Camera.Main;
        if (camera == null) return;
        var perPixel = 2 * Vector3.Distance(camera.Transform.Position, Transform.Position)
            * MathF.Tan(camera.FieldOfView * Angles.ToRadians / 2) / Screen.Height;
        // The line is twice as wide as its solid part, since its texture fades out on both sides.
        var width = MathF.Max(.34f, 2 * LeastPixels * perPixel);
        // Changes of less than 2 % can't be seen, and each would build the line anew.
        if (MathF.Abs(width - shownWidth) < .02f * shownWidth) return;
        shownWidth = width;
        line.Width = Curve.Level(width);
    }

    /// <summary>Returns the line's texture. Its edges are dark, so that it stands out on dry grass as well as on snow.</summary>
    private static Texture Band(bool dashed)
    {
        var made = TexturePainter.Sheet("RangeBand", dashed ? 64 : 4, 32, (along, across) =>
        {
            var fromMiddle = MathF.Abs(across * 2 - 1);
            var light = Smooth.Step(.62f, .42f, fromMiddle);
            var solid = Smooth.Step(1, .62f, fromMiddle) * (dashed ? Math.Clamp((.3f - MathF.Abs(along - .5f)) * 24, 0, 1) : 1);
            return new(light, light, light, solid * float.Lerp(.45f, 1, light));
        });
        (made.Repeats, made.Mipmaps) = (true, true);
        return made;
    }
}

using System.Numerics;
using Content.Effects;
using Content.Shaders;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Marks;

/// <summary>Makes flat marks on the ground: around selected things, and where fire and shells have left their traces.</summary>
public static class GroundMarks
{
    private static readonly Lazy<Material> Burnt = new(static () =>
        Paint("Scorch", TexturePainter.Square("Scorch", 256, Char), new(.15f, .125f, .11f, .92f), shines: false));

    private static readonly Lazy<Material> Chosen = new(static () =>
        Paint("Chosen", TexturePainter.Mask("ChosenRing", 256, Links, mipmaps: true), new(.95f, .9f, .76f, .95f), shines: true));

    private static readonly Lazy<Material> Light = new(static () =>
        Paint("Glimmer", TexturePainter.Mask("Glimmer", 64, Shine), new(1, .76f, .34f, .9f), shines: true));

    /// <summary>Shows a ring of pale links around a selected thing.</summary>
    public static GroundMark Select(Vector3 at, float wide) => Lay(at, wide, 0, Chosen.Value);

    /// <summary>Shows warm light on the ground around something worth picking up.</summary>
    public static GroundMark Glimmer(Vector3 at, float wide) => Lay(at, wide, 0, Light.Value);

    /// <summary>Shows burnt earth with embers in its cracks, which are cold until <see cref="Glow"/> is called.</summary>
    public static GroundMark Scorch(Vector3 at, float wide, float turn) => Lay(at, wide, turn, Burnt.Value);

    /// <summary>Sets how strongly burnt earth glows, from 0 to 1.</summary>
    public static void Glow(this GroundMark scorch, float heat) => scorch.ShaderValues = new(0, 0, 0, heat);

    private static Material Paint(string name, Texture texture, Colour colour, bool shines)
    {
        Material paint = new(ContentShaders.Find("Varrow/GroundMark"), name) { Texture = texture, Colour = colour };
        paint.SetKeyword("SHINES", shines);
        // Rings are so wide that the ground may rise within them, so they are lifted.
        if (shines) paint.Set("_Lift", 1.2f);
        return paint;
    }

    private static GroundMark Lay(Vector3 at, float wide, float turn, Material paint)
    {
        SceneObject mark = new(paint.Name);
        mark.Transform.Place(at + new Vector3(0, .05f, 0), Rotations.About(Vector3.UnitY, turn));
        mark.Transform.LocalScale = new(wide, 1, wide);
        return GroundMark.Lay(mark, paint);
    }

    private static float Shine(float u, float v)
    {
        var far = 2 * MathF.Sqrt((u - .5f) * (u - .5f) + (v - .5f) * (v - .5f));
        return Smooth.Step(.05f, .02f, MathF.Abs(far - .88f)) + .4f * Smooth.Step(.45f, .88f, far) * Smooth.Step(.98f, .88f, far);
    }

    private static float Links(float u, float v)
    {
        float x = u * 2 - 1, y = v * 2 - 1, far = MathF.Sqrt(x * x + y * y), turn = MathF.Atan2(x, y) / MathF.Tau * 28,
            gap = MathF.Abs(turn - MathF.Round(turn));
        var link = Math.Clamp((.03f - MathF.Abs(far - .93f)) * 90 + .5f, 0, 1) * Math.Clamp((gap - .1f) * 20, 0, 1);
        return MathF.Max(link, .6f * Math.Clamp((.006f - MathF.Abs(far - .985f)) * 120 + .5f, 0, 1));
    }

    /// <summary>Returns the texture of burnt earth. Red: cracks that glow. Green: light and dark. Alpha: how burnt it is.</summary>
    private static Colour Char(float u, float v)
    {
        float x = u * 2 - 1, y = v * 2 - 1, far = MathF.Sqrt(x * x + y * y), turn = MathF.Atan2(x, y);
        var rays = Noise.Soft(MathF.Sin(turn) * 5 + 9, MathF.Cos(turn) * 5 + 9) * .45f
            + Noise.Soft(MathF.Sin(turn) * 13 + 3, MathF.Cos(turn) * 13 + 7) * .3f;
        var grain = Noise.Layered(u * 18, v * 18, 3);
        var edge = .42f + rays * .62f;
        var burnt = Smooth.Step(edge, edge * .55f, far + (grain - .5f) * .2f);
        var crack = Smooth.Step(.04f, .005f, MathF.Abs(Noise.Layered(u * 13 + 4, v * 13, 2) - .5f))
            * Smooth.Step(.42f, .1f, far + (grain - .5f) * .5f);
        // The earth thrown outwards lies in a paler wall around the crater.
        var wall = Smooth.Step(.12f, 0, MathF.Abs(far - .36f - (grain - .5f) * .1f));
        return new(crack, Math.Clamp(.35f * grain + .75f * wall, 0, 1), 0, burnt);
    }
}

using System.Numerics;
using Content.Effects;
using Content.Shaders;
using Content.Shaping;
using Content.Strongholds.Walls;
using Engine;
using Engine.Graphics;
using Engine.Numerics;

namespace Content.Strongholds.Marks;

/// <summary>Flat marks on the ground: what is chosen, and what fire and shells left.</summary>
public static class GroundMarks
{
    private static readonly Mesh Card = new("GroundMark")
    {
        Positions = [new(-.5f, 0, -.5f), new(.5f, 0, -.5f), new(.5f, 0, .5f), new(-.5f, 0, .5f)],
            Uv0 = [new(0, 0, 0, 0), new(1, 0, 0, 0), new(1, 1, 0, 0), new(0, 1, 0, 0)],
        Triangles = [0, 1, 2, 0, 2, 3], Bounds = new(new(-.5f, 0, -.5f), new(.5f, 0, .5f)),
    };

    private static readonly Lazy<Texture> Burn = new(static () => Painting.Square("Scorch", 256, Burnt)),
        Ring = new(static () => Painting.Mask("ChosenRing", 256, Chosen, mipmaps: true)),
        Light = new(static () => Painting.Mask("Glimmer", 64, Shine));

    /// <summary>A ring of pale links around what is selected.</summary>
    public static MeshRenderer Select(Vector3 at, float wide)
    {
        Material shining = new(ContentShaders.Find("Varrow/GroundMark"), "Chosen") { Texture = Ring.Value,
            Colour = new(.95f, .9f, .76f, .95f) };
        shining.Switch("SHINES", true);
        shining.Set("_Lift", 1.2f);
        return Lay(at, wide, 0, shining);
    }

    /// <summary>Warm light on the ground around something worth picking up.</summary>
    public static MeshRenderer Glimmer(Vector3 at, float wide)
    {
        Material light = new(ContentShaders.Find("Varrow/GroundMark"), "Glimmer") { Texture = Light.Value,
            Colour = new(1, .76f, .34f, .9f) };
        light.Switch("SHINES", true);
        return Lay(at, wide, 0, light);
    }

    /// <summary>Burnt earth with embers in its cracks.</summary>
    /// <param name="heat">How strongly they still glow.</param>
    public static MeshRenderer Scorch(Vector3 at, float wide, float turn, float heat)
    {
        Material burnt = new(ContentShaders.Find("Varrow/GroundMark"), "Scorch") { Texture = Burn.Value,
            Colour = new(.15f, .125f, .11f, .92f) };
        burnt.Set("_Ember", new Vector4(1.1f, .3f, .05f, heat));
        return Lay(at, wide, turn, burnt);
    }

    private static MeshRenderer Lay(Vector3 at, float wide, float turn, Material material)
    {
        var mark = Showing.ShowAir(Card, material, at + new Vector3(0, .05f, 0));
        mark.Transform.LocalRotation = Turns.About(Vector3.UnitY, turn);
        mark.Transform.LocalScale = new(wide, 1, wide);
        return mark;
    }

    private static float Shine(float u, float v)
    {
        var far = 2 * MathF.Sqrt((u - .5f) * (u - .5f) + (v - .5f) * (v - .5f));
        return Smooth.Step(.05f, .02f, MathF.Abs(far - .88f)) + .4f * Smooth.Step(.45f, .88f, far) * Smooth.Step(.98f, .88f, far);
    }

    private static float Chosen(float u, float v)
    {
        float x = u * 2 - 1, y = v * 2 - 1, far = MathF.Sqrt(x * x + y * y), turn = MathF.Atan2(x, y) / MathF.Tau * 28,
            gap = MathF.Abs(turn - MathF.Round(turn));
        var link = Math.Clamp((.03f - MathF.Abs(far - .93f)) * 90 + .5f, 0, 1) * Math.Clamp((gap - .1f) * 20, 0, 1);
        return MathF.Max(link, .6f * Math.Clamp((.006f - MathF.Abs(far - .985f)) * 120 + .5f, 0, 1));
    }

    /// <summary>Red: cracks that glow. Green: light and dark. Alpha: how burnt.</summary>
    private static Colour Burnt(float u, float v)
    {
        float x = u * 2 - 1, y = v * 2 - 1, far = MathF.Sqrt(x * x + y * y), turn = MathF.Atan2(x, y);
        var rays = Noise.Soft(MathF.Sin(turn) * 5 + 9, MathF.Cos(turn) * 5 + 9) * .45f
            + Noise.Soft(MathF.Sin(turn) * 13 + 3, MathF.Cos(turn) * 13 + 7) * .3f;
        var grain = Noise.Layered(u * 18, v * 18, 3);
        var edge = .42f + rays * .62f;
        var burnt = Smooth.Step(edge, edge * .55f, far + (grain - .5f) * .2f);
        var crack = Smooth.Step(.04f, .005f, MathF.Abs(Noise.Layered(u * 13 + 4, v * 13, 2) - .5f))
            * Smooth.Step(.42f, .1f, far + (grain - .5f) * .5f);
        // Earth was thrown outwards and lies in a paler wall around the hole.
        var wall = Smooth.Step(.12f, 0, MathF.Abs(far - .36f - (grain - .5f) * .1f));
        return new(crack, Math.Clamp(.35f * grain + .75f * wall, 0, 1), 0, burnt);
    }
}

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
        MakeMaterial("Scorch", TexturePainter.Square("Scorch", 256, Char), new(.15f, .125f, .11f, .92f)));

    private static readonly Lazy<Material> Chosen = new(static () =>
        MakeMaterial("Chosen", TexturePainter.Mask("ChosenRing", 256, Links, mipmaps: true), new(.95f, .9f, .76f, .95f), lift: 4));

    private static readonly Lazy<Material> Light = new(static () =>
        MakeMaterial("Glimmer", TexturePainter.Mask("Glimmer", 64, Shine), new(1, .76f, .34f, .9f), lift: 1.2f));

    /// <summary>Paints all marks. It takes a while, and may be called from any thread.</summary>
    public static void Prepare() => _ = (Burnt.Value, Chosen.Value, Light.Value);

    /// <summary>Shows a ring of pale links around a selected thing.</summary>
    public static GroundMark Select(Vector3 at, float diameter) => Lay(at, diameter, 0, Chosen.Value);

    /// <summary>Shows warm light on the ground around something worth picking up.</summary>
    public static GroundMark Glimmer(Vector3 at, float diameter) => Lay(at, diameter, 0, Light.Value);

    /// <summary>Shows burnt earth with embers in its cracks, which are cold until <see cref="Glow"/> is called.</summary>
    public static GroundMark Scorch(Vector3 at, float diameter, float degrees) => Lay(at, diameter, degrees, Burnt.Value);

    /// <summary>Sets how strongly burnt earth glows, and how far it has faded, each from 0 to 1.</summary>
    public static void Glow(this GroundMark scorch, float heat, float faded = 0) => scorch.ShaderValues = new(0, 0, faded, heat);

    /// <param name="lift">Metres by which a ring of light is lifted, since the ground may rise within it.</param>
    private static Material MakeMaterial(string name, Texture texture, Colour colour, float lift = 0)
    {
        Material made = new(ContentShaders.Find("Varrow/GroundMark"), name) { Texture = texture, Colour = colour };
        made.SetKeyword("SHINES", lift > 0);
        if (lift > 0) made.Set("_Lift", lift);
        return made;
    }

    private static GroundMark Lay(Vector3 at, float diameter, float degrees, Material material)
    {
        SceneObject mark = new(material.Name);
        mark.Transform.Place(at + new Vector3(0, .05f, 0), Rotations.About(Vector3.UnitY, degrees));
        mark.Transform.LocalScale = new(diameter, 1, diameter);
        return GroundMark.Lay(mark, material);
    }

    /// <summary>Returns how bright the warm light is: a fine ring, and a glow inside it.</summary>
    private static float Shine(float u, float v)
    {
        var distance = 2 * MathF.Sqrt((u - .5f) * (u - .5f) + (v - .5f) * (v - .5f));
        return Smooth.Step(.05f, .02f, MathF.Abs(distance - .88f)) + .4f * Smooth.Step(.45f, .88f, distance) * Smooth.Step(.98f, .88f, distance);
    }

    /// <summary>Returns how solid the ring around a selected thing is: 28 links, and a fine line outside them.</summary>
    private static float Links(float u, float v)
    {
        const int links = 28;
        float x = u * 2 - 1, y = v * 2 - 1, distance = MathF.Sqrt(x * x + y * y), link = MathF.Atan2(x, y) / MathF.Tau * links,
            gap = MathF.Abs(link - MathF.Round(link));
        var solid = Math.Clamp((.03f - MathF.Abs(distance - .93f)) * 90 + .5f, 0, 1) * Math.Clamp((gap - .1f) * 20, 0, 1);
        return MathF.Max(solid, .6f * Math.Clamp((.006f - MathF.Abs(distance - .985f)) * 120 + .5f, 0, 1));
    }

    /// <summary>Returns the texture of burnt earth. Red: cracks that glow. Green: light and dark. Alpha: how burnt it is.</summary>
    private static Colour Char(float u, float v)
    {
        float x = u * 2 - 1, y = v * 2 - 1, distance = MathF.Sqrt(x * x + y * y), angle = MathF.Atan2(x, y);
        var rays = Noise.Soft(MathF.Sin(angle) * 5 + 9, MathF.Cos(angle) * 5 + 9) * .45f
            + Noise.Soft(MathF.Sin(angle) * 13 + 3, MathF.Cos(angle) * 13 + 7) * .3f;
        var grain = Noise.Layered(u * 18, v * 18, 3);
        var edge = .42f + rays * .62f;
        var burnt = Smooth.Step(edge, edge * .55f, distance + (grain - .5f) * .2f);
        var crack = Smooth.Step(.04f, .005f, MathF.Abs(Noise.Layered(u * 13 + 4, v * 13, 2) - .5f))
            * Smooth.Step(.42f, .1f, distance + (grain - .5f) * .5f);
        // The earth thrown outwards lies in a paler wall around the crater.
        var wall = Smooth.Step(.12f, 0, MathF.Abs(distance - .36f - (grain - .5f) * .1f));
        return new(crack, Math.Clamp(.35f * grain + .75f * wall, 0, 1), 0, burnt);
    }
}

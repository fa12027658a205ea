using System.Numerics;
using Content.Shaping;
using Engine.Graphics;

namespace Content.Props;

/// <summary>
/// A falcon that dives with its wings half folded, the beak pointing forward. It is twice as large as a real one, which would hardly be
/// seen.
/// </summary>
public static class Falcon
{
    private const int Sides = 6;

    private static readonly Vector3 Slate = new(.2f, .2f, .24f), Cream = new(.74f, .62f, .46f), Cap = new(.1f, .1f, .12f),
        Horn = new(.86f, .62f, .16f), Quill = new(.34f, .3f, .29f);

    /// <summary>Radius of the body from tail to beak.</summary>
    private static readonly (float Z, float Radius)[] Body =
        [(-.34f, .03f), (-.16f, .085f), (.08f, .12f), (.24f, .085f), (.32f, .08f), (.4f, .045f), (.46f, .004f)];

    private static Mesh? mesh;

    public static Mesh Mesh => mesh ??= Build();

    private static Mesh Build()
    {
        Shape shape = new();
        for (var band = 1; band < Body.Length; band++)
            for (var side = 0; side < Sides; side++)
            {
                var (low, high) = (Body[band - 1], Body[band]);
                var outward = Around(side + .5f, radius: 1, 0);
                // The back is slate, the head wears a dark cap, the belly is pale, and the last band is the beak.
                var colour = band > 3 ? Cap : Slate;
                if (outward.Y < -.2f) colour = Cream;
                if (band == Body.Length - 1) colour = Horn;
                shape.Slab(
                    Around(side, low.Radius, low.Z), Around(side + 1, low.Radius, low.Z), Around(side + 1, high.Radius, high.Z),
                    Around(side, high.Radius, high.Z), outward, colour);
            }
        foreach (var hand in (ReadOnlySpan<float>)[-1, 1])
        {
            Vector3 shoulder = new(.07f * hand, .05f, .2f), wrist = new(.34f * hand, .1f, .14f), tip = new(.3f * hand, .03f, -.5f),
                elbow = new(.2f * hand, .06f, -.14f), flank = new(.05f * hand, .04f, -.14f);
            Feather(shape, shoulder, wrist, elbow, flank, Slate);
            Feather(shape, wrist, wrist, tip, elbow, Quill);
        }
        Feather(shape, new(-.03f, .01f, -.3f), new(.03f, .01f, -.3f), new(.08f, 0, -.62f), new(-.08f, 0, -.62f), Quill);
        return shape.ToMesh("Falcon");
    }

    /// <summary>Adds feathers that are dark from above and pale from below.</summary>
    private static void Feather(Shape shape, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 colour)
    {
        foreach (var (outward, shade) in (ReadOnlySpan<(Vector3, Vector3)>)[(Vector3.UnitY, colour), (-Vector3.UnitY, Cream * .8f)])
        {
            shape.Facet(a, c, d, outward, shade);
            if (a != b) shape.Facet(a, b, c, outward, shade);
        }
    }

    private static Vector3 Around(float side, float radius, float z)
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * side / Sides);
        return new(cos * radius, sin * radius, z);
    }
}

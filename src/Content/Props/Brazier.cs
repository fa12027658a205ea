using System.Numerics;
using Content.Shaping;
using static System.MathF;

namespace Content.Props;

/// <summary>A bronze bowl of embers on three iron legs, breast-high.</summary>
public static class Brazier
{
    public const float Rim = 1.12f;
    private static readonly Vector3 Iron = new(.2f, .18f, .17f), Bronze = new(.38f, .28f, .18f), Coal = new(.9f, .34f, .1f);

    public static void Add(Shape shape, Vector3 foot)
    {
        const int sides = 10;
        ReadOnlySpan<(float Height, float Reach, Vector3 Colour, float Glow)> rings =
        [
            (.62f, .1f, Bronze * .6f, 0), (.72f, .3f, Bronze * .75f, 0), (.95f, .44f, Bronze, 0),
            (1.08f, .46f, Bronze * 1.2f, 0), (Rim, .5f, Bronze * 1.3f, 0),
            (1.1f, .43f, Bronze * .8f, .1f), (1.02f, .36f, Coal * .8f, .6f), (1.1f, .02f, Coal, 1),
        ];
        uint first = (uint)shape.Vertices.Length;
        for (int ring = 0; ring < rings.Length; ring++)
            for (int side = 0; side < sides; side++)
            {
                Vector3 way = new(Cos(Tau * side / sides), 0, Sin(Tau * side / sides));
                Vector3 normal = ring < 5 ? Vector3.Normalize(way - Vector3.UnitY * .4f) : Vector3.UnitY;
                shape.Point(foot + way * rings[ring].Reach + Vector3.UnitY * rings[ring].Height, normal, rings[ring].Colour, 0, rings[ring].Glow);
            }
        shape.Sleeve(first, (uint)rings.Length, sides);
        for (int leg = 0; leg < 3; leg++)
        {
            Matrix4x4 turn = Matrix4x4.CreateRotationX(-.2f) * Matrix4x4.CreateRotationY(leg * Tau / 3 + .4f) * Matrix4x4.CreateTranslation(foot);
            shape.Block(turn, new(-.035f, -.05f, .42f), new(.035f, 1.05f, .49f), Iron, .005f);
        }
    }
}

using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Bodies.Tools;

/// <summary>
/// Shields, strapped to a forearm. The arm's middle is at the origin; z points out of the painted side, y along the arm to the
/// hand, and x where the point of a long shield hangs.
/// </summary>
public static class Shields
{
    /// <summary>A tall shield that narrows to a point: a painted board on a larger iron one, which shows as its rim.</summary>
    public static Tool Kite(Vector3 dye) => new("Shield",
        new(
            () => Cloth.Sheet(Board(width: .31f, height: 1.12f, lift: 0), columns: 4, rows: 7, thickness: .022f)
                .Append(Cloth.Lining(Board(.31f, 1.12f, 0), 2, 5, .022f)),
            new(Dyes.Iron, Shine: .5f)),
        new(() => Cloth.Sheet(Board(.275f, 1.03f, .014f), 4, 7, .012f), new(dye, Brush: (place, _) => FadedPaint(dye, place))),
        new(() => Loft.Lathe(sides: 8, (.088f, 0), (.082f, .022f), (.050f, .055f), (.012f, .068f))
            .Moved(Matrix4x4.CreateTranslation(-.02f, 0, .012f)), new(Dyes.Bronze, Shine: .7f)))
    {
        // Keeps the shield away from the arm, which leaves room for the fist on its hollow side.
        MeshRotation = Matrix4x4.CreateTranslation(0, .05f, .075f),
    };

    /// <summary>A round shield of six boards from a broken cart, held by an iron band.</summary>
    public static Tool Planks(int seed = 3) => new("Shield",
        new(() =>
        {
            Solid shield = new();
            const int boards = 6;
            const float radius = .40f;
            for (var i = 0; i < boards; i++)
            {
                float low = radius * (2f * i / boards - 1), high = radius * (2f * (i + 1) / boards - 1),
                    middle = (low + high) / 2;
                var half = Sqrt(radius * radius - middle * middle) * (1 + .10f * Noise.Uneven(seed, i));
                var tilt = .012f * Noise.Uneven(seed + 1, i);
                float halfThickness = .016f, gap = .004f, end = .05f * Noise.Uneven(seed + 2, i);
                Vector3 Corner(float x, float y, float z) =>
                    new(x, y, z + tilt + (y - middle) * tilt * 8 - (x * x + y * y) * .35f);
                Vector3[] Slice(float x, float inset) =>
                [
                    Corner(x, high - gap, halfThickness - inset), Corner(x, low + gap, halfThickness - inset),
                    Corner(x, low + gap, -halfThickness), Corner(x, high - gap, -halfThickness),
                ];
                shield.Append(Loft.Rings([Slice(-half + end, inset: .006f), Slice(-half * .3f, 0), Slice(half * .4f, 0),
                    Slice(half + end, .006f)]));
            }
            return shield;
        }, new(Dyes.Wood * .85f, Brush: (place, _) =>
            Dyes.Wood * (.78f + .22f * Noise.Uneven(seed, (int)Floor((place.X + 1) * 15)))), Crease: 20),
        new(() => Ring(inner: .375f, outer: .430f, halfThickness: .024f).Append(Loft.Lathe(7, (.085f, .01f), (.078f, .030f), (.030f, .055f))),
            new(Dyes.Iron * .8f, Shine: .4f), Crease: 25))
    {
        MeshRotation = Matrix4x4.Identity,
    };

    private static Solid Ring(float inner, float outer, float halfThickness)
    {
        const int sides = 14;
        Vector3[] Slice(int i)
        {
            var (sin, cos) = SinCos(i * Tau / sides);
            Vector3 At(float radius, float z) => new(cos * radius, sin * radius, z - radius * radius * .35f);
            return [At(outer, -halfThickness), At(outer, halfThickness), At(inner, halfThickness), At(inner, -halfThickness)];
        }
        return Loft.Rings([.. Enumerable.Range(0, sides).Select(Slice)], closed: true);
    }

    /// <summary>Returns the curved board of a long shield, broadest near its top.</summary>
    /// <param name="width">Half of its greatest width.</param>
    /// <param name="lift">Metres by which it lies in front of the shield's iron board.</param>
    private static Drape Board(float width, float height, float lift) => (u, v) =>
    {
        var half = width * (v < .3f ? Sqrt(1 - Pow(1 - v / .3f, 2) * .55f) : Pow(1 - (v - .3f) / .7f, .72f));
        var across = (1 - u * 2) * Max(half, .012f);
        return new(height * (v - .42f), across, lift - across * across * .9f - .05f * Pow(v - .4f, 2));
    };

    /// <summary>Returns the paint's colour at a place, darker towards the edges like old paint.</summary>
    private static Vector3 FadedPaint(Vector3 dye, Vector3 place) =>
        dye * (1.08f - .5f * Math.Clamp(new Vector2(place.X * .7f, place.Y).Length(), 0, .6f));
}

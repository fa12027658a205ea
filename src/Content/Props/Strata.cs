using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Props;

/// <summary>
/// Layered rock: a few beds of different thickness, each set back from the one below, with worn edges, moss where rain stays and a dark
/// foot. It measures a metre in each direction, stands on y = 0 and is white, so that it takes the colour of its land.
/// </summary>
public static class Strata
{
    private const int Breaks = 7;

    private static readonly Vector3 Moss = new(.78f, .95f, .55f);

    /// <summary>A boulder in the open, tilted and sunk into the ground.</summary>
    public static Shape Boulder(int seed, int beds = 2)
    {
        Dice dice = new(seed);
        return new Shape().With(Lay(dice, beds, .24f, -.4f, isLedge: false), Matrix4x4.CreateRotationX(dice.Around(.2f))
            * Matrix4x4.CreateRotationZ(dice.Between(.1f, .3f)) * Matrix4x4.CreateRotationY(dice.Next() * Tau));
    }

    /// <summary>A piece of a rock wall, which shows its beds towards −z; its back lies in the land.</summary>
    public static Shape Ledge(int seed) => Lay(new(seed), 1 + seed % 2, .1f, 0, isLedge: true);

    /// <param name="back">Share of its width by which each bed is set back from the one below.</param>
    private static Shape Lay(Dice dice, int beds, float back, float foot, bool isLedge)
    {
        Shape shape = new();
        var taper = isLedge ? .05f : .22f;
        Span<Vector2> rim = stackalloc Vector2[Breaks], edge = stackalloc Vector2[Breaks];
        for (var i = 0; i < Breaks; i++)
        {
            var (sin, cos) = SinCos(Tau * (i + dice.Around(isLedge ? .3f : .42f)) / Breaks);
            rim[i] = (isLedge ? new Vector2(Squared(sin), Squared(-cos)) : new Vector2(sin, -cos)) * dice.Between(.4f, .54f);
        }
        var (slipSin, slipCos) = SinCos(dice.Next() * Tau);
        Vector2 slip = default;
        float low = foot, size = 1;
        for (var bed = 0; bed < beds; bed++)
        {
            // Beds are flush on one side and set back on the other, and each corner has broken differently.
            for (var i = 0; i < Breaks; i++) edge[i] = slip + rim[i] * (size * (bed == 0 ? 1 : dice.Between(.84f, 1.04f)));
            var isLast = bed == beds - 1;
            float high = isLast ? 1 : Max(low, 0) + (1 - Max(low, 0)) / (beds - bed) * dice.Between(.65f, 1.3f),
                worn = Min((high - low) * .3f, isLedge ? .09f : .16f);
            var stone = Vector3.One * dice.Between(.86f, 1.04f) * Vector3.Lerp(new(.96f, .99f, 1.03f), new(1.05f, .99f, .92f), dice.Next());
            Vector2 tilt = isLast ? new(dice.Around(.16f), dice.Around(.16f)) : default;
            var middle = new Vector3(slip.X, high, slip.Y);
            for (var i = 0; i < Breaks; i++)
            {
                Vector2 from = edge[i], to = edge[(i + 1) % Breaks];
                Vector3 top = On(from, .95f - taper, high), topTo = On(to, .95f - taper, high);
                Cover(top, topTo);
                if (isLedge && rim[i].Y + rim[(i + 1) % Breaks].Y > .42f) continue;
                var outward = new Vector3(from.X + to.X - 2 * slip.X, 0, from.Y + to.Y - 2 * slip.Y);
                var face = stone * dice.Between(.82f, 1.1f);
                Vector3 shoulder = On(from, 1, high - worn), shoulderTo = On(to, 1, high - worn);
                shape.Slab(On(from, 1 + taper, low), On(to, 1 + taper, low), shoulderTo, shoulder, outward, face * .94f,
                    face * (bed == 0 ? .45f : .62f));
                shape.Slab(shoulder, shoulderTo, topTo, top, outward + Vector3.UnitY, face * 1.1f, face * 1.02f);
            }
            low = high - worn * .5f;
            size *= 1 - back * dice.Between(.7f, 1.3f);
            slip = new Vector2(slipSin, slipCos) * ((1 - size) * .42f);

            Vector3 On(Vector2 corner, float share, float height)
            {
                var at = Vector2.Lerp(new(middle.X, middle.Z), corner, share);
                return new(at.X, height + (height > low ? Vector2.Dot(at, tilt) : 0), at.Y);
            }

            // Moss grows in the middle of the highest bed; on the others it grows at the foot of the bed above.
            void Cover(Vector3 from, Vector3 to)
            {
                var normal = Vector3.Normalize(Vector3.UnitY - new Vector3(tilt.X, 0, tilt.Y));
                int a = shape.Add(from, normal, stone * (isLast ? 1.07f : .86f)), b = shape.Add(to, normal, stone * (isLast ? 1.03f : .82f)),
                    c = shape.Add(middle, normal, stone * Moss * (isLast ? .98f : .62f));
                if (Vector3.Cross(to - from, middle - from).Y > 0) shape.Face(a, b, c);
                else shape.Face(a, c, b);
            }
        }
        return shape;

        // Makes the outline nearly straight along its sides, with broken corners.
        static float Squared(float part) => Sign(part) * Pow(Abs(part), .55f);
    }
}

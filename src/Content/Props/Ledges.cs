using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Props;

/// <summary>
/// What the sides of a gorge are made of, in its true size and with its length along z: rock that split along its level beds,
/// and the walls that people piled up from what fell.
/// </summary>
public static class Ledges
{
    /// <summary>How long a ledge and a piece of wall are, and how high the wall stands.</summary>
    public const float Length = 2.6f, WallHeight = 1.42f;

    private const int Breaks = 9;

    /// <summary>The same in every ledge, so that beds run on from one to the next.</summary>
    private static readonly float[] Beds = [.46f, .3f, .5f, .34f];

    /// <summary>Its beds show towards -x; nobody sees the plain back.</summary>
    public static Shape Rock(int seed)
    {
        Dice dice = new(seed);
        Span<float> ways = stackalloc float[Breaks];
        for (var i = 0; i < Breaks; i++) ways[i] = Tau * (i + dice.Around(.3f)) / Breaks;
        var rims = new Vector3[Beds.Length + 1][];
        for (int bed = 0, worn = 0; bed < rims.Length; bed++, worn++)
        {
            rims[bed] = new Vector3[Breaks];
            float back = worn * .085f + dice.Around(.045f), shift = dice.Around(.07f);
            for (var i = 0; i < Breaks; i++)
            {
                if (bed > 0 && IsBack(i))
                {
                    rims[bed][i] = rims[0][i];
                    continue;
                }
                var (sin, cos) = SinCos(ways[i]);
                var broken = dice.Around(.07f) - back;
                rims[bed][i] = new(Squared(cos) * (.9f + broken), 0, Squared(sin) * (Length / 2 + .08f + broken) + shift);
                // No bed hangs over the one below, or one would see into the rock from under it.
                if (bed > 0) rims[bed][i] *= Min(.955f * rims[bed - 1][i].Length() / rims[bed][i].Length(), 1);
            }
        }
        Shape shape = new();
        var low = 0f;
        for (var bed = 0; bed < Beds.Length; bed++)
        {
            var high = low + Beds[bed];
            var stone = Vector3.One * dice.Between(.84f, 1.04f) * Vector3.Lerp(new(.96f, .99f, 1.03f), new(1.05f, .99f, .92f), dice.Next());
            Vector3[] rim = rims[bed], above = rims[bed + 1];
            for (var i = 0; i < Breaks; i++)
            {
                var next = (i + 1) % Breaks;
                Vector3 from = rim[i], to = rim[next], outward = from + to, face = stone * dice.Between(.88f, 1.06f);
                Vector3 top = At(Worn(rim, i, .955f), high), topTo = At(Worn(rim, next, .955f), high);
                if (bed == 0) shape.Facet(from, to, default, -Vector3.UnitY, stone * .5f);
                if (bed == Beds.Length - 1) shape.Facet(top, topTo, new(0, high + .05f, 0), Vector3.UnitY, stone * dice.Between(.95f, 1.03f));
                if (IsBack(i) && IsBack(next))
                {
                    if (bed == Beds.Length - 1) shape.Slab(from, to, topTo, top, outward, face);
                    continue;
                }
                Vector3 edge = At(from, high - .045f), edgeTo = At(to, high - .045f);
                shape.Slab(At(Worn(rim, i, .975f), low), At(Worn(rim, next, .975f), low), edgeTo, edge, outward, face, face * .6f);
                shape.Slab(edge, edgeTo, topTo, top, outward + Vector3.UnitY, face * 1.1f);

                // Little light comes into the joint under the next bed.
                if (bed < Beds.Length - 1)
                    shape.Slab(At(Worn(above, i, .95f), high), At(Worn(above, next, .95f), high), topTo, top, Vector3.UnitY, stone, stone * .5f);
            }
            low = high;
        }
        return shape.Grounded(.3f, .62f);

        // Long sides that are nearly straight, with corners that broke off.
        static float Squared(float part) => Sign(part) * Pow(Abs(part), .5f);
        static bool IsBack(int corner) => corner is < 3 or > 6;
        static Vector3 Worn(Vector3[] rim, int corner, float share) => IsBack(corner) ? rim[corner] : rim[corner] * share;
        static Vector3 At(Vector3 place, float height) => place with { Y = height };
    }

    /// <summary>Flat stones laid dry, course on course, with slabs on top that throw a line of shade.</summary>
    public static Shape Wall(int seed)
    {
        Dice dice = new(seed);
        Shape shape = new();
        const float Half = Length / 2, Deep = .3f, Crown = WallHeight - .11f;
        shape.Block(Matrix4x4.Identity, new(-Deep + .07f, 0, -Half), new(Deep - .07f, Crown, Half), new(.42f), 0, .05f);
        for (float low = -.05f, high; low < Crown - .03f; low = high)
        {
            high = low + dice.Between(.16f, .29f);
            if (high > Crown - .1f) high = Crown;
            var batter = .07f * (1 - low / Crown);
            for (float from = -Half, to; from < Half; from = to)
            {
                to = from + dice.Between(.32f, .78f);
                if (to > Half - .18f) to = Half;
                Stone(new(-Deep - batter, low, from), new(Deep + batter, high, to), .018f);
            }
        }
        for (float from = -Half, to; from < Half; from = to)
        {
            to = from + dice.Between(.42f, .85f);
            if (to > Half - .3f) to = Half;
            Stone(new(-Deep - .09f, Crown, from), new(Deep + .09f, WallHeight + dice.Around(.025f), to), .03f);
        }
        return shape.Grounded(.3f);

        void Stone(Vector3 low, Vector3 high, float loose)
        {
            Vector3 middle = (low + high) / 2, half = (high - low) / 2 - new Vector3(0, .006f, .009f);
            var lies = Matrix4x4.CreateFromYawPitchRoll(dice.Around(loose * 2), dice.Around(loose), dice.Around(loose))
                * Matrix4x4.CreateTranslation(middle + new Vector3(dice.Around(loose), 0, 0));
            var tint = Vector3.One * dice.Between(.74f, 1.08f) * Vector3.Lerp(new(.95f, .99f, 1.04f), new(1.07f, .99f, .9f), dice.Next());
            shape.Block(lies, -half, half, tint, 0, .012f, .72f);
        }
    }

    /// <summary>A stone that a mason squared by eye, a metre each way.</summary>
    public static Shape Hewn(int seed)
    {
        Dice dice = new(seed);
        var tint = Vector3.One * dice.Between(.78f, 1.08f) * Vector3.Lerp(new(.95f, .99f, 1.04f), new(1.07f, .99f, .9f), dice.Next());
        Shape shape = new();
        shape.Block(
            Matrix4x4.CreateRotationZ(dice.Around(.03f)) * Matrix4x4.CreateRotationY(dice.Around(.03f)), new(-.5f), new(.5f), tint, .05f,
            dice.Between(0, .03f), .7f);
        return shape;
    }

    /// <summary>Flat stones that every wanderer added one to.</summary>
    public static Shape Cairn(int seed)
    {
        Dice dice = new(seed);
        Shape shape = new();
        float low = -.05f, wide = .62f;
        for (var stone = 0; stone < 8; stone++, wide *= .83f)
        {
            var high = dice.Between(.16f, .25f);
            shape.With(
                Props.Rock.Carve(seed + stone, 4, new(wide * 1.9f, high * 1.5f, wide * 1.6f), Vector3.One * dice.Between(.85f, 1.1f)),
                Matrix4x4.CreateRotationY(dice.Next() * Tau) * Matrix4x4.CreateTranslation(dice.Around(.05f), low, dice.Around(.05f)));
            low += high;
        }
        return shape;
    }
}

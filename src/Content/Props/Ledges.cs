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

    /// <summary>
    /// Flat stones laid dry, course on course, with slabs on top that throw a line of shade. Their faces show towards -x; behind them
    /// lies the terrace that the wall holds.
    /// </summary>
    public static Shape Wall(int seed)
    {
        Dice dice = new(seed);
        Shape shape = new();
        const float Half = Length / 2, Deep = .3f, Crown = WallHeight - .11f;
        shape.Slab(
            new(.09f - Deep, 0, -Half), new(.09f - Deep, 0, Half), new(.09f - Deep, Crown, Half), new(.09f - Deep, Crown, -Half), -Vector3.UnitX,
            new(.3f));
        for (float low = -.05f, high; low < Crown - .03f; low = high)
        {
            high = low + dice.Between(.16f, .29f);
            if (high > Crown - .1f) high = Crown;
            Course(low, high, -Deep - .07f * (1 - low / Crown), .32f, .78f, .018f);
        }
        Course(Crown, WallHeight, -Deep - .09f, .42f, .85f, .03f, crown: true);
        return shape.Grounded(.3f);

        void Course(float low, float high, float front, float shortest, float longest, float loose, bool crown = false)
        {
            for (float from = -Half, to; from < Half; from = to)
            {
                to = from + dice.Between(shortest, longest);
                if (to > Half - shortest * .6f) to = Half;
                Stone(new(front + dice.Around(loose), low, from), new(Deep, crown ? high + dice.Around(.025f) : high, to), loose, crown);
            }
        }

        // Light rolls over a face and its worn edges into the dark of the joint; the last stones of a row and those on top are whole.
        void Stone(Vector3 low, Vector3 high, float loose, bool crown)
        {
            const float worn = .022f, joint = .07f;
            var tint = Vector3.One * dice.Between(.74f, 1.08f) * Vector3.Lerp(new(.95f, .99f, 1.04f), new(1.07f, .99f, .9f), dice.Next());
            var first = shape.Corners.Length;
            Span<Vector3> behind = stackalloc Vector3[4];
            for (var corner = 0; corner < 4; corner++)
            {
                var (up, along) = (corner is 1 or 2, corner > 1);
                float y = up ? high.Y : low.Y, z = along ? high.Z : low.Z, rise = up ? 1 : -1, run = along ? 1 : -1;
                var whole = MathF.Abs(z) == Half;
                behind[corner] = new(whole ? Deep : low.X + joint, y, z);
                shape.Add(
                    new(low.X + dice.Around(loose * .6f), y - worn * rise, z - worn * run), Vector3.Normalize(new(-1, .3f * rise, .3f * run)),
                    tint * (up ? 1.04f : .86f));
                shape.Add(behind[corner], Vector3.Normalize(new(-.4f, rise, run)), tint * (whole ? .8f : .42f));
            }
            shape.Face(first, first + 6, first + 4, first + 2);
            for (var side = 0; side < 4; side++)
            {
                int here = first + side * 2, next = first + (side + 1) % 4 * 2;
                shape.Face(here, next, next + 1, here + 1);
            }
            if (crown)
                shape.Slab(
                    behind[1], behind[2], behind[2] with { X = Deep }, behind[1] with { X = Deep }, Vector3.UnitY, tint * 1.08f, tint);
        }
    }

    /// <summary>
    /// A stone that a mason squared by eye, a metre each way. It is worn round towards its front and back; where its sides touch
    /// others nobody sees an edge.
    /// </summary>
    public static Shape Hewn(int seed)
    {
        Dice dice = new(seed);
        var tint = Vector3.One * dice.Between(.78f, 1.08f) * Vector3.Lerp(new(.95f, .99f, 1.04f), new(1.07f, .99f, .9f), dice.Next());
        Shape shape = new();
        foreach (var (depth, worn, round) in (ReadOnlySpan<(float, float, float)>)[(-.5f, .045f, .3f), (0, 0, 3), (.5f, .045f, .3f)])
            for (var corner = 0; corner < 4; corner++)
            {
                float right = corner is 1 or 2 ? 1 : -1, up = corner > 1 ? 1 : -1;
                shape.Add(
                    new((.5f - worn) * right + dice.Around(.02f), (.5f - worn) * up + dice.Around(.015f), depth),
                    Vector3.Normalize(new(round * right, round * up, 2 * depth)), tint * (up > 0 ? 1.06f : .78f) * (depth == 0 ? .8f : 1));
            }
        shape.Sleeve(0, 3, 4);
        shape.Face(0, 3, 2, 1);
        shape.Face(8, 9, 10, 11);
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

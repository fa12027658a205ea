using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Props;

/// <summary>
/// The sides of a gorge, in their true size and with their length along z: rock that split along its level layers, and dry walls built
/// from the fallen stones.
/// </summary>
public static class Ledges
{
    /// <summary>Length of a ledge and of a piece of wall, in metres.</summary>
    public const float Length = 2.6f;

    /// <summary>Height of a piece of wall, in metres.</summary>
    public const float WallHeight = 1.42f;

    /// <summary>Metres that the broken ends of a ledge reach beyond its length.</summary>
    public const float Broken = .3f;

    /// <summary>Usual height of a ledge, in metres.</summary>
    private const float RockHeight = 1.6f;

    /// <summary>Metres that a ledge reaches to the front and to the back of its middle.</summary>
    private const float RockDepth = .9f;

    /// <summary>
    /// A ledge of rock that frost has split into columns of blocks. Each block is set back a little further than the one below, and no
    /// column is as high as its neighbour. The front faces -x.
    /// </summary>
    public static Shape Rock(int seed)
    {
        Dice dice = new(seed);
        Shape shape = new();
        const float Half = Length / 2 + .05f;
        for (float from = -Half, to; from < Half; from = to)
        {
            to = from + dice.Between(.5f, 1.25f);
            if (to > Half - .4f) to = Half;
            float top = RockHeight + dice.Around(.16f), front = -RockDepth + dice.Around(.12f), back = RockDepth - dice.Next() * .2f;
            var longer = Broken;
            for (float low = 0, high; low < top; low = high)
            {
                high = low + dice.Between(.34f, .8f);
                if (high > top - .28f) high = top;
                var face = front + .06f + dice.Next() * .09f;
                longer = Max(longer - .2f * (high - low), 0);
                Block(new(face, low, from == -Half ? from - longer : from), new(back, high, to == Half ? to + longer : to), high == top);
                front = face + .12f;
            }
        }
        return shape.DarkenedBelow(height: .3f, dark: .62f);

        void Block(Vector3 low, Vector3 high, bool isLast)
        {
            const float worn = .05f;
            var stone = Vector3.One * dice.Between(.84f, 1.06f) * Vector3.Lerp(new(.96f, .99f, 1.03f), new(1.05f, .99f, .92f), dice.Next());

            // A block's front leans back and is slightly askew; its worn upper edge catches the light.
            float nearX = low.X - dice.Next() * .05f, farX = low.X - dice.Next() * .05f, tilt = dice.Around(.035f), lean = dice.Between(.02f, .06f);
            Vector3 foot = new(nearX, low.Y - .06f, low.Z), footTo = new(farX, low.Y - .06f, high.Z);
            Vector3 edge = new(nearX + lean, high.Y - worn + tilt, low.Z), edgeTo = new(farX + lean, high.Y - worn - tilt, high.Z);
            Vector3 crest = edge + new Vector3(worn, worn, 0), crestTo = edgeTo + new Vector3(worn, worn, 0);
            Vector3 behind = crest with { X = high.X }, behindTo = crestTo with { X = high.X };
            shape.Slab(foot, footTo, edgeTo, edge, -Vector3.UnitX, stone, stone * .58f);
            shape.Slab(edge, edgeTo, crestTo, crest, Vector3.UnitY - Vector3.UnitX, stone * 1.12f);
            shape.Slab(behind, behindTo, crestTo, crest, Vector3.UnitY, stone * 1.02f, stone * (isLast ? 1 : .45f));
            shape.Slab(foot, foot with { X = high.X }, behind, crest, -Vector3.UnitZ, stone * .9f, stone * .5f);
            shape.Slab(footTo, footTo with { X = high.X }, behindTo, crestTo, Vector3.UnitZ, stone * .94f, stone * .5f);
            // Closes the ends, since the inside would otherwise show where the neighbouring column stands further back.
            shape.Facet(foot, edge, crest, -Vector3.UnitZ, stone * .7f);
            shape.Facet(footTo, edgeTo, crestTo, Vector3.UnitZ, stone * .72f);
            if (isLast)
                shape.Slab(
                    new(high.X, 0, low.Z), new(high.X, 0, high.Z), behindTo, behind, Vector3.UnitX, stone * .95f, stone * .7f);
        }
    }

    /// <summary>
    /// A dry wall of flat stones in courses, with slabs on top that throw a line of shade. The front faces -x; behind it lies the
    /// terrace that the wall holds.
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
        return shape.DarkenedBelow(.3f);

        void Course(float low, float high, float front, float shortest, float longest, float unevenness, bool crown = false)
        {
            for (float from = -Half, to; from < Half; from = to)
            {
                to = from + dice.Between(shortest, longest);
                if (to > Half - shortest * .6f) to = Half;
                Stone(new(front + dice.Around(unevenness), low, from), new(Deep, crown ? high + dice.Around(.025f) : high, to), unevenness, crown);
            }
        }

        // Adds a stone whose front darkens over its worn edges into the joint. The last stones of a row, and those on top, have whole
        // sides.
        void Stone(Vector3 low, Vector3 high, float unevenness, bool crown)
        {
            const float worn = .022f, joint = .07f;
            var tint = Tint(dice, darkest: .74f);
            var first = shape.Vertices.Length;
            Span<Vector3> behind = stackalloc Vector3[4];
            for (var corner = 0; corner < 4; corner++)
            {
                var (up, along) = (corner is 1 or 2, corner > 1);
                float y = up ? high.Y : low.Y, z = along ? high.Z : low.Z, rise = up ? 1 : -1, run = along ? 1 : -1;
                var whole = MathF.Abs(z) == Half;
                behind[corner] = new(whole && !crown ? Deep : low.X + joint, y, z);
                shape.Add(
                    new(low.X + dice.Around(unevenness * .6f), y - worn * rise, z - worn * run), Vector3.Normalize(new(-1, .3f * rise, .3f * run)),
                    tint * (up ? 1.04f : .86f));
                shape.Add(behind[corner], Vector3.Normalize(new(-.4f, rise, run)), tint * (whole ? .8f : .42f));
            }
            shape.Face(first, first + 6, first + 4, first + 2);
            for (var side = 0; side < 4; side++)
            {
                int here = first + side * 2, next = first + (side + 1) % 4 * 2;
                shape.Face(here, next, next + 1, here + 1);
            }
            if (!crown) return;
            Vector3 back = behind[1] with { X = Deep }, backTo = behind[2] with { X = Deep };
            shape.Slab(behind[1], behind[2], backTo, back, Vector3.UnitY, tint * 1.08f, tint);
            // Its sides show at the ends of the wall, and where the stone beside it is lower.
            shape.Slab(behind[0], behind[1], back, behind[0] with { X = Deep }, -Vector3.UnitZ, tint * .8f);
            shape.Slab(behind[3], behind[2], backTo, behind[3] with { X = Deep }, Vector3.UnitZ, tint * .8f);
        }
    }

    /// <summary>
    /// A roughly squared stone, a metre in each direction. Its front and back are worn round; its sides aren't, since they touch other
    /// stones.
    /// </summary>
    public static Shape Hewn(int seed)
    {
        Dice dice = new(seed);
        var tint = Tint(dice, darkest: .78f);
        Shape shape = new();
        foreach (var (depth, worn, roundness) in (ReadOnlySpan<(float, float, float)>)[(-.5f, .045f, .3f), (0, 0, 3), (.5f, .045f, .3f)])
            for (var corner = 0; corner < 4; corner++)
            {
                float right = corner is 1 or 2 ? 1 : -1, up = corner > 1 ? 1 : -1;
                shape.Add(
                    new((.5f - worn) * right + dice.Around(.02f), (.5f - worn) * up + dice.Around(.015f), depth),
                    Vector3.Normalize(new(roundness * right, roundness * up, 2 * depth)), tint * (up > 0 ? 1.06f : .78f) * (depth == 0 ? .8f : 1));
            }
        shape.Tube(first: 0, rings: 3, sides: 4);
        shape.Face(0, 3, 2, 1);
        shape.Face(8, 9, 10, 11);
        return shape;
    }

    /// <summary>A cairn of flat stones from a river.</summary>
    public static Shape Cairn(int seed)
    {
        Dice dice = new(seed);
        Shape shape = new();
        float low = -.06f, radius = .66f;
        for (var stone = 0; stone < 7; stone++, radius *= dice.Between(.76f, .88f))
        {
            var height = radius * dice.Between(.46f, .62f);
            var tint = Tint(dice, darkest: .8f);
            var frame = Matrix4x4.CreateScale(1, 1, dice.Between(.7f, .95f))
                * Matrix4x4.CreateFromYawPitchRoll(dice.Next() * Tau, dice.Around(.09f), dice.Around(.09f))
                * Matrix4x4.CreateTranslation(dice.Around(.05f), low, dice.Around(.05f));
            shape.Lathe(
                frame, 7, new(0, radius * .62f, tint * .45f), new(height * .28f, radius * .94f, tint * .75f), new(height * .68f, radius * .96f, tint),
                new(height * .96f, radius * .6f, tint * 1.08f), new(height, 0, tint * 1.08f));
            low += height * .94f;
        }
        return shape;
    }

    /// <summary>Returns how light a fallen stone is, and whether it is more bluish or brownish.</summary>
    private static Vector3 Tint(Dice dice, float darkest) =>
        Vector3.One * dice.Between(darkest, 1.08f) * Vector3.Lerp(new(.95f, .99f, 1.04f), new(1.07f, .99f, .9f), dice.Next());
}

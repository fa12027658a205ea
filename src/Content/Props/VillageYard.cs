/*
 * Builds yard props from blocks, lathes, slabs and single facets, in metres with the ground near y
 * = 0. Haystack, Cart, Woodpile and Rugs each return a new Shape about their own origin, whereas
 * Fence adds to the caller's Shape and follows the heights of the land. Cart also squeezes a
 * Haystack into its bed. Random variation comes from a Dice made within the call, seeded by an
 * argument or, for Cart, by a constant; Rugs uses none. The methods share only fixed colours and
 * the rope outline, so they can be called in any order.
 */
using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static Content.Props.Matrices;
using static Content.Props.VillageHouse;

namespace Content.Props;

/// <summary>Haystacks, woodpiles and other things in the yards between houses.</summary>
public static class VillageYard
{
    private static readonly Vector3 Straw = new(.7f, .56f, .3f), Cut = new(.62f, .5f, .34f), Wool = new(.33f, .165f, .155f),
        Felt = new(.24f, .225f, .23f), Trim = new(.62f, .53f, .38f);

    /// <summary>Outline of a rope over a haystack: metres outwards and up.</summary>
    private static readonly Vector2[] Rope = [new(.1f, 2.66f), new(.92f, 2.04f), new(1.34f, 1.5f), new(1.56f, .95f), new(1.54f, .7f)];

    /// <summary>Hay piled around a pole, more than two metres high, tied down by ropes with stones at their ends.</summary>
    public static Shape Haystack(int seed)
    {
        Shape shape = new();
        Dice dice = new(seed);
        const int sides = 12, tufts = 110;
        ReadOnlySpan<(float Height, float Radius, float Light)> rings =
            [(-.3f, 1.15f, .5f), (.3f, 1.36f, .74f), (.95f, 1.45f, .94f), (1.5f, 1.24f, 1), (2, .84f, 1.05f), (2.4f, .36f, 1.1f),
                (2.6f, .04f, 1.12f)];
        // Tube is told only the first index and the counts, so the rings must be added one after
        // another, with 12 vertices each and nothing in between.
        var first = shape.Vertices.Length;
        foreach (var (height, radius, light) in rings)
            for (var side = 0; side < sides; side++)
            {
                var (sin, cos) = MathF.SinCos(MathF.Tau * side / sides);
                // The widest ring may grow to 1.45 × 1.06 = 1.54 m, just inside the rope's 1.56 at
                // that height. Wider hay needs a wider Rope, or it swallows the ropes.
                var ringRadius = radius * dice.Between(.94f, 1.06f);
                // The normal tilts further up with height: almost level at the foot, and about 45°
                // at the top ring.
                shape.Add(new(sin * ringRadius, height + dice.Around(.07f), cos * ringRadius), Vector3.Normalize(new(sin, .1f + height * .35f, cos)),
                    Straw * light * dice.Between(.9f, 1.06f));
            }
        shape.Tube(first, rings.Length, sides);
        for (var tuft = 0; tuft < tufts; tuft++)
        {
            // The whole part picks a ring and the fraction a place between it and the next: 2.5
            // gives height 1.225 and radius 1.345. The limit of 5.4 keeps the second index at 6,
            // the last ring, so it must change along with the number of rings.
            var ringPosition = dice.Between(.3f, 5.4f);
            var (low, top) = (rings[(int)ringPosition], rings[(int)ringPosition + 1]);
            float radius = float.Lerp(low.Radius, top.Radius, ringPosition % 1), height = float.Lerp(low.Height, top.Height, ringPosition % 1),
                halfWidth = dice.Between(.06f, .13f);
            var frame = Turned(dice.Next() * MathF.Tau);
            // A tuft is one triangle whose upper corners lie near the hay's surface, while the
            // third hangs 25 to 42 cm lower and sticks out.
            shape.Facet(On(-halfWidth, 0, 0), On(halfWidth, .03f, 0), On(dice.Around(.08f), dice.Between(-.42f, -.25f), dice.Between(.1f, .2f)),
                On(0, .5f, 1) - On(0, 0, 0),
                Straw * float.Lerp(low.Light, top.Light, ringPosition % 1) * dice.Between(.82f, 1.2f));

            // Takes offsets from this tuft's place on the surface. The 2 cm subtracted sink its
            // upper corners into the hay, so that it seems to grow out of it.
            Vector3 On(float aside, float above, float protrusion) =>
                Vector3.Transform(new(aside, height + above, radius + protrusion - .02f), frame);
        }
        shape.Block(Rolled(.05f), new(-.04f, 2.2f, -.04f), new(.04f, 3.2f, .04f), Beam * 1.2f, bevel: .015f);
        for (var rope = 0; rope < 4; rope++)
        {
            var frame = Turned(rope * MathF.PI / 2 + .4f);
            // Five outline points make four strips, each 6 cm wide.
            for (var part = 0; part + 1 < Rope.Length; part++)
                shape.Slab(At(part, -.03f), At(part, .03f), At(part + 1, .03f), At(part + 1, -.03f), Vector3.TransformNormal(new(0, .5f, 1), frame),
                    Beam * 1.1f);
            // The stone encloses the lower end of the rope, at 1.54 m out and .7 m up, so it must
            // move with the last point of Rope.
            shape.Block(frame, new(-.12f, .5f, 1.45f), new(.12f, .72f, 1.64f), Stonework.Stone * .9f, .05f);

            Vector3 At(int part, float aside) => Vector3.Transform(new(aside, Rope[part].Y, Rope[part].X), frame);
        }
        return shape;
    }

    /// <summary>A cart with two high wheels that rests on its shaft, half full of hay.</summary>
    public static Shape Cart()
    {
        Shape shape = new();
        Dice dice = new(8);
        // Whatever is multiplied by this frame tilts with the cart. The wheels are not, so they
        // stay upright.
        var bed = Pitched(.16f) * Moved(0, .78f, 0);
        for (var plank = 0; plank < 5; plank++)
            shape.Block(bed, new(-.7f + plank * .28f, -.04f, -1.1f), new(-.44f + plank * .28f, .03f, 1.1f), Beam * dice.Between(1, 1.35f), .015f);
        foreach (var side in (ReadOnlySpan<float>)[-.72f, .72f])
        {
            shape.Block(bed, new(side - .035f, .34f, -1.15f), new(side + .035f, .42f, 1.15f), Beam * 1.25f, .015f);
            // Steps of .5 are exact in floating point, so the loop does reach 1 and sets five
            // posts.
            for (var post = -1f; post <= 1; post += .5f)
                shape.Block(bed, new(side - .03f, 0, post - .03f), new(side + .03f, .36f, post + .03f), Beam * 1.1f, .012f);
            shape.Block(bed, new(side * .6f - .045f, -.1f, -2.7f), new(side * .6f + .045f, -.02f, -1), Beam * 1.2f, .02f);
            // The lathe's axis is turned to lie across the cart. With the hub at .7 m and a radius
            // of .72, the wheel sinks 2 cm into the ground.
            var hub = Rolled(-MathF.PI / 2) * Moved(side * 1.28f, .7f, .1f);
            // The outline returns to its first ring, which makes a closed rim with an open middle.
            shape.Lathe(hub, 14, new(Height: -.04f, Radius: .6f, Beam), new(-.04f, .72f, Beam * 1.2f), new(.04f, .72f, Beam * 1.2f),
                new(.04f, .6f, Beam), new(-.04f, .6f, Beam));
            shape.Lathe(hub, 7, new(-.13f, .02f, Beam), new(-.12f, .11f, Beam), new(.12f, .11f, Beam * 1.2f), new(.13f, .01f, Beam * 1.3f));
            // Each bar runs through the hub to both sides, so four of them, 45° apart, look like
            // eight spokes. At .62 m their ends reach into the rim, whose inner radius is .6.
            for (var spoke = 0; spoke < 4; spoke++)
                shape.Block(Turned(spoke * MathF.PI / 4) * hub, new(-.03f, -.03f, -.62f), new(.03f, .03f, .62f), Beam * 1.15f, .01f);
        }
        // The scale fits the stack to the bed: its 1.45 m radius becomes .64 aside, within the
        // sides at .72, and .99 along.
        return shape.With(Haystack(40), Sized(.44f, .26f, .68f) * Moved(0, .04f, .1f) * bed);
    }

    /// <summary>A pile of split logs between two stakes, to be put against a wall.</summary>
    public static Shape Woodpile(int seed, float width = 2.2f)
    {
        Shape shape = new();
        Dice dice = new(seed);
        // Odd rows shift by .11 m, about half the distance between logs, so they rest in the gaps
        // below. A width of zero leaves only the stakes.
        for (var row = 0; row < 5; row++)
            for (var x = -width / 2 + row % 2 * .11f; x < width / 2; x += .23f)
            {
                var log = Pitched(-MathF.PI / 2) * Moved(x + dice.Around(.02f), .12f + row * .2f, dice.Around(.05f));
                var bark = Beam * dice.Between(.75f, 1.1f);
                // Rings 1 mm apart switch sharply from bark to cut wood. Only this end is closed;
                // the other has no cap and belongs against the wall.
                shape.Lathe(log, 5, new(-.3f, .11f, bark), new(.3f, .11f, bark), new(.301f, .1f, Cut * dice.Between(.8f, 1.1f)),
                    new(.31f, .001f, Cut));
            }
        foreach (var side in (ReadOnlySpan<float>)[-width / 2 - .15f, width / 2 + .15f])
            shape.Block(Matrix4x4.Identity, new(side - .05f, -.3f, -.06f), new(side + .05f, 1.3f, .06f), Beam, .015f);
        return shape;
    }

    /// <summary>Rugs that hang on a pole between two stakes.</summary>
    public static Shape Rugs()
    {
        Shape shape = new();
        foreach (var side in (ReadOnlySpan<float>)[-1.7f, 1.7f])
            shape.Block(Rolled(-side * .03f), new(side - .05f, -.3f, -.05f), new(side + .05f, 1.85f, .05f), Beam, .015f);
        shape.Block(Matrix4x4.Identity, new(-1.85f, 1.72f, -.035f), new(1.85f, 1.79f, .035f), Beam * 1.2f, .015f);
        foreach (var (middle, halfWidth, low, wool, trim) in (ReadOnlySpan<(float, float, float, Vector3, Vector3)>)[(-.82f, .66f, .55f, Wool, Trim),
            (.62f, .8f, .4f, Felt, Trim * .8f)])
            foreach (var face in (ReadOnlySpan<float>)[-1, 1])
                for (var stripe = 0; stripe < 12; stripe++)
                {
                    // For the first rug a stripe is (1.8 − .55) / 12 = .104 m high, so stripe 2
                    // spans 1.59 down to 1.49.
                    float top = float.Lerp(1.8f, low, stripe / 12f), under = float.Lerp(1.8f, low, (stripe + 1) / 12f);
                    shape.Slab(At(-halfWidth, under), At(halfWidth, under), At(halfWidth, top), At(-halfWidth, top), new(0, 0, face),
                        stripe is 2 or 8 or 10 ? trim : wool, stripe is 2 or 8 or 10 ? trim : wool * .92f);

                    // The two halves spread as they fall: 5 cm from the middle at the top, which
                    // clears the pole's 3.5 cm, and 13.75 cm at a lower edge of .55.
                    Vector3 At(float x, float y) => new(middle + x, y, face * (.05f + (1.8f - y) * .07f));
                }
        return shape;
    }

    /// <summary>Adds a fence of rails along a line over the land.</summary>
    public static void Fence(Shape shape, int seed, Func<float, float, float> land, params ReadOnlySpan<Vector2> line)
    {
        Dice dice = new(seed);
        for (var part = 0; part + 1 < line.Length; part++)
        {
            // Spans come close to 1.7 m: a 6 m part gives 3.53, so four spans of 1.5 m. The
            // minimum of one keeps a short part from losing its rails.
            var posts = (int)MathF.Max(1, MathF.Round(Vector2.Distance(line[part], line[part + 1]) / 1.7f));
            for (var post = 0; post < posts; post++)
            {
                // The next post's place is computed just as the following pass computes its own,
                // so rails meet at the posts. Each pass sets only the post at its start, which
                // avoids doubled posts at corners.
                Vector3 here = On(Vector2.Lerp(line[part], line[part + 1], (float)post / posts)),
                    next = On(Vector2.Lerp(line[part], line[part + 1], (post + 1f) / posts));
                shape.Block(Rolled(dice.Around(.07f)) * Moved(here), new(-.06f, -.3f, -.06f), new(.06f, dice.Between(1, 1.25f), .06f),
                    Beam * dice.Between(.9f, 1.25f), .02f);
                foreach (var height in (ReadOnlySpan<float>)[.4f, .82f])
                    Rail(here + Vector3.UnitY * (height + dice.Around(.06f)), next + Vector3.UnitY * (height + dice.Around(.06f)));
            }
        }

        // The line is a plan seen from above: its Y is the world's z, and land supplies the
        // height.
        Vector3 On(Vector2 at) => new(at.X, land(at.X, at.Y), at.Y);

        void Rail(Vector3 from, Vector3 to)
        {
            // The ends must differ in x or z. For a vertical rail the cross product is zero, and
            // normalising it gives NaN.
            Vector3 along = to - from, sideways = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, along)),
                up = Vector3.Normalize(Vector3.Cross(along, sideways));
            // In this frame z runs along the rail from 0 to 1, which stretches it to its length.
            Matrix4x4 frame = new(sideways.X, sideways.Y, sideways.Z, 0, up.X, up.Y, up.Z, 0, along.X, along.Y, along.Z, 0, from.X, from.Y, from.Z,
                1);
            // The rail overshoots each end by 8 % of its length, 12 cm for a span of 1.5 m, so
            // neighbouring rails overlap at the post.
            shape.Block(frame, new(-.035f, -.045f, -.08f), new(.035f, .045f, 1.08f), Beam * dice.Between(1, 1.35f), .012f);
        }
    }
}

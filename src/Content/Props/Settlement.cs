/*
 * Builds props in metres with y = 0 as the ground, each as a new shape. Wreck, Tent and Banner
 * join their timbers through Beam, while Menhir reshapes a stone from Rock.Carve. Tent and Menhir
 * vary with their seed; Wreck and Banner are fixed by the numbers written here.
 */
using System.Numerics;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Props;

/// <summary>Tents, banners and stones around an arena, and the ruins that a fire left.</summary>
public static class Settlement
{
    private static readonly Vector3 Wood = new(.42f, .33f, .25f), Felt = new(.46f, .41f, .35f), Trim = new(.35f, .16f, .165f),
        Stone = new(.55f, .52f, .47f);

    /// <summary>The timbers of a burnt house: lower end, upper end and thickness, in metres from its middle.</summary>
    private static readonly (Vector3 From, Vector3 To, float Thick)[] Timbers =
    [
        (new(-2, -.2f, -1.6f), new(-2.05f, 2.7f, -1.6f), .16f), (new(2, -.2f, -1.6f), new(2.1f, 1.9f, -1.7f), .16f),
        (new(-2, -.2f, 1.6f), new(-1.9f, 2.9f, 1.65f), .17f), (new(2, -.2f, 1.6f), new(2, 2.5f, 1.6f), .15f),
        (new(-2.3f, 2.6f, -1.6f), new(-1.8f, 2.75f, 1.95f), .12f), (new(-2.2f, 2.8f, 1.65f), new(2.4f, 2.35f, 1.6f), .13f),
        (new(-1.9f, 2.65f, -1.6f), new(1.2f, .1f, -1.2f), .11f), (new(.2f, 0, .6f), new(-.9f, 3.5f, .1f), .1f),
        (new(1.4f, 0, -.4f), new(-.4f, 1.5f, 1.5f), .1f), (new(-3, .05f, .9f), new(-.4f, .3f, -.7f), .12f),
        (new(.4f, .1f, 2.6f), new(2.9f, .2f, .9f), .11f), (new(2.8f, .1f, -2.3f), new(.9f, .35f, -.4f), .12f),
    ];

    /// <summary>
    /// Joins the burnt timbers into one shape. The posts start .2 m under the ground, so that their
    /// feet don't show.
    /// </summary>
    public static Shape Wreck()
    {
        Shape shape = new();
        // The third number of a timber is half its thickness: .16 gives a beam .32 m wide.
        foreach (var (from, to, halfThickness) in Timbers) Beam(shape, from, to, halfThickness, Wood);
        return shape;
    }

    /// <summary>A felt tent of the moor, three metres across, with its poles through the top.</summary>
    public static Shape Tent(int seed)
    {
        Shape shape = new();
        Dice dice = new(seed);
        const int sides = 9;
        ReadOnlySpan<(float Height, float Radius, float Light)> rings = [
            (-.05f, 1.62f, .5f), (.16f, 1.6f, .8f), (1.15f, 1.22f, .95f), (2.05f, .62f, 1.05f), (2.6f, .14f, 1.1f)];
        // Tube gets only this first index and the two counts, so the vertices must follow it ring
        // by ring, nine to each, with nothing added in between. Side s of ring r is then first + r
        // * 9 + s.
        var first = shape.Vertices.Length;
        foreach (var (height, radius, light) in rings)
            for (var side = 0; side < sides; side++)
            {
                // Felt hangs in between the poles.
                var (sin, cos) = MathF.SinCos(side * MathF.Tau / sides);
                Vector3 outward = new(sin, 0, cos);
                // Only the ring at 1.15 m falls in this range and gets the trim's colour.
                var band = height is > 1 and < 1.3f ? Trim : Felt;
                shape.Add(outward * radius * dice.Between(.95f, 1.04f) + Vector3.UnitY * height,
                    Vector3.Normalize(outward + Vector3.UnitY * .55f), band * light * (side % 2 == 0 ? .94f : 1.04f));
            }
        shape.Tube(first, rings.Length, sides);
        for (var pole = 0; pole < 5; pole++)
        {
            // The step of 1.257 is a fifth of a turn. Each pole starts .1 m on the far side of the
            // axis and ends .4 m on the near one, so it crosses the axis at about 2.47 m and
            // passes through the top ring, .14 m wide from the axis, before it spreads.
            var (sin, cos) = MathF.SinCos(pole * 1.257f);
            Beam(shape, new(-sin * .1f, 2.3f, -cos * .1f), new(sin * .4f, 3.15f + dice.Around(.1f), cos * .4f), .035f,
                Wood * .8f);
        }
        var door = new Vector3(0, 0, 1.5f);
        // The door is no hole but a dark triangle along the felt on the +z side; it leans back .56
        // m over its height of 1.5 m, as the tent does.
        shape.Facet(door + new Vector3(-.42f, 0, .14f), door + new Vector3(.42f, 0, .14f), door + new Vector3(0, 1.5f, -.42f),
            Vector3.UnitZ, new(.13f, .1f, .09f));
        return shape;
    }

    /// <summary>A long cloth on a pole, 3.6 m high.</summary>
    public static Shape Banner()
    {
        Shape shape = new();
        Beam(shape, new(0, -.2f, 0), new(0, 3.7f, 0), .055f, Wood);
        Beam(shape, new(-.08f, 3.45f, 0), new(.86f, 3.45f, 0), .035f, Wood * .9f);
        const int parts = 5;
        for (var part = 0; part < parts; part++)
        {
            // The lower edge of a part uses the sine that the next part uses for its upper one, so
            // the cloth bends without gaps. Five parts of .42 m reach from 3.42 down to 1.32 m.
            float top = 3.42f - part * .42f, bottom = top - .42f, belly = MathF.Sin(part * .9f) * .05f,
                next = MathF.Sin((part + 1) * .9f) * .05f;
            var cloth = part == 3 ? new Vector3(.62f, .5f, .3f) : Trim * (1.1f - .06f * part);
            // The same corners are laid twice with opposite directions, one for each face of the
            // cloth. The last part is .3 m narrower at its lower edge, which cuts the end aslant.
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
                shape.Slab(new(.08f, bottom, next), new(.8f - (part == 4 ? .3f : 0), bottom, next * 1.6f),
                    new(.8f, top, belly * 1.6f), new(.08f, top, belly), Vector3.UnitZ * side, cloth, cloth * .86f);
        }
        return shape;
    }

    /// <summary>A standing stone, twice as tall as a man.</summary>
    public static Shape Menhir(int seed)
    {
        var shape = Rock.Carve(seed, 7, new(.95f, 3.4f, .62f), Stone);
        // New dice from the same seed keep the lean independent of how many draws the carving
        // took. The stone leans about its origin first and is sunk afterwards.
        return new Shape().With(shape, Matrix4x4.CreateRotationZ(new Dice(seed).Around(.09f))
            * Matrix4x4.CreateTranslation(0, -.2f, 0));
    }

    /// <summary>Adds a squared timber between two places.</summary>
    private static void Beam(Shape shape, Vector3 from, Vector3 to, float halfThickness, Vector3 colour)
    {
        // The two ends must differ, since a beam without length has no direction.
        var along = to - from;
        // CreateWorld needs an up direction that isn't parallel to the beam. Within about 26
        // degrees of upright x serves instead: the banner's pole takes x, its crossbar y.
        var up = MathF.Abs(along.Y) > along.Length() * .9f ? Vector3.UnitX : Vector3.UnitY;
        // The block is built upwards from y = 0. The first turn lays y onto z, and CreateWorld
        // points z along the beam because it is given the opposite as forward; the block thus runs
        // exactly from one end to the other.
        var timber = Matrix4x4.CreateRotationX(MathF.PI / 2) * Matrix4x4.CreateWorld(from, -along, up);
        shape.Block(timber, new(-halfThickness, 0, -halfThickness), new(halfThickness, along.Length(), halfThickness), colour, halfThickness * .3f);
    }
}

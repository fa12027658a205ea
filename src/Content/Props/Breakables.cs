using System.Numerics;
using Content.Shaping;
using Engine.Numerics;
using static Content.Props.Matrices;

namespace Content.Props;

/// <summary>
/// Things in a yard that burst under a blow, and the pieces that fly from them. Whole things stand on their origin; pieces have it in
/// their middle, and are as large as the part that they were.
/// </summary>
public static class Breakables
{
    private const int Staves = 12;

    private static readonly Vector3 Oak = new(.5f, .375f, .255f), Tarred = new(.36f, .275f, .205f), Pine = new(.55f, .445f, .325f),
        Grey = new(.6f, .52f, .42f), Iron = new(.235f, .215f, .205f), Fired = new(.64f, .405f, .27f), Slip = new(.76f, .64f, .47f),
        Soot = new(.3f, .2f, .155f);

    /// <summary>Radius and height of a barrel's outline, from its foot upwards.</summary>
    private static readonly Vector2[] Belly = [new(.315f, 0), new(.352f, .2f), new(.372f, .47f), new(.352f, .74f), new(.315f, .95f)];

    private static readonly Ring[] Band =
        [new(Height: -.034f, Radius: .345f, Iron * .5f), new(-.03f, .371f, Iron * .8f), new(.03f, .373f, Iron * 1.2f),
        new(.034f, .345f, Iron * 1.5f)];

    private static readonly Ring[] Pot =
    [
        new(0, .16f, Fired * .5f), new(.13f, .245f, Fired * .85f), new(.29f, .285f, Fired), new(.37f, .282f, Fired * 1.04f),
        new(.375f, .283f, Slip), new(.415f, .273f, Slip), new(.42f, .272f, Soot), new(.445f, .262f, Soot), new(.45f, .26f, Fired * 1.06f),
        new(.56f, .19f, Fired * 1.1f), new(.64f, .128f, Fired * .95f), new(.7f, .13f, Fired), new(.745f, .172f, Slip * 1.02f),
        new(.765f, .165f, Slip * 1.05f), new(.75f, .125f, Fired * .5f), new(.655f, .005f, Soot * .35f),
    ];

    /// <summary>A barrel of twelve staves with two hoops, 95 cm high.</summary>
    public static Shape Barrel()
    {
        Shape shape = new();
        Dice dice = new(21);
        for (var stave = 0; stave < Staves; stave++)
            Bent(shape, Turned(MathF.Tau * stave / Staves), 1.04f * MathF.PI / Staves, dice.Around(.005f), Oak * dice.Between(.84f, 1.14f));

        // The lid lies a little below the rim.
        shape.Lathe(Matrix4x4.Identity, Staves, new(.945f, .318f, Oak * 1.15f), new(.95f, .283f, Oak * 1.1f), new(.9f, .28f, Oak * .5f),
            new(.899f, .004f, Oak * .4f));
        for (var board = 0; board < 4; board++)
        {
            float from = -.272f + board * .137f, to = from + .13f, fromHalf = HalfChord(from), toHalf = HalfChord(to);
            shape.Slab(new(from, .908f, -fromHalf), new(to, .908f, -toHalf), new(to, .908f, toHalf), new(from, .908f, fromHalf), Vector3.UnitY,
                Oak * dice.Between(.78f, .98f));
        }
        return shape.With(Hoop(isLoose: false), Moved(0, .2f, 0)).With(Hoop(isLoose: false), Moved(0, .74f, 0));

        // Returns half the length of a board on the round lid, which has a radius of 28 cm.
        static float HalfChord(float across) => MathF.Sqrt(MathF.Max(.0784f - across * across, .0004f));
    }

    /// <summary>One stave of a burst barrel, whose outer side faces z.</summary>
    public static Shape Stave()
    {
        Shape shape = new();
        var middle = Moved(0, -.475f, -.36f);
        Bent(shape, middle, halfAngle: .29f, protrusion: 0, Oak);
        shape.Block(middle, new(-.09f, .02f, .295f), new(.09f, .93f, .33f), Oak * .85f, bevel: .012f);
        return shape;
    }

    /// <summary>An iron hoop, with its middle at the origin.</summary>
    /// <param name="isLoose">Whether it lies alone, so that its inside can be seen.</param>
    public static Shape Hoop(bool isLoose)
    {
        Shape shape = new();
        shape.Lathe(Matrix4x4.Identity, Staves, isLoose ? [.. Band, new(0, .342f, Iron * .5f), Band[0]] : Band);
        return shape;
    }

    /// <summary>A crate: four courses of boards between corner posts, braced at the front and the back.</summary>
    public static Shape Crate()
    {
        Shape shape = new();
        Dice dice = new(34);
        for (var course = 0; course < 4; course++)
        {
            var slip = dice.Around(.006f);
            shape.Block(Turned(dice.Around(.012f)), new(-.35f + slip, .03f + course * .175f, -.35f), new(.35f + slip, .195f + course * .175f, .35f),
                Pine * dice.Between(.82f, 1.08f), .014f, foot: .7f);
        }
        for (var board = 0; board < 4; board++)
            shape.Block(Matrix4x4.Identity, new(-.37f + board * .188f, .715f, -.37f), new(-.194f + board * .188f, .757f + dice.Around(.005f), .37f),
                Pine * dice.Between(.9f, 1.16f), 0);
        foreach (var x in (ReadOnlySpan<float>)[-1, 1])
            foreach (var z in (ReadOnlySpan<float>)[-1, 1])
                shape.Block(Moved(x * .335f, 0, z * .335f), new(-.055f, 0, -.055f), new(.055f, .74f, .055f), Tarred * dice.Between(1.05f, 1.3f), 0,
                    foot: .75f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            shape.Block(Rolled(side * MathF.PI / 4) * Moved(0, .375f, side * .372f), new(-.42f, -.05f, -.018f), new(.42f, .05f, .018f), Tarred * 1.2f,
                .012f);
        return shape;
    }

    /// <summary>A board of a burst crate, which lies along x.</summary>
    /// <param name="tarred">Whether it is one of the dark boards that held the others.</param>
    public static Shape Board(bool tarred) => Beam(new(.76f, .05f, .2f), tarred ? Tarred * 1.15f : Pine, tarred ? 5 : 6);

    /// <summary>A jar with a painted band and two handles.</summary>
    public static Shape Jar()
    {
        Shape shape = new();
        shape.Lathe(Matrix4x4.Identity, 11, Pot);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            shape.Block(Moved(side * .18f, .655f, 0), new(-.07f, -.022f, -.024f), new(.07f, .022f, .024f), Fired * 1.1f, 0);
            shape.Block(Rolled(side * .16f) * Moved(side * .245f, .57f, 0), new(-.022f, -.09f, -.024f), new(.022f, .1f, .024f), Fired, 0);
        }
        return shape;
    }

    /// <summary>A curved shard of a jar, a metre in each direction, to be scaled down.</summary>
    /// <param name="painted">Whether it comes from the painted band.</param>
    public static Shape Shard(bool painted)
    {
        Shape shape = new();
        ReadOnlySpan<Vector3> rim =
            [new(-.5f, -.3f, -.2f), new(-.12f, -.1f, -.5f), new(.42f, -.2f, -.36f), new(.5f, -.4f, .16f), new(.06f, -.1f, .5f), new(-.4f, -.3f, .3f)];
        var colour = painted ? Slip : Fired;
        for (var i = 0; i < rim.Length; i++)
        {
            Vector3 here = rim[i], next = rim[(i + 1) % rim.Length], top = new(0, .5f, 0), under = new(0, .1f, 0), down = new(0, -.3f, 0);
            shape.Facet(here, next, top, Vector3.UnitY, colour * (i % 2 == 0 ? 1 : 1.08f));
            shape.Facet(here + down, next + down, under, -Vector3.UnitY, Fired * .6f);
            shape.Slab(here + down, next + down, next, here, here + next, Fired * .8f);
        }
        return shape;
    }

    /// <summary>A weathered fence along x: three hewn posts and two rails.</summary>
    public static Shape Fence()
    {
        Shape shape = new();
        Dice dice = new(55);
        for (var post = -1; post <= 1; post++)
        {
            var frame = Rolled(post * 4 * Angles.ToRadians) * Moved(post * 1.2f, 0, 0);
            var wood = Grey * dice.Between(.86f, 1.1f);
            shape.Block(Turned(dice.Around(.3f)) * frame, new(-.068f, -.08f, -.068f), new(.068f, 1.06f + dice.Around(.05f), .068f), wood, .022f,
                .008f,
                .7f);
        }
        foreach (var (height, degrees, light) in (ReadOnlySpan<(float, float, float)>)[(.75f, 2, 1.08f), (.38f, -3, .94f)])
        {
            var rail = Rolled(degrees * Angles.ToRadians) * Moved(0, height, .08f);
            shape.Block(Pitched(.06f) * rail, new(-1.3f, -.055f, -.028f), new(.06f, .045f, .028f), Grey * light, .014f);
            shape.Block(Pitched(-.08f) * Rolled(.012f) * rail, new(-.04f, -.045f, -.012f), new(1.3f, .058f, .04f), Grey * light * .9f, .014f);
        }
        return shape;
    }

    public static Shape Post() => Beam(new(.13f, 1.1f, .13f), Grey, 8);

    public static Shape Rail() => Beam(new(.65f, .1f, .05f), Grey * 1.05f, 9);

    /// <summary>A hewn piece of wood with a splintered end.</summary>
    private static Shape Beam(Vector3 size, Vector3 wood, int seed)
    {
        Shape shape = new();
        Dice dice = new(seed);
        var half = size / 2;
        var isTall = size.Y > size.X;
        var end = isTall ? half.Y * .86f : half.X * .86f;
        if (isTall) shape.Block(Matrix4x4.Identity, -half, half with { Y = end }, wood, .016f);
        else shape.Block(Matrix4x4.Identity, -half, half with { X = end }, wood, .012f);
        float halfWidth = isTall ? half.X : MathF.Max(half.Y, half.Z), halfThickness = isTall ? half.Z : MathF.Min(half.Y, half.Z),
            halfLength = isTall ? half.Y : half.X;
        for (var splinter = 0; splinter < 3; splinter++)
        {
            float from = halfWidth * (-.9f + splinter * .62f), to = from + halfWidth * .56f, tip = float.Lerp(end, halfLength, dice.Between(.4f, 1));
            foreach (var face in (ReadOnlySpan<float>)[-1, 1])
                shape.Facet(At(end, from, face), At(end, to, face), At(tip, (from + to) / 2, face * .2f), At(0, 0, face), wood * 1.35f);
        }
        return shape;

        Vector3 At(float along, float sideways, float face) =>
            isTall ? new(sideways, along, face * halfThickness * .8f) : size.Y < size.Z ? new(along, face * halfThickness * .8f, sideways)
                : new(along, sideways, face * halfThickness * .8f);
    }

    /// <summary>Adds a bulging stave with bevelled edges, so that each stave catches the light alone.</summary>
    private static void Bent(Shape shape, Matrix4x4 frame, float halfAngle, float protrusion, Vector3 wood)
    {
        ReadOnlySpan<(float Turn, float Sunk, float Light)> across = [(-1, .014f, .45f), (-.78f, 0, .96f), (.78f, 0, 1.02f), (1, .014f, .45f)];
        var first = shape.Vertices.Length;
        for (var ring = 0; ring < Belly.Length; ring++)
            foreach (var (edge, sunk, light) in across)
            {
                var (sin, cos) = MathF.SinCos(edge * halfAngle);
                var radius = Belly[ring].X + protrusion - sunk;
                var (leanSin, leanCos) = MathF.SinCos(edge * halfAngle * 1.5f);
                Vector3 normal = new(leanSin, (ring - 2) * .12f, leanCos);
                var weather = ring == 0 ? .55f : ring == 1 ? .82f : 1;
                shape.Add(Vector3.Transform(new(sin * radius, Belly[ring].Y, cos * radius), frame),
                    Vector3.Normalize(Vector3.TransformNormal(normal, frame)), wood * light * weather);
            }
        for (var ring = 0; ring + 1 < Belly.Length; ring++)
            for (var strip = 0; strip + 1 < across.Length; strip++)
            {
                var low = first + ring * across.Length + strip;
                shape.Face(low, low + 1, low + across.Length + 1, low + across.Length);
            }
    }
}

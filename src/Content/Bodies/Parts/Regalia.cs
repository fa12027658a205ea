using System.Numerics;
using Content.Rigging;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Bodies.Parts;

/// <summary>
/// Marks of rank that giants wear over a finished body. They are stiff, in light colours that take a tint, and so large that the
/// outline alone shows the rank.
/// </summary>
public static class Regalia
{
    private static readonly Binding Skull = Bindings.Rigid(Bone.Head), Chest = Bindings.Rigid(Bone.Spine02);

    /// <summary>A crown of swords, taken from beaten heroes and driven into an iron band.</summary>
    public static IEnumerable<Piece> SwordCrown(Skeleton body, Paint iron, Paint steel)
    {
        var upright = Matrix4x4.CreateRotationX(-PI / 2) * Matrix4x4.CreateTranslation(0, 0, -.010f) * Heads.Place(body);
        yield return new(() => Loft.Lathe(sides: 9, (.098f, .030f), (.112f, .036f), (.112f, .074f), (.098f, .080f)).Moved(upright), iron,
            Skull, Crease: 25);
        yield return new(() =>
        {
            Solid blades = new();
            const int count = 7;
            for (var i = 0; i < count; i++)
            {
                float angle = (i + .5f) * Tau / count, height = .17f + .07f * Noise.Uneven(61, i) + (i == 1 ? .05f : 0),
                    leans = .35f + .12f * Noise.Uneven(62, i);
                var blade = Loft.Rings(
                [
                    Flat(0, .021f), Flat(height * .8f, .018f), Flat(height, .002f),
                ]);
                blades.Append(blade.Moved(
                    Matrix4x4.CreateRotationX(leans) * Matrix4x4.CreateTranslation(0, -.106f, .060f)
                        * Matrix4x4.CreateRotationZ(angle) * upright));
            }
            return blades;

            static Vector3[] Flat(float z, float half) =>
                [new(half, 0, z), new(0, .007f, z), new(-half, 0, z), new(0, -.007f, z)];
        }, steel, Skull, Crease: 20);
    }

    /// <summary>Two torn banners on poles lashed to the back.</summary>
    public static IEnumerable<Piece> Banners(Skeleton body, Paint wood, Vector3 cloth)
    {
        var back = new Vector3(0, body[Bone.LeftArm].Y - .25f, body[Bone.LeftArm].Z - .58f);
        foreach (var side in (float[])[-1, 1])
        {
            Vector3 foot = back + new Vector3(side * .24f, -.45f, .06f),
                top = back + new Vector3(side * .78f, 1.95f + side * .12f, -.42f);
            Vector3 OnPole(float share) => Vector3.Lerp(foot, top, share);
            yield return new(() => Loft.Rod(sides: 5, (foot, .050f), (top, .036f), (top + (top - foot) * .06f, .004f))
                .Append(Loft.Rod(5, (OnPole(.93f) - new Vector3(.10f, 0, 0), .026f),
                    (OnPole(.93f) + new Vector3(side * .74f, -.05f, 0), .020f))), wood, Chest, Crease: 25);
            yield return new(() =>
            {
                Vector3 Hung(float u, float v)
                {
                    var torn = v * (.16f * Noise.Uneven(71 + (int)side, (int)(u * 4 + .5f)));
                    return OnPole(.925f) + new Vector3(
                        side * (.06f + .62f * (side > 0 ? 1 - u : u)), -.035f - v * 1.05f + torn,
                            .05f * Sin(u * 5 + v * 3) - .10f * v);
                }
                return Cloth.TwoSided(Hung, columns: 4, rows: 4, thickness: .020f);
            }, cloth, Chest, Crease: 25);
        }
    }

    /// <summary>Round shields of beaten foes, nailed over the right shoulder.</summary>
    public static Piece ShieldPauldron(Skeleton body, Paint bronze) => new(() =>
    {
        Solid shields = new();
        var shoulder = body[Bone.RightArm];
        (Vector3 At, Vector3 Way, float Wide)[] row =
        [
            (new(.12f, .36f, .02f), new(.5f, 1, .1f), .44f), (new(.38f, .10f, .10f), new(1, .25f, .35f), .40f),
            (new(.30f, .12f, -.28f), new(.8f, .4f, -.8f), .36f),
        ];
        foreach (var (at, direction, radius) in row)
            shields.Append(Loft.Lathe(9, (radius, -.03f), (radius * 1.02f, .01f), (radius * .55f, .075f), (radius * .26f, .085f),
                (radius * .18f, .15f), (.02f, .17f)).Moved(
                Matrix4x4.CreateFromQuaternion(PoseSolver.Facing(direction, Vector3.UnitZ)) * Matrix4x4.CreateTranslation(shoulder + at)));
        return shields;
    }, bronze, Bindings.Skin(body, Bone.RightShoulder, Bone.RightArm), Crease: 25);

    /// <summary>A plate riveted over a lost eye, and the other eye burning.</summary>
    public static IEnumerable<Piece> EyePlate(Skeleton body, Paint iron, Paint eye)
    {
        var place = Heads.Place(body);
        yield return new(() =>
        {
            static Vector3[] Slice(float y, float left, float right, float z) =>
                [new(right, y, z - .016f), new(right, y, z + .008f), new(left, y, z + .014f), new(left, y, z - .016f)];
            var plate = Loft.Rings(
            [
                Slice(-.062f, left: .020f, right: .050f, .092f), Slice(-.020f, .012f, .082f, .104f), Slice(.030f, .010f, .092f, .106f),
                Slice(.075f, .006f, .074f, .078f),
            ]);
            foreach (var (x, y, z) in ((float, float, float)[])[(.024f, .045f, .112f), (.078f, .040f, .106f),
                (.070f, -.015f, .104f), (.030f, -.040f, .106f)])
                plate.Append(Loft.Lathe(5, (.009f, 0), (.005f, .008f)).Moved(Matrix4x4.CreateTranslation(x, y, z)));
            return plate.Moved(place);
        }, iron, Skull, Crease: 20);
        yield return new(() => Loft.Rod(6, (new(-.016f, -.002f, .100f), .006f), (new(-.038f, 0, .106f), .021f),
            (new(-.060f, .001f, .094f), .005f)).Moved(place), eye, Skull, Crease: 25);
    }

    /// <summary>One great horn, and the stump of the other.</summary>
    public static Piece Horn(Skeleton body, Paint horn) => new(() => Loft.Rod(6,
            (new(-.066f, .050f, .030f), .036f), (new(-.150f, .085f, .050f), .034f), (new(-.220f, .170f, .085f), .026f),
            (new(-.225f, .280f, .120f), .015f), (new(-.175f, .370f, .140f), .002f))
        .Append(Loft.Rod(6, (new(.066f, .050f, .030f), .035f), (new(.115f, .066f, .040f), .033f),
            (new(.122f, .074f, .038f), .012f)))
        .Moved(Heads.Place(body)), horn, Skull, Crease: 25);

    /// <summary>The chain that once held the giant, worn over one shoulder.</summary>
    public static Piece Chain(Skeleton body, Paint iron) => new(() =>
    {
        var (clay, links) = (Giants.Whole(body), new Solid());
        Vector3 centre = Vector3.Lerp(body[Bone.Spine01], body[Bone.Spine02], .7f), slant = Vector3.Normalize(new(.62f, 1, 0));
        const int count = 19;
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = SinCos(i * Tau / count);
            var outward = Vector3.Normalize(Vector3.Normalize(new Vector3(1, -.62f, 0)) * sin + Vector3.UnitZ * cos);
            var on = centre + outward * (Strap.Reach(clay, centre, outward) + .055f);
            var along = Vector3.Normalize(Vector3.Cross(slant, outward));
            var flat = i % 2 == 0 ? outward : slant;
            var turn = Matrix4x4.CreateFromQuaternion(PoseSolver.Facing(flat, along)) * Matrix4x4.CreateTranslation(on);
            links.Append(Loft.Rings([.. Enumerable.Range(0, 5).Select(k =>
            {
                var (s, c) = SinCos(k * Tau / 5);
                Vector3 middle = new(c * .085f, s * .140f, 0), away = new(c, s, 0);
                return (Vector3[])[middle + away * .040f, middle + Vector3.UnitZ * .036f - away * .02f,
                    middle - Vector3.UnitZ * .036f - away * .02f];
            })], closed: true).Moved(turn));
        }
        return links;
    }, iron, Bindings.Skin(body, Bone.Spine, Bone.Spine01, Bone.Spine02, Bone.LeftShoulder, Bone.RightShoulder), Crease: 20);

    /// <summary>Antlers of dead wood that have taken root in the skull.</summary>
    public static Piece Antlers(Skeleton body, Paint wood) => new(() =>
    {
        (Vector3 From, Vector3 To, float Thick)[] twigs =
        [
            (new(-.240f, .235f, -.030f), new(-.200f, .420f, .060f), .012f),
            (new(-.310f, .330f, -.050f), new(-.430f, .400f, .020f), .011f),
            (new(-.150f, .130f, -.010f), new(-.240f, .150f, .110f), .011f),
            (new(-.330f, .390f, -.050f), new(-.300f, .540f, -.110f), .010f),
        ];
        var antler = Loft.Rod(5,
            (new(-.050f, .070f, .010f), .026f), (new(-.130f, .120f, -.010f), .024f), (new(-.240f, .235f, -.030f), .019f),
            (new(-.325f, .370f, -.050f), .014f), (new(-.385f, .560f, -.020f), .003f));
        foreach (var (from, to, radius) in twigs) antler.Append(Loft.Rod(4, (from, radius), (to, .002f)));
        return antler.Paired().Moved(Heads.Place(body));
    }, wood, Skull, Crease: 25);

    /// <summary>The pelt of a white bear, from shoulder to shoulder.</summary>
    public static Piece BearPelt(Skeleton body, Vector3 fur) => new(() =>
    {
        var shoulder = body[Bone.LeftArm];
        return Pelt.Cover((rise, angle, lift) =>
        {
            var fall = Sin(Min((1 - rise) * 1.2f, 1.1f) * PI / 2);
            return new(
                Sin(angle) * (float.Lerp(.46f, .42f - shoulder.X, fall) + lift),
                shoulder.Y + .52f - .98f * (1 - rise) * (1 - rise),
                shoulder.Z - .06f + Cos(angle) * (float.Lerp(.42f, .74f, fall) + lift));
        }, locks: 17, tiers: 5, depth: .085f, seed: 17);
    }, fur, Bindings.Skin(body, Bone.Spine02, Bone.LeftShoulder, Bone.RightShoulder, Bone.LeftArm, Bone.RightArm), Crease: 20);

    /// <summary>A beard of hoarfrost in three braids, each with a bell at its end.</summary>
    public static IEnumerable<Piece> Braids(Skeleton body, Paint frost, Paint bronze)
    {
        var place = Heads.Place(body);
        (float X, float Low)[] braids = [(-.046f, -.34f), (0, -.43f), (.046f, -.36f)];
        yield return new(() =>
        {
            Solid beard = new();
            foreach (var (x, low) in braids)
                beard.Append(Loft.Rod(5,
                    (new(x * .9f, -.070f, .085f), .022f), (new(x, -.130f, .112f), .034f), (new(x * 1.2f, -.190f, .118f), .020f),
                    (new(x * 1.3f, -.245f, .120f), .028f), (new(x * 1.4f, low, .116f), .010f)));
            return beard.Moved(place);
        }, frost, Skull, Crease: 25);
        yield return new(() =>
        {
            Solid bells = new();
            foreach (var (x, low) in braids)
                bells.Append(Loft.Lathe(6, (.030f, 0), (.024f, .020f), (.010f, .040f)).Moved(
                    Matrix4x4.CreateRotationX(-PI / 2) * Matrix4x4.CreateTranslation(x * 1.4f, low - .02f, .116f)));
            return bells.Moved(place);
        }, bronze, Skull, Crease: 25);
    }
}

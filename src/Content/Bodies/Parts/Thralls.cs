using System.Numerics;
using Content.Rigging;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Bodies.Parts;

/// <summary>Body parts of thralls, people who have been enslaved for too long.</summary>
public static class Thralls
{
    /// <summary>The physique of a thrall: stooped and thin, with long arms.</summary>
    public static readonly Physique Build = new()
    {
        Height = 1.76f, ShoulderHeight = 1.40f, NeckHeight = 1.50f, Stoop = .10f, HeadForward = .075f, Girth = .82f,
        UpperArm = .31f, ForeArm = .30f, ShoulderSpread = .185f,
    };

    /// <summary>The rags around a thrall's hips.</summary>
    public static readonly SkirtCut Rags = new(Width: .195f, Ragged: .20f, Columns: 14, Links: 1, ThighRadius: .10f) { Physics = ClothPhysics.Rags };

    /// <summary>Bare trunk and arms, with ribs that show over a hollow belly.</summary>
    public static Piece Trunk(Skeleton body, Vector3 skin, int triangles = 410) => new(() =>
    {
        Vector3 hips = body[Bone.Hips], chest = body[Bone.Spine02];
        var clay = new Clay()
            // Hips, belly, chest and bent back.
            .Ball(hips, new(.125f, .10f, .074f), 0)
            .Limb(hips, chest, fromRadius: .072f, toRadius: .088f, blend: .05f)
            .Ball(chest - new Vector3(0, 0, .005f), new(.150f, .135f, .118f))
            .Ball(chest + new Vector3(0, .07f, -.055f), new(.12f, .09f, .08f), .05f)
            .BothSides((clay, side) =>
            {
                Vector3 arm = body[Bone.LeftArm, side], elbow = body[Bone.LeftForeArm, side], wrist = body[Bone.LeftHand, side];
                var muscle = Vector3.Lerp(elbow, wrist, .4f);
                // Collarbone, upper arm, both halves of the forearm, and the gaps between the ribs.
                clay.Limb(chest + new Vector3(side * .03f, .085f, .03f), arm, .036f, .056f)
                    .Limb(arm, elbow, .053f, .036f, .02f)
                    .Limb(elbow, muscle, .040f, .046f, .02f)
                    .Limb(muscle, wrist, .046f, .034f, .02f);
                for (var rib = 0; rib < 2; rib++)
                    clay.Limb(
                        chest + new Vector3(side * .03f, -.015f - rib * .055f, .135f),
                        chest + new Vector3(side * .16f, .010f - rib * .055f, .050f), .010f, .012f, .012f, carve: true);
            });
        return ClayMesher.Symmetric(clay, .02f, triangles);
    }, skin, Bindings.Skin(body), Crease: 45);

    /// <summary>A starved face with a hard mouth and eyes that shine like a dog's.</summary>
    public static IEnumerable<Piece> Face(Skeleton body, Vector3 skin, int triangles) =>
    [
        Heads.Face(body, skin, triangles, gaunt: 1), Heads.Mouth(body, skin * .25f),
        Heads.Eyes(body, new(Dyes.Hex(0xcfe6ea), Glow: .5f)),
    ];

    /// <summary>An iron plate nailed over brow and nose, so that the face can't be recognised.</summary>
    public static Piece HalfMask(Skeleton body, Vector3 iron) => new(() =>
    {
        static Vector3 At(float angle, float y, float reach) =>
            new(MathF.Sin(angle) * (.084f + reach), y, MathF.Cos(angle) * (.108f + reach) - .006f);
        // The stations run from the left temple over the brow to the right one; the eyes burn below the plate's edge.
        (float Angle, float Low, float High)[] stations =
            [(-1.75f, .020f, .085f), (-1.05f, .018f, .108f), (-.45f, .026f, .122f), (0, -.030f, .138f), (.45f, .026f, .122f),
                (1.05f, .018f, .108f), (1.75f, .020f, .085f)];
        return Loft.Rings([.. stations.Select((station, i) =>
        {
            var (angle, low, high) = station;
            float juts = i == 3 ? .012f : 0, leans = -.034f;
            return (Vector3[])
            [
                At(angle, high, leans), At(angle, high, .008f + leans * .5f), At(angle, (low + high) / 2, .014f),
                At(angle, low, .012f + juts), At(angle, low, -.006f),
            ];
        })]).Moved(Heads.Place(body));
    }, new(iron, Shine: .4f), Bindings.Rigid(Bone.Head), Crease: 25);

    /// <summary>Sparse wild hair around the back of the head.</summary>
    public static Piece Mane(Skeleton body, Vector3 hair, int seed) => new(() =>
    {
        Solid locks = new();
        for (var i = 0; i < 5; i++)
        {
            float angle = PI + (i - 2) * .62f, length = .16f + .07f * Noise.Uneven(seed, i),
                wild = .05f * Noise.Uneven(seed + 1, i);
            Vector3 Out(float reach, float y) => new(Sin(angle) * reach, y, Cos(angle) * reach - .01f);
            locks.Append(Loft.Rod(sides: 3,
                (Out(.070f, .075f + wild), .022f), (Out(.112f, .010f), .024f), (Out(.128f + wild, -length), .003f)));
        }
        return locks.Moved(Heads.Place(body));
    }, hair, Bindings.Neck(body), Crease: 25);

    /// <summary>Nails that hold the iron plate to the skull.</summary>
    public static Piece Nails(Skeleton body, Vector3 iron) => new(() =>
    {
        Solid nails = new();
        for (var i = 0; i < 5; i++)
        {
            var angle = (i - 2) * .62f;
            Vector3 At(float reach, float y) => new(Sin(angle) * reach, y, Cos(angle) * reach * 1.15f - .012f);
            nails.Append(Loft.Rod(4, (At(.070f, .090f), .013f),
                (At(.112f + .02f * Abs(i - 2), .165f + .02f * Noise.Uneven(3, i)), .004f)));
        }
        return nails.Moved(Heads.Place(body));
    }, new(iron, Shine: .4f), Bindings.Rigid(Bone.Head), Crease: 25);

    /// <summary>The vertebrae of the bent back, which stand out through the skin.</summary>
    public static Piece Vertebrae(Skeleton body, Vector3 bone) => new(() =>
    {
        Solid ridge = new();
        for (var i = 0; i < 6; i++)
        {
            var share = i / 5f;
            // Their roots lie 2 cm below the skin, since a bent back draws it away from them.
            var at = Vector3.Lerp(body[Bone.Spine01], body[Bone.Spine02] + new Vector3(0, .125f, .02f), share)
                - new Vector3(0, 0, .055f + .10f * Min(share, .65f));
            var height = .044f + .040f * Sin(share * PI);
            ridge.Append(Loft.Rod(4, (at, .022f), (at + new Vector3(0, .012f + .012f * share, -height), .005f)));
        }
        return ridge;
    }, bone, Bindings.Skin(body, Bone.Spine, Bone.Spine01, Bone.Spine02), Crease: 25);

    /// <summary>A scrap of hide over one shoulder.</summary>
    public static IEnumerable<Piece> ShoulderRag(Skeleton body, Vector3 dye, int seed)
    {
        var shoulder = body[Bone.LeftArm];
        Vector3 Lies(float u, float v)
        {
            var (sin, cos) = SinCos((u - .5f) * 3.3f);
            var torn = v > .9f ? .045f * Noise.Uneven(seed, (int)(u * 5 + .5f)) : 0;
            var radius = float.Lerp(.045f, .098f, Min(1, v * 1.6f));
            return shoulder + new Vector3(.055f - radius * cos * 1.05f - .045f * v, .075f - .20f * v * v + torn,
                -radius * sin * 1.15f);
        }
        yield return new(() => Cloth.Sheet(Lies, columns: 5, rows: 3, thickness: .012f), dye,
            Bindings.Skin(body, Bone.LeftShoulder, Bone.LeftArm, Bone.Spine02), Crease: 25);
    }

    /// <summary>Three links of a broken chain that hang from the left wrist.</summary>
    public static Piece BrokenChain(Skeleton body, Vector3 iron)
    {
        Vector3 wrist = Vector3.Lerp(body[Bone.LeftForeArm], body[Bone.LeftHand], .86f), end = wrist - new Vector3(0, .27f, 0);
        var hanging = body.AddStrand(new(Bone.LeftForeArm, [wrist, end], -Vector3.UnitX, ClothPhysics.Leather, []));
        return new(() =>
        {
            Solid chain = new();
            for (var i = 0; i < 3; i++)
            {
                var middle = wrist - new Vector3(0, .055f + .078f * i, 0);
                Vector3 side = i % 2 == 0 ? new(.028f, 0, 0) : new(0, 0, .028f), up = new(0, .046f, 0);
                Vector3[] ring = [middle + up, middle + side, middle - up, middle - side];
                chain.Append(Loft.Rings([.. ring.Select(point =>
                {
                    var outward = Vector3.Normalize(point - middle);
                    var across = Vector3.Normalize(Vector3.Cross(up, side));
                    return (Vector3[])[point + outward * .012f, point + across * .012f, point - outward * .012f - across * .004f];
                })], closed: true));
            }
            return chain;
        }, new(iron, Shine: .4f), _ => Influences.Only((Bone)hanging), Crease: 20);
    }

    /// <summary>The irons of a thrall: a collar and two shackles.</summary>
    public static Piece Irons(Skeleton body, Vector3 iron) => new(() =>
    {
        Vector3 neck = Vector3.Lerp(body[Bone.Head], body.End(Bone.Spine02), .55f);
        var up = Vector3.Normalize(body[Bone.Head] - body[Bone.Spine02]);
        Vector3 elbow = body[Bone.LeftForeArm], wrist = body[Bone.LeftHand];
        return Ring(neck - up * .024f, neck + up * .024f, inner: .070f, outer: .084f, sides: 7)
            .Append(Ring(Vector3.Lerp(elbow, wrist, .76f), Vector3.Lerp(elbow, wrist, .95f), .040f, .054f, 5).Paired());
    }, new(iron, Shine: .4f), Bindings.Skin(body, Bone.Head, Bone.Spine02, Bone.LeftForeArm, Bone.RightForeArm), Crease: 30);

    private static Solid Ring(Vector3 from, Vector3 to, float inner, float outer, int sides) => Loft.Rod(sides,
        (from, inner), (Vector3.Lerp(from, to, .08f), outer), (Vector3.Lerp(from, to, .92f), outer), (to, inner));
}

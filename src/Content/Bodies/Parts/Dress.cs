using System.Numerics;
using Content.Rigging;
using Content.Shaping;

namespace Content.Bodies.Parts;

/// <summary>The parts of a festive coat: shirt and collar, hood, braid, cartridge tubes and cuffs.</summary>
public static class Dress
{
    /// <summary>The shirt in the open neck of the coat, with its standing collar.</summary>
    public static Piece Shirt(Skeleton body, Vector3 dye) => new(() =>
    {
        Vector3 head = body[Bone.Head], collar = head - new Vector3(0, .052f, .004f);
        var neck = new Clay().Limb(head - new Vector3(0, .14f, .014f), head, fromRadius: .066f, toRadius: .060f);
        var front = Line(collar + new Vector3(0, -.045f, .075f), body[Bone.Spine] + new Vector3(0, .07f, .13f));
        return Strap.Belt(neck, collar, width: .058f, thickness: .011f, sides: 10, PoseSolver.Degrees(new(16, 0, 0)))
            .Append(Strap.Along(Coats.Trunk(body), front, share => float.Lerp(.120f, .010f, MathF.Pow(share, .8f)), .006f));
    }, dye, Bindings.Skin(body, Bone.Spine, Bone.Spine01, Bone.Spine02, Bone.Head));

    /// <summary>A hood thrown back, with its point between the shoulders: a light mark by which a player follows the hero.</summary>
    public static Piece LoweredHood(Skeleton body, Vector3 dye, int triangles = 150)
    {
        var neck = body[Bone.Head] - new Vector3(0, .085f, 0);
        Vector3 At(float x, float y, float z) => neck + new Vector3(x, y, z);
        Vector3 root = At(0, -.100f, -.125f), point = At(0, -.290f, -.156f);
        Limb[] back = [new(Bone.Spine, Bone.Spine02, .135f * body.Build.Girth)];
        var hanging = body.AddStrand(new(Bone.Spine02, [root, point], -Vector3.UnitZ, ClothPhysics.Felt, back));
        return new(() =>
        {
            var clay = new Clay()
                .Ball(At(0, -.065f, -.115f), new(.100f, .075f, .055f), 0)
                .Limb(root, At(0, -.250f, -.150f), .058f, .016f, .04f)
                .Limb(At(0, -.250f, -.150f), point, .022f, .020f, .004f)
                .BothSides((clay, side) => clay
                    .Limb(At(side * .050f, 0, -.085f), At(side * .086f, -.008f, -.010f), .036f, .028f, .03f)
                    .Limb(At(side * .086f, -.008f, -.010f), At(side * .080f, -.020f, .025f), .028f, .016f, .015f));
            return ClayMesher.Symmetric(clay, .015f, triangles);
        }, dye, Bindings.Lock(Bone.Spine02, hanging, place => (root.Y - place.Y) / (root.Y - point.Y)), Crease: 45);
    }

    /// <summary>A scarf wound high around the neck, with two ends that fly behind: the mark of a hero who wears no coat of his own.</summary>
    public static IEnumerable<Piece> Scarf(Skeleton body, Vector3 dye, float length = .52f)
    {
        Vector3 head = body[Bone.Head], neck = head - new Vector3(0, .030f, .008f);
        yield return new(() =>
        {
            var wound = new Clay().Limb(head - new Vector3(0, .14f, .016f), head + new Vector3(0, .03f, .006f), .104f, .088f);
            return Strap.Belt(wound, neck - new Vector3(0, .026f, 0), .074f, .030f, 11, PoseSolver.Degrees(new(14, 0, 5)))
                .Append(Strap.Belt(wound, neck + new Vector3(0, .026f, 0), .050f, .022f, 11, PoseSolver.Degrees(new(6, 0, -7))));
        }, dye, Bindings.Neck(body), Crease: 30);
        foreach (var side in (float[])[-1, 1])
        {
            Vector3 knot = neck + new Vector3(side * .030f, -.02f, -.135f),
                end = knot + new Vector3(side * .085f, -length * (1 - .12f * side), -.20f);
            Vector3[] joints = [knot, Vector3.Lerp(knot, end, .34f), Vector3.Lerp(knot, end, .67f), end];
            var first = body.AddStrand(new(Bone.Spine02, joints, -Vector3.UnitZ, ClothPhysics.Silk,
                [new(Bone.Spine, Bone.Spine02, .27f * body.Build.Girth)]));
            yield return new(() =>
            {
                Vector3 Flies(float u, float v) =>
                    Vector3.Lerp(knot, end, v) + new Vector3((u - .5f) * (.062f + .045f * v), 0, .012f * MathF.Sin(v * 6));
                return Cloth.TwoSided(Flies, columns: 1, rows: 5, thickness: .008f);
            }, dye, Bindings.Lock(Bone.Spine02, first, 3, point => (knot.Y - point.Y) / (knot.Y - end.Y)), Crease: 30);
        }
    }

    /// <summary>A narrow braid along the open neck of the coat and over the seams of its back.</summary>
    public static Piece Braid(Skeleton body, Vector3 dye) => new(() =>
    {
        var trunk = Coats.Trunk(body);
        Vector3 chest = body[Bone.Spine02], belt = body[Bone.Spine];
        Solid Seam(Vector3 from, Vector3 to) => Strap.Streak(trunk, Line(chest + from, belt + to), _ => .0125f, .012f);
        return Seam(new(-.072f, .075f, .14f), new(-.008f, .07f, .14f))
            .Append(Seam(new(-.115f, .060f, -.14f), new(-.035f, .05f, -.14f))).Paired();
    }, dye, Bindings.Skin(body, Bone.Spine, Bone.Spine01, Bone.Spine02));

    /// <summary>Rows of cartridge tubes in their breast pockets.</summary>
    public static IEnumerable<Piece> Cartridges(Skeleton body, Vector3 pocket, Vector3 tubes, int count = 5)
    {
        var binding = Bindings.Skin(body, Bone.Spine01, Bone.Spine02);
        Vector3 Row(float share) =>
            body[Bone.Spine02] + new Vector3(float.Lerp(-.055f, -.142f, share), float.Lerp(-.012f, .028f, share), .15f);
        yield return new(
            () => Strap.Along(Coats.Trunk(body), [Row(-.08f), Row(.5f), Row(1.08f)], width: .055f, thickness: .009f).Paired(), pocket, binding);
        yield return new(() =>
        {
            var (trunk, mesh) = (Coats.Trunk(body), new Solid());
            var up = Vector3.Normalize(new Vector3(.12f, 1, -.12f)) * .042f;
            for (var i = 0; i < count; i++)
            {
                var on = trunk.Press(Row((i + .5f) / count), .010f);
                mesh.Append(Loft.Rod(sides: 3, (on - up, .0068f), (on + up, .0085f)));
            }
            return mesh.Paired();
        }, new(tubes, Shine: .25f), binding);
    }

    /// <summary>Turned-back cuffs.</summary>
    public static Piece Cuffs(Skeleton body, Vector3 dye) => new(() =>
    {
        var girth = body.Build.Girth;
        Vector3 elbow = body[Bone.LeftForeArm], wrist = body[Bone.LeftHand];
        Vector3 At(float share) => Vector3.Lerp(elbow, wrist, share);
        return Loft.Rod(7, (At(.62f), .070f * girth), (At(1), .075f * girth), (At(1.02f), .062f * girth)).Paired();
    }, dye, Bindings.Skin(body, Bone.LeftForeArm, Bone.RightForeArm), Crease: 35);

    private static Vector3[] Line(Vector3 from, Vector3 to) =>
        [.. Enumerable.Range(0, 6).Select(i => Vector3.Lerp(from, to, i / 5f))];
}

using System.Numerics;
using Content.Rigging;
using Content.Shaping;

namespace Content.Bodies.Parts;

/// <summary>Belts, and the blades that hang from them.</summary>
public static class Belts
{
    public static IEnumerable<Piece> Belt(Skeleton body, Vector3 leather, Vector3 metal)
    {
        var centre = body[Bone.Spine] + new Vector3(0, .022f, 0);
        var binding = Bindings.Skin(body, Bone.Hips, Bone.Spine, Bone.Spine01);
        yield return new(() => Strap.Belt(Coats.Trunk(body), centre, width: .062f, thickness: .016f), leather, binding);
        yield return new(() =>
        {
            var front = Coats.Trunk(body).Press(centre + new Vector3(0, 0, .15f), .016f);
            static Vector3[] Plate(float x, float y, float z) => [new(x, -y, z), new(x, y, z), new(-x, y, z), new(-x, -y, z)];
            Vector3[][] buckle = [Plate(.036f, .030f, -.010f), Plate(.036f, .030f, .004f), Plate(.025f, .021f, .010f)];
            return Loft.Rings(buckle, capStart: false).Moved(Matrix4x4.CreateTranslation(front));
        }, new(metal, Shine: .7f), binding);
    }

    /// <summary>A broad cloth wound around the waist, with a clasp; its ends hang down in front.</summary>
    public static IEnumerable<Piece> Sash(Skeleton body, Vector3 cloth, Paint metal, Clay trunk)
    {
        var centre = body[Bone.Spine] + new Vector3(0, .012f, 0);
        var binding = Bindings.Skin(body, Bone.Hips, Bone.Spine, Bone.Spine01);
        yield return new(() => Strap.Belt(trunk, centre, .105f, .022f, 16, PoseSolver.Degrees(new(5, 0, -3))), cloth, binding);
        var front = trunk.Press(centre + new Vector3(0, -.01f, .17f), .030f);
        yield return new(() => Loft.Lathe(sides: 8, (.062f, 0), (.056f, .016f), (.026f, .030f))
            .Moved(Matrix4x4.CreateTranslation(front)), metal, binding, Crease: 25);

        Vector3 knot = front - new Vector3(0, .05f, .004f), end = new(front.X, body[Bone.LeftLeg].Y - .06f, front.Z + .075f);
        Vector3[] joints = [knot, Vector3.Lerp(knot, end, .5f), end];
        var first = body.AddStrand(new(Bone.Hips, joints, Vector3.UnitZ, ClothPhysics.Wool, SkirtCut.Legs(body, .150f)));
        yield return new(() =>
        {
            Vector3 Hung(float u, float v) =>
                Vector3.Lerp(knot, end, v) + new Vector3((.5f - u) * (.085f + .055f * v), 0, -.012f * MathF.Abs(u - .5f));
            return Cloth.TwoSided(Hung, columns: 2, rows: 4, thickness: .010f);
        }, cloth, Bindings.Lock(Bone.Hips, first, 2, point => (knot.Y - point.Y) / (knot.Y - end.Y)));
    }

    /// <summary>The broad dagger that all men of the valley wear across the belt. It lies on the skirt of the coat and rises with it.</summary>
    public static IEnumerable<Piece> Dagger(Skeleton body, Vector3 sheath, Vector3 metal)
    {
        var place = Matrix4x4.CreateFromQuaternion(PoseSolver.Degrees(new(-14, 0, 32)))
            * Matrix4x4.CreateTranslation(Coats.Trunk(body).Press(body[Bone.Spine] + new Vector3(.045f, -.01f, .15f), .036f));
        Vector3 belt = Vector3.Transform(default, place), tip = Vector3.Transform(new(0, -.29f, 0), place);
        var hanging = body.AddStrand(new(Bone.Hips, [belt, tip], Vector3.UnitZ, ClothPhysics.Leather with { Stiffness = 60 },
            SkirtCut.Legs(body, .155f)));
        Binding hips = _ => Influences.Only((Bone)hanging);
        Solid Hang(Solid mesh) => mesh.Moved(place);
        static Vector3[] Flat(float y, float width, float depth) =>
            [new(width, y, 0), new(0, y, -depth), new(-width, y, 0), new(0, y, depth)];
        yield return new(() => Hang(Loft.Rings(
            [Flat(-.29f, .004f, .003f), Flat(-.24f, .020f, .011f), Flat(.035f, .027f, .014f)])), sheath, hips);
        yield return new(() => Hang(Loft.Rings(
                [Flat(-.305f, .009f, .008f), Flat(-.27f, .016f, .013f), Flat(-.225f, .024f, .014f)])
            .Append(Loft.Rings(
            [
                Flat(.02f, .031f, .018f), Flat(.05f, .031f, .018f), Flat(.06f, .014f, .012f),
                Flat(.115f, .013f, .012f), Flat(.135f, .027f, .014f), Flat(.16f, .012f, .010f),
            ]))), new(metal, Shine: .6f), hips);
    }

    /// <summary>A curved sheath that swings behind the left hip.</summary>
    public static IEnumerable<Piece> Sheath(Skeleton body, Vector3 leather, Vector3 metal)
    {
        var top = body[Bone.Spine] + new Vector3(-.165f, -.01f, .03f);
        // A place on the sheath's curve, from its mouth at 0 to its tip at 1, with the radius there.
        (Vector3, float) At(float share, float radius) =>
            (top + new Vector3(-.10f, -.40f - .10f * share, -.74f + .14f * share) * share, radius);
        var (root, tip) = (At(share: -.06f, radius: 0).Item1, At(1, 0).Item1);
        var sways = ClothPhysics.Leather with { Stiffness = 45, Damping = 7, Play = 34 };
        var hanging = body.AddStrand(new(Bone.Hips, [root, tip], Vector3.Normalize(new(-1, 0, -.6f)), sways, SkirtCut.Legs(body, .17f)));
        Binding hips = _ => Influences.Only((Bone)hanging);
        yield return new(() => Loft.Rod(sides: 5, At(0, .026f), At(.35f, .024f), At(.7f, .021f), At(.95f, .017f)), leather, hips);
        yield return new(() => Loft.Rod(5, At(-.06f, .020f), At(-.04f, .031f), At(.06f, .030f))
            .Append(Loft.Rod(5, At(.30f, .028f), At(.36f, .028f)))
            .Append(Loft.Rod(5, At(.86f, .023f), At(.98f, .021f), At(1.03f, .006f))), new(metal, Shine: .6f), hips);
    }
}

using System.Numerics;
using Content.Rigging;
using Content.Shaping;

namespace Content.Bodies.Parts;

/// <summary>The belt, and the blades that hang from it.</summary>
public static class Belts
{
    public static IEnumerable<Piece> Belt(Skeleton body, Vector3 leather, Vector3 metal)
    {
        var centre = body[Bone.Spine] + new Vector3(0, .022f, 0);
        var binding = Bindings.Skin(body, Bone.Hips, Bone.Spine, Bone.Spine01);
        yield return new(() => Strap.Belt(Coats.Trunk(body), centre, .062f, .016f), leather, binding);
        yield return new(() =>
        {
            var front = Coats.Trunk(body).Press(centre + new Vector3(0, 0, .15f), .016f);
            static Vector3[] Plate(float x, float y, float z) => [new(x, -y, z), new(x, y, z), new(-x, y, z), new(-x, -y, z)];
            Vector3[][] buckle = [Plate(.036f, .030f, -.010f), Plate(.036f, .030f, .004f), Plate(.025f, .021f, .010f)];
            return Loft.Rings(buckle, capStart: false).Moved(Matrix4x4.CreateTranslation(front));
        }, new(metal, Shine: .7f), binding);
    }

    /// <summary>The broad dagger that every man wears across his belt.</summary>
    public static IEnumerable<Piece> Dagger(Skeleton body, Vector3 sheath, Vector3 metal)
    {
        Solid Hang(Solid mesh) => mesh.Moved(
            Matrix4x4.CreateFromQuaternion(Posing.Degrees(new(-10, 0, 32)))
            * Matrix4x4.CreateTranslation(Coats.Trunk(body).Press(body[Bone.Spine] + new Vector3(.045f, -.01f, .15f), .036f)));
        static Vector3[] Flat(float y, float width, float depth) =>
            [new(width, y, 0), new(0, y, -depth), new(-width, y, 0), new(0, y, depth)];
        var hips = Bindings.Rigid(Bone.Hips);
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
        (Vector3, float) At(float share, float radius) =>
            (top + new Vector3(-.10f, -.40f - .10f * share, -.74f + .14f * share) * share, radius);
        var (root, tip) = (At(-.06f, 0).Item1, At(1, 0).Item1);
        var hanging = body.Hang(new(Bone.Hips, [root, tip], Vector3.Normalize(new(-1, 0, -.6f)), Weave.Leather, []));
        Binding hips = _ => Influences.Only((Bone)hanging);
        yield return new(() => Loft.Rod(5, At(0, .026f), At(.35f, .024f), At(.7f, .021f), At(.95f, .017f)), leather, hips);
        yield return new(() => Loft.Rod(5, At(-.06f, .020f), At(-.04f, .031f), At(.06f, .030f))
            .Append(Loft.Rod(5, At(.30f, .028f), At(.36f, .028f)))
            .Append(Loft.Rod(5, At(.86f, .023f), At(.98f, .021f), At(1.03f, .006f))), new(metal, Shine: .6f), hips);
    }
}

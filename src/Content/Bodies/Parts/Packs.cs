using System.Numerics;
using Content.Bodies.Tools;
using Content.Rigging;
using Content.Shaping;
using Engine.Numerics;

namespace Content.Bodies.Parts;

/// <summary>Things carried on straps and strings: quivers, pouches and their straps.</summary>
public static class Packs
{
    /// <summary>A quiver over the right shoulder, full of arrows, and the strap that holds it.</summary>
    public static IEnumerable<Piece> Quiver(Skeleton body, Vector3 leather, Vector3 feathers)
    {
        var place = Matrix4x4.CreateFromQuaternion(PoseSolver.Degrees(new(-100, 0, 0)) * PoseSolver.Degrees(new(0, 24, 0)))
            * Matrix4x4.CreateTranslation(body[Bone.Spine02] + new Vector3(0, -.02f, -.185f));
        Vector3[] hung = [Vector3.Transform(new(0, 0, .20f), place), Vector3.Transform(new(0, 0, -.30f), place)];
        var hanging = body.AddStrand(new(Bone.Spine02, hung, -Vector3.UnitZ,
            ClothPhysics.Leather with { Stiffness = 240, Damping = 12, Play = 13 }, []));
        Binding back = _ => Influences.Only((Bone)hanging);
        yield return new(
            () => Loft.Lathe(sides: 7, (.045f, -.30f), (.058f, -.27f), (.072f, .24f), (.078f, .25f), (.078f, .29f), (.055f, .26f))
                .Moved(place), leather, back, Crease: 25);
        yield return new(() =>
        {
            var mesh = new Solid();
            for (var i = 0; i < 5; i++)
            {
                // Steps of 2.5 radians spread the arrows around the quiver.
                var (sin, cos) = MathF.SinCos(i * 2.5f);
                mesh.Append(Arms.Feathers(from: 0, to: .15f, width: .034f).Moved(
                    Matrix4x4.CreateRotationX(.10f * sin) * Matrix4x4.CreateRotationY(.12f * cos)
                    * Matrix4x4.CreateTranslation(cos * .036f, sin * .036f, .27f + .03f * Noise.Uneven(3, i))));
            }
            return mesh.Moved(place);
        }, feathers, back);
        yield return ShoulderStrap(body, leather, right: true);
    }

    /// <summary>A strap from one shoulder to the other hip.</summary>
    public static Piece ShoulderStrap(Skeleton body, Vector3 leather, bool right, float width = .045f) => new(() =>
    {
        var side = right ? 1f : -1f;
        var shoulder = body[Bone.Spine02] + new Vector3(side * .10f, .12f, 0);
        var hip = body[Bone.Spine] + new Vector3(side * -.12f, .02f, 0);
        var turn = PoseSolver.Facing(Vector3.UnitZ, Vector3.Cross(Vector3.UnitZ, shoulder - hip) * side);
        return Strap.Belt(Coats.Trunk(body), (shoulder + hip) / 2, width, thickness: .010f, sides: 14, turn);
    }, leather, Bindings.Skin(body, Bone.Hips, Bone.Spine, Bone.Spine01, Bone.Spine02));

    /// <summary>A bulging pouch on the belt.</summary>
    public static Piece Pouch(Skeleton body, Vector3 leather, bool right) => new(() =>
    {
        var at = body[Bone.Hips] + new Vector3(right ? .17f : -.17f, -.04f, .05f);
        return Loft.Lathe(6, (.03f, -.10f), (.070f, -.06f), (.062f, .01f), (.035f, .05f), (.045f, .07f)).Moved(
            Matrix4x4.CreateRotationX(-MathF.PI / 2) * Matrix4x4.CreateTranslation(at));
    }, leather, Bindings.Rigid(Bone.Hips), Crease: 25);
}

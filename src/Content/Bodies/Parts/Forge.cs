using System.Numerics;
using Content.Rigging;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Bodies.Parts;

/// <summary>The fire inside a giant: cracks in the skin and chimneys on the back.</summary>
public static class Forge
{
    public static Piece Cracks(Skeleton body, Paint fire) => new(() =>
    {
        Vector3 chest = body[Bone.Spine02], belly = body[Bone.Spine01], hips = body[Bone.Hips];
        (Vector3 From, Vector3 To)[] cracks =
        [
            (chest + new Vector3(.05f, .25f, .6f), belly + new Vector3(-.10f, -.25f, .7f)),
            (chest + new Vector3(.02f, -.02f, .6f), chest + new Vector3(.62f, .22f, .5f)),
            (chest + new Vector3(-.02f, -.16f, .6f), chest + new Vector3(-.66f, .02f, .5f)),
            (belly + new Vector3(-.04f, -.04f, .7f), belly + new Vector3(.52f, -.30f, .4f)),
            (chest + new Vector3(-.05f, .30f, -.6f), hips + new Vector3(.08f, .20f, -.6f)),
            (chest + new Vector3(.04f, 0, -.6f), chest + new Vector3(-.60f, .15f, -.5f)),
            (body[Bone.RightArm] + new Vector3(.1f, 0, .4f), body[Bone.RightForeArm] + new Vector3(.05f, .05f, .3f)),
            (body[Bone.LeftArm] + new Vector3(-.1f, -.1f, .4f), body[Bone.LeftForeArm] + new Vector3(-.1f, 0, .3f)),
            (body[Bone.RightForeArm] + new Vector3(.1f, -.2f, .3f), body[Bone.RightHand] + new Vector3(.1f, .1f, .3f)),
            (body[Bone.LeftForeArm] + new Vector3(-.1f, -.15f, .3f), body[Bone.LeftHand] + new Vector3(-.05f, .1f, .3f)),
        ];
        var (clay, mesh) = (Giants.Whole(body), new Solid());
        for (var crack = 0; crack < cracks.Length; crack++)
        {
            var path = new Vector3[7];
            for (var i = 0; i < path.Length; i++)
                path[i] = Vector3.Lerp(cracks[crack].From, cracks[crack].To, i / 6f)
                    + new Vector3(Noise.Uneven(51, crack, i), Noise.Uneven(52, crack, i), 0) * .075f;
            mesh.Append(Strap.Streak(clay, path, share => .010f + .050f * Sin(PI * Min(1, share * .8f + .2f)), .018f));
        }
        return mesh;
    }, fire, Bindings.Skin(body));

    public static IEnumerable<Piece> Chimneys(Skeleton body, Paint stone, Paint fire)
    {
        var back = new Vector3(0, body[Bone.LeftArm].Y, body[Bone.LeftArm].Z);
        (Vector3 Foot, Vector3 Way, float Height, float Width)[] chimneys =
        [
            (new(.40f, .20f, -.42f), new(.20f, 1, -.30f), 1.05f, .25f),
            (new(-.36f, .16f, -.46f), new(-.28f, 1, -.36f), .72f, .21f),
        ];
        foreach (var (foot, direction, height, width) in chimneys)
        {
            var place = Matrix4x4.CreateFromQuaternion(PoseSolver.Facing(direction, Vector3.UnitZ))
                * Matrix4x4.CreateTranslation(back + foot);
            yield return new(() => Loft.Lathe(sides: 7,
                (width * 1.25f, -.2f), (width, height * .5f), (width * .86f, height * .86f), (width * 1.10f, height * .88f),
                (width * 1.06f, height), (width * .70f, height), (width * .62f, height - .12f)).Moved(place),
                stone, Bindings.Rigid(Bone.Spine02), Crease: 20);
            yield return new(
                () => Loft.Lathe(7, (width * .72f, height - .10f), (width * .4f, height - .02f)).Moved(place),
                fire, Bindings.Rigid(Bone.Spine02), Crease: 20);
        }
    }
}

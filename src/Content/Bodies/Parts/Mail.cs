using System.Numerics;
using Content.Rigging;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Bodies.Parts;

/// <summary>The war dress of a giantess: mail, plates and a mask.</summary>
public static class Mail
{
    /// <summary>The physique of a giantess: tall and heavy in the hips, with a small head and arms that reach the knees.</summary>
    public static readonly Physique Build = new()
    {
        Height = 1.8f, HipHeight = .93f, ShoulderHeight = 1.475f, NeckHeight = 1.60f, HipSpread = .125f, FootSpread = .165f,
        ShoulderSpread = .235f, UpperArm = .315f, ForeArm = .305f, HeadSize = .80f, HandSize = 1.12f, Girth = 1.16f,
        Stoop = .015f,
    };

    /// <summary>Trunk and upper arms under the mail: a narrow waist between broad hips and a deep chest.</summary>
    public static Clay Trunk(Skeleton body)
    {
        Vector3 hips = body[Bone.Hips], waist = body[Bone.Spine01], chest = body[Bone.Spine02], shoulder = body[Bone.LeftArm];
        var yoke = new Vector3(0, shoulder.Y - .015f, shoulder.Z);
        return new Clay()
            // Hips, waist, chest, shoulders and neck.
            .Ball(hips + new Vector3(0, -.01f, -.01f), new(.190f, .125f, .150f), 0)
            .Ball(waist - new Vector3(0, .045f, 0), new(.128f, .13f, .108f), .07f)
            .Ball(chest + new Vector3(0, .005f, -.01f), new(.172f, .130f, .125f), .06f)
            .Limb(yoke with { X = -shoulder.X * .85f }, yoke with { X = shoulder.X * .85f }, fromRadius: .076f, toRadius: .076f, blend: .06f)
            .Limb(yoke + new Vector3(0, .01f, 0), body[Bone.Head] - new Vector3(0, .05f, .01f), .085f, .055f, .06f)
            .BothSides((clay, side) => clay
                .Ball(chest + new Vector3(side * .068f, -.010f, .085f), new(.074f, .068f, .062f), .035f)
                .Ball(shoulder with { X = Abs(shoulder.X) * side }, new(.088f, .088f, .088f), .04f));
    }

    public static Piece Hauberk(Skeleton body, Paint iron, int triangles = 620) => new(() =>
    {
        var clay = Trunk(body).BothSides((clay, side) =>
        {
            Vector3 arm = body[Bone.LeftArm, side], elbow = body[Bone.LeftForeArm, side], wrist = body[Bone.LeftHand, side];
            clay.Limb(arm, elbow, .086f, .066f, .04f).Limb(elbow, Vector3.Lerp(elbow, wrist, .9f), .066f, .048f, .02f);
        });
        return ClayMesher.Symmetric(clay, .024f, triangles);
    }, iron with { Brush = (place, _) => iron.Colour * Rings(place) }, Bindings.Skin(body));

    /// <summary>A calm face of beaten bronze, and the mail that hangs from it.</summary>
    public static IEnumerable<Piece> Mask(Skeleton body, Paint bronze, Paint iron, Paint eyes)
    {
        yield return new(() =>
        {
            var clay = new Clay()
                // Head, face, chin and nose.
                .Ball(new(0, .028f, -.010f), new(.086f, .100f, .100f), 0)
                .Ball(new(0, -.040f, .030f), new(.068f, .086f, .074f), .03f)
                .Ball(new(0, -.100f, .070f), new(.026f, .022f, .022f), .02f)
                .Limb(new(0, .045f, .094f), new(0, -.034f, .124f), .010f, .014f, .008f)
                // On each side a cheekbone, a brow and the slit for an eye.
                .BothSides((clay, side) => clay
                    .Ball(new(side * .050f, -.020f, .070f), new(.024f, .020f, .022f), .016f)
                    .Limb(new(side * .012f, .030f, .102f), new(side * .066f, .046f, .070f), .011f, .008f, .006f)
                    .Ball(new(side * .034f, .006f, .110f), new(.022f, .010f, .024f), .006f, carve: true))
                // The line of the mouth.
                .Limb(new(-.020f, -.072f, .104f), new(.020f, -.072f, .104f), .006f, .006f, .003f, carve: true);
            return ClayMesher.Symmetric(clay, cell: .0105f, triangles: 360).Moved(Heads.Place(body));
        }, bronze, Bindings.Rigid(Bone.Head), Crease: 40);
        yield return Heads.RodPair(body, eyes, (new(-.018f, .004f, .090f), .003f), (new(-.034f, .006f, .092f), .007f),
            (new(-.048f, .005f, .084f), .003f));
        yield return new(() =>
        {
            var clay = new Clay()
                // A hood that widens over the shoulders, with an opening for the face.
                .Ball(new(0, .02f, -.03f), new(.098f, .100f, .104f), 0)
                .Limb(new(0, -.05f, -.035f), new(0, -.20f, -.045f), .100f, .165f, .05f)
                .Ball(new(0, -.01f, .125f), new(.078f, .098f, .118f), .010f, carve: true);
            return ClayMesher.Symmetric(clay, .016f, 190).Moved(Heads.Place(body));
        }, iron with { Brush = (place, _) => iron.Colour * Rings(place) }, Bindings.Neck(body), Crease: 45);
    }

    /// <summary>A tall helmet and the horsetail that streams from its top.</summary>
    public static IEnumerable<Piece> Crest(Skeleton body, Paint bronze, Paint iron, Vector3 hair)
    {
        var place = Heads.Place(body);
        var upright = Matrix4x4.CreateRotationX(-PI / 2) * Matrix4x4.CreateTranslation(0, 0, -.012f) * place;
        yield return new(() => Loft.Lathe(sides: 9,
            (.108f, .048f), (.110f, .070f), (.100f, .080f), (.094f, .130f), (.060f, .200f), (.026f, .250f), (.018f, .300f))
                .Moved(upright),
            iron, Bindings.Rigid(Bone.Head), Crease: 25);
        yield return new(() => Loft.Lathe(9, (.113f, .040f), (.118f, .052f), (.117f, .078f), (.108f, .084f)).Moved(upright)
            .Append(Loft.Lathe(6, (.020f, .285f), (.030f, .300f), (.030f, .318f), (.016f, .332f)).Moved(upright)), bronze,
                Bindings.Rigid(Bone.Head), Crease: 25);

        Vector3[] tail = [new(0, .315f, -.015f), new(0, .325f, -.150f), new(0, .180f, -.300f), new(0, -.060f, -.360f)];
        var joints = Array.ConvertAll(tail, point => Vector3.Transform(point, place));
        var first = body.AddStrand(new(Bone.Head, joints, -Vector3.UnitZ, ClothPhysics.Hair with { Stiffness = 46, Play = 75 }, []));
        yield return new(() => Loft.Rod(sides: 6,
                (joints[0], .012f), (Vector3.Lerp(joints[0], joints[1], .6f), .040f), (joints[1], .054f), (joints[2], .066f),
                (Vector3.Lerp(joints[2], joints[3], .6f), .050f), (joints[3], .006f)),
            hair, point =>
            {
                var nearest = 0;
                for (var i = 1; i < 3; i++)
                    if (Vector3.Distance(point, (joints[i] + joints[i + 1]) / 2) < Vector3.Distance(point,
                        (joints[nearest] + joints[nearest + 1]) / 2)) nearest = i;
                return Influences.Only((Bone)(first + nearest));
            }, Crease: 30);
    }

    /// <summary>Three plates that slide over each other on each shoulder, each a little wider at its lower end.</summary>
    public static Piece Pauldrons(Skeleton body, Paint bronze) => new(() =>
    {
        Solid plates = new();
        Vector3 left = body[Bone.LeftArm], arm = Vector3.Normalize(body[Bone.LeftForeArm] - left);
        var across = Vector3.Normalize(Vector3.Cross(arm, Vector3.UnitZ));
        for (var plate = 0; plate < 3; plate++)
        {
            float start = -.085f + plate * .062f, end = start + .095f, startRadius = .118f - plate * .010f;
            Vector3 Bent(float u, float v)
            {
                // The angle runs around the arm, from its front over the outside to its back.
                var (sin, cos) = SinCos((u - .5f) * 3.1f);
                var stands = startRadius * (1 + .22f * v);
                return left + arm * float.Lerp(start, end, v) + across * (cos * stands) + Vector3.UnitZ * (sin * stands);
            }
            plates.Append(Cloth.TwoSided((u, v) => Bent(1 - u, v), columns: 6, rows: 1, thickness: .016f));
        }
        return plates.Paired();
    }, bronze, Bindings.Skin(body, Bone.LeftShoulder, Bone.LeftArm, Bone.RightShoulder, Bone.RightArm), Crease: 25);

    /// <summary>Bronze guards on forearms and shins.</summary>
    public static Piece Greaves(Skeleton body, Paint bronze) => new(() =>
    {
        Solid Shell(Bone from, Bone to, float start, float end, float startRadius, float endRadius)
        {
            Vector3 At(float share) => Vector3.Lerp(body[from], body[to], share);
            return Loft.Rod(7, (At(start), startRadius * .86f), (At(start + .02f), startRadius),
                (At((start + end) / 2), (startRadius + endRadius) / 2),
                (At(end - .02f), endRadius), (At(end), endRadius * .86f));
        }
        return Shell(Bone.LeftForeArm, Bone.LeftHand, start: .22f, end: .96f, startRadius: .070f, endRadius: .058f)
            .Append(Shell(Bone.LeftLeg, Bone.LeftFoot, .04f, .72f, .104f, .096f)).Paired();
    }, bronze, Bindings.Skin(body, Bone.LeftForeArm, Bone.RightForeArm, Bone.LeftLeg, Bone.RightLeg), Crease: 35);

    /// <summary>Returns the brightness of the mail at a place, which varies a little from ring to ring.</summary>
    private static float Rings(Vector3 place) => .92f + .16f * Noise.Soft(12, place * 9);
}

using System.Numerics;
using Content.Rigging;
using Content.Shaping;

namespace Content.Bodies.Parts;

/// <summary>Trousers, bare legs, boots and foot rags. Legs start below the hip, since a skirt always covers the rest.</summary>
public static class Legs
{
    private static readonly Bone[] Bones =
    [
        Bone.Hips, Bone.LeftUpLeg, Bone.LeftLeg, Bone.LeftFoot, Bone.LeftToeBase,
        Bone.RightUpLeg, Bone.RightLeg, Bone.RightFoot, Bone.RightToeBase,
    ];

    public static Piece Trousers(Skeleton body, Vector3 dye, int triangles = 140) =>
        Leg(body, dye, thighRadius: .076f * body.Build.Girth, calfRadius: .078f * body.Build.Girth, calfShare: .42f, triangles);

    /// <summary>A starved leg without clothes.</summary>
    public static Piece Bare(Skeleton body, Vector3 skin, int triangles = 100) => Leg(body, skin, .064f, .052f, 1, triangles);

    public static Piece Boots(Skeleton body, Vector3 leather, int triangles = 260) =>
        Shoe(body, leather, topShare: .32f, shaftRadius: .080f * body.Build.Girth, footRadius: .052f, triangles);

    public static Piece Rags(Skeleton body, Vector3 dye, int triangles = 190) => Shoe(body, dye, .45f, .056f, .046f, triangles);

    /// <summary>Makes both legs, each down to a share of the way from knee to ankle.</summary>
    private static Piece Leg(Skeleton body, Vector3 dye, float thighRadius, float calfRadius, float calfShare, int triangles) => new(() =>
    {
        Vector3 hip = body[Bone.LeftUpLeg], knee = body[Bone.LeftLeg], ankle = body[Bone.LeftFoot];
        var clay = new Clay()
            .Limb(Vector3.Lerp(hip, knee, .3f), knee, thighRadius, calfRadius * .97f)
            .Limb(knee, Vector3.Lerp(knee, ankle, calfShare), calfRadius, calfRadius * (1.05f - .36f * calfShare), blend: .02f);
        return ClayMesher.Pair(clay, .025f, triangles);
    }, dye, Bindings.Skin(body, Bones));

    /// <summary>Makes both shoes, whose shafts begin at a share of the way from knee to ankle.</summary>
    private static Piece Shoe(Skeleton body, Vector3 dye, float topShare, float shaftRadius, float footRadius, int triangles) => new(() =>
    {
        Vector3 knee = body[Bone.LeftLeg], ankle = body[Bone.LeftFoot];
        Vector3 Foot(float x, float y, float z) => new(ankle.X + x, y, ankle.Z + z);
        var clay = new Clay()
            // Shaft, foot and toes. The sole is cut flat.
            .Limb(Vector3.Lerp(knee, ankle, topShare), ankle, shaftRadius, footRadius)
            .Limb(Foot(0, .05f, -.04f), Foot(-.008f, .042f, .11f), footRadius, footRadius, .03f)
            .Limb(Foot(-.008f, .042f, .11f), Foot(-.01f, .032f, .20f), footRadius, footRadius * .58f, .02f)
            .Block(Foot(0, -.1f, 0), new(.3f, .1f, .4f), rounding: .001f, blend: .004f, carve: true);
        return ClayMesher.Pair(clay, .02f, triangles);
    }, dye, Bindings.Skin(body, Bones), Crease: 35);
}

using System.Numerics;
using Content.Rigging;
using Content.Shaping;

namespace Content.Bodies.Parts;

/// <summary>What is left of people who were enslaved for too long.</summary>
public static class Thralls
{
    /// <summary>Stooped and thin, with arms that have grown long.</summary>
    public static readonly Physique Build = new()
    {
        Height = 1.76f, ShoulderHeight = 1.40f, NeckHeight = 1.50f, Stoop = .10f, Crane = .075f, Girth = .82f,
        UpperArm = .31f, ForeArm = .30f, ShoulderSpread = .185f,
    };

    /// <summary>What they wear around the hips; few strands are enough for a crowd.</summary>
    public static readonly SkirtCut Rags = new(Width: .225f, Ragged: .10f, Columns: 16, Strands: 6, Links: 1) { Weave = Weave.Rags };

    /// <summary>Bare trunk and arms: a cage of ribs over a hollow belly.</summary>
    public static Piece Trunk(Skeleton body, Vector3 skin, int triangles = 410) => new(() =>
    {
        Vector3 hips = body[Bone.Hips], chest = body[Bone.Spine02];
        var clay = new Clay()
            .Ball(hips, new(.125f, .10f, .095f), 0)
            .Limb(hips, chest, .082f, .088f, .05f)
            .Ball(chest - new Vector3(0, 0, .005f), new(.150f, .135f, .118f))
            .Ball(chest + new Vector3(0, .07f, -.055f), new(.12f, .09f, .08f), .05f)
            .Twice((clay, side) =>
            {
                Vector3 arm = body[Bone.LeftArm, side], elbow = body[Bone.LeftForeArm, side], wrist = body[Bone.LeftHand, side];
                var muscle = Vector3.Lerp(elbow, wrist, .4f);
                clay.Limb(chest + new Vector3(side * .03f, .085f, .03f), arm, .036f, .056f)
                    .Limb(arm, elbow, .053f, .036f, .02f)
                    .Limb(elbow, muscle, .040f, .046f, .02f)
                    .Limb(muscle, wrist, .046f, .034f, .02f);
                for (var rib = 0; rib < 2; rib++)
                    clay.Limb(
                        chest + new Vector3(side * .03f, -.015f - rib * .055f, .135f),
                        chest + new Vector3(side * .16f, .010f - rib * .055f, .050f), .010f, .012f, .012f, carve: true);
            });
        return Sculpt.Symmetric(clay, .02f, triangles);
    }, skin, Bindings.Skin(body), 45);

    /// <summary>Fallen cheeks, a hard mouth, eyes that catch the light like a dog's.</summary>
    public static IEnumerable<Piece> Face(Skeleton body, Vector3 skin, int triangles) =>
    [
        Heads.Face(body, skin, triangles, gaunt: 1), Heads.Mouth(body, skin * .25f),
        Heads.Eyes(body, new(Dyes.Steel, Glow: .25f)),
    ];

    /// <summary>The iron that marks a thrall: a collar and two shackles.</summary>
    public static Piece Irons(Skeleton body, Vector3 iron) => new(() =>
    {
        Vector3 neck = Vector3.Lerp(body[Bone.Head], body.End(Bone.Spine02), .55f);
        var up = Vector3.Normalize(body[Bone.Head] - body[Bone.Spine02]);
        Vector3 elbow = body[Bone.LeftForeArm], wrist = body[Bone.LeftHand];
        return Ring(neck - up * .024f, neck + up * .024f, .070f, .084f, 9)
            .Append(Ring(Vector3.Lerp(elbow, wrist, .76f), Vector3.Lerp(elbow, wrist, .95f), .040f, .054f, 7).Paired());
    }, new(iron, Shine: .4f), Bindings.Skin(body, Bone.Head, Bone.Spine02, Bone.LeftForeArm, Bone.RightForeArm), 30);

    private static Solid Ring(Vector3 from, Vector3 to, float inner, float outer, int sides) => Loft.Rod(sides,
        (from, inner), (Vector3.Lerp(from, to, .08f), outer), (Vector3.Lerp(from, to, .92f), outer), (to, inner));
}

using System.Numerics;
using Content.Bodies;
using Content.Rigging;
using Content.Shaping;

namespace Content.Armies.Figures;

/// <summary>Vests and aprons that craftsmen wear over their shirts.</summary>
public static class Aprons
{
    /// <summary>A sleeveless vest, a finger thicker than the trunk.</summary>
    /// <param name="half">Whether to make only the front, for a body whose back a cape covers.</param>
    public static Piece Vest(Skeleton body, bool half = false) => new(() =>
    {
        var girth = body.Build.Girth;
        var shoulder = body[Bone.LeftArm];
        var yoke = new Vector3(0, shoulder.Y - .02f, shoulder.Z);
        var clay = new Clay()
            .Ball(body[Bone.Spine01] - new Vector3(0, .04f, 0), new Vector3(.152f, .17f, .122f) * girth, 0)
            .Ball(body[Bone.Spine02] - new Vector3(0, .01f, -.01f), new Vector3(.196f, .160f, .146f) * girth, .08f)
            .Limb(yoke with { X = -shoulder.X * .78f }, yoke with { X = shoulder.X * .78f }, .096f * girth, .096f * girth, blend: .07f);
        if (half) clay.Block(new(0, shoulder.Y - .2f, -.32f), new(.6f, .5f, .32f), rounding: .002f, blend: .004f, carve: true);
        return ClayMesher.Symmetric(clay, cell: .026f, triangles: 240);
    }, default, Bindings.Skin(body, Bone.Spine, Bone.Spine01, Bone.Spine02, Bone.LeftShoulder, Bone.RightShoulder), Crease: 50);

    /// <summary>A leather apron from the chest to the knees.</summary>
    public static IEnumerable<Piece> Bib(Skeleton body, Vector3 leather)
    {
        Vector3 chest = body[Bone.Spine02] + new Vector3(0, -.02f, .185f), knee = new(0, body[Bone.LeftLeg].Y + .02f, .27f);
        var binding = Bindings.Skin(body, Bone.Hips, Bone.Spine, Bone.Spine01, Bone.Spine02);
        yield return new(() =>
        {
            Vector3 Hung(float u, float v)
            {
                var halfWidth = float.Lerp(.085f, .19f, MathF.Min(1, v * 2.2f));
                var x = (.5f - u) * 2 * halfWidth;
                return Vector3.Lerp(chest, knee, v) with { X = x } - new Vector3(0, 0, x * x * 1.9f);
            }
            return Cloth.Sheet(Hung, columns: 4, rows: 5, thickness: .014f);
        }, leather, binding, Crease: 30);
    }
}

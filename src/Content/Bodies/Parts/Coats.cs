using System.Numerics;
using Content.Rigging;
using Content.Shaping;

namespace Content.Bodies.Parts;

/// <summary>The long belted coat of the valley with its skirt.</summary>
public static class Coats
{
    /// <summary>The clothed trunk without arms. Coats are cut from it, and belts and straps are pressed onto it.</summary>
    /// <param name="seat">Factor for the width of the hips; below 1 they stay well inside a skirt that is worn over them.</param>
    public static Clay Trunk(Skeleton body, float seat = 1)
    {
        var girth = body.Build.Girth;
        var shoulder = body[Bone.LeftArm];
        var yoke = new Vector3(0, shoulder.Y - .02f, shoulder.Z);
        var neck = body[Bone.Head] - new Vector3(0, .06f, .01f);
        return new Clay()
            // Hips, waist, chest, shoulders, and the slopes up to the neck.
            .Ball(body[Bone.Hips] + new Vector3(0, .01f, 0), new Vector3(.150f * seat, .12f, .118f * seat) * girth, 0)
            .Ball(body[Bone.Spine01] - new Vector3(0, .03f, 0), new Vector3(.132f, .15f, .104f) * girth, .08f)
            .Ball(body[Bone.Spine02] - new Vector3(0, .01f, -.01f), new Vector3(.172f, .15f, .122f) * girth, .08f)
            .Limb(yoke with { X = -shoulder.X * .8f }, yoke with { X = shoulder.X * .8f }, .072f * girth, .072f * girth, blend: .07f)
            .BothSides((clay, side) => clay.Limb(yoke + new Vector3(side * .11f, .015f, .005f), neck, .05f * girth, .045f * girth, .05f));
    }

    public static Piece Jacket(Skeleton body, Vector3 dye, int triangles = 560) => new(() =>
    {
        var girth = body.Build.Girth;
        var clay = Trunk(body, seat: .84f).BothSides((clay, side) =>
        {
            Vector3 elbow = body[Bone.LeftForeArm, side], wrist = body[Bone.LeftHand, side];
            clay.Limb(body[Bone.LeftArm, side], elbow, .074f * girth, .056f * girth, .05f)
                .Limb(elbow, Vector3.Lerp(elbow, wrist, .78f), .058f * girth, .058f * girth, .02f);
        });
        return ClayMesher.Symmetric(clay, .024f, triangles);
    }, dye, Bindings.Skin(body));

    /// <summary>The pleated skirt of a coat with its lining, and a braid along its edges if one is given.</summary>
    /// <param name="trunk">The body that it is worn around, if not the trunk of a coat.</param>
    public static IEnumerable<Piece> Skirt(
        Skeleton body, Paint dye, Vector3 lining, SkirtCut cut, Vector3? braid = null, Clay? trunk = null)
    {
        const int rows = 4;
        var middle = body[Bone.Spine] + new Vector3(0, .01f - cut.Drop, 0);
        var drape = cut.Drape(middle, new(() => Girth.Around(trunk ?? Trunk(body), middle)));
        var binding = cut.BindStrands(body, middle, drape);
        yield return new(() => Cloth.Lining(drape, cut.Columns, rows, cut.Thickness, 1), lining, binding);
        if (braid is null)
        {
            yield return new(() => Cloth.Sheet(drape, cut.Columns, rows, cut.Thickness), dye, binding, Crease: 25);
            yield break;
        }

        // The braid is part of the cloth, not laid on it, so that it can't sink in when the cloth bends.
        var edge = 1f / cut.Columns;
        float[] across = [0, edge * .22f, edge * .62f, .. Enumerable.Range(1, cut.Columns - 1).Select(i => i * edge),
            1 - edge * .62f, 1 - edge * .22f, 1];
        float[] down = [0, .25f, .5f, .75f, .92f, .965f, 1];
        bool IsBraid(int column, int row) => row == 4 && column > 0 && column < across.Length - 2
            || row <= 4 && (column == 1 || column == across.Length - 3);
        yield return new(
            () => Cloth.Patch(drape, across, down, (column, row) => !IsBraid(column, row))
                .Append(Cloth.Rim(drape, across, down, cut.Thickness)),
            dye, binding, Crease: 25);
        yield return new(() => Cloth.Patch(drape, across, down, IsBraid), braid.Value, binding, Crease: 25);
    }
}

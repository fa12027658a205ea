using System.Numerics;
using Content.Rigging;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Bodies.Parts;

/// <summary>Cloaks of felt and fur that hang from the shoulders.</summary>
public static class Cloaks
{
    /// <summary>Share of a cloak's length that lies on the shoulders.</summary>
    private const float Yoke = .16f;

    /// <summary>Radians from the middle of the back to either edge of a cloak.</summary>
    private const float Reach = 1.75f;

    /// <summary>A felt cloak over the back, from the collar to the hem, wider than the shoulders on which it lies.</summary>
    public static IEnumerable<Piece> Cape(Skeleton body, Vector3 dye, float hem = .5f, float ragged = 0, int columns = 14)
    {
        var shoulder = body[Bone.LeftArm];
        var neck = Vector3.Lerp(body[Bone.Spine02], body[Bone.Head], .62f);
        float top = shoulder.Y + .035f, spread = .055f - shoulder.X;
        Vector3 Draped(float u, float v)
        {
            var angle = PI + (1 - u * 2) * Reach;
            if (v < Yoke)
            {
                var part = v / Yoke;
                return new(
                    Sin(angle) * float.Lerp(.075f, spread, Sin(part * PI / 2)), top + .065f * (1 - part * part),
                    neck.Z + Cos(angle) * float.Lerp(.070f, .135f, part));
            }
            var drop = (v - Yoke) / (1 - Yoke);
            var column = (int)(u * columns + .5f);
            // Every second column lies deeper, and each fold differs from its neighbours.
            var fold = Cos(u * columns * PI) * (.021f + .011f * Noise.Uneven(72, column)) * Sqrt(drop);
            var torn = Noise.Uneven(71, column) * ragged * drop * drop;
            return new(
                Sin(angle) * (spread * (1 + drop * .20f) + fold), float.Lerp(top, hem, drop) + torn,
                neck.Z + Cos(angle) * (.135f + .165f * drop + fold));
        }
        var binding = BindStrands(body, Draped, top, hem);
        yield return new(() => Cloth.Sheet(Draped, columns, rows: 6, thickness: .02f), dye, binding, Crease: 25);
        yield return new(() => Cloth.Lining(Draped, columns, rows: 6, thickness: .02f), dye * .6f, binding);
    }

    /// <summary>Hangs strands on the chest that carry a cloak from the shoulder blades down.</summary>
    private static Binding BindStrands(Skeleton body, Drape drape, float top, float hem)
    {
        const int strands = 4, links = 3;
        var girth = body.Build.Girth;
        // The thighs are as thick as the skirt of the coat around them, which would come through the cloak otherwise.
        var thigh = .25f * girth;
        Limb[] back =
        [
            new(Bone.Hips, Bone.Spine01, .175f * girth), new(Bone.Spine01, Bone.Spine02, .185f * girth),
            new(Bone.LeftUpLeg, Bone.LeftLeg, thigh),
            new(Bone.LeftLeg, Bone.LeftFoot, .15f * girth), new(Bone.RightUpLeg, Bone.RightLeg, thigh),
            new(Bone.RightLeg, Bone.RightFoot, .15f * girth),
        ];
        var first = body.Count;
        for (var i = 0; i < strands; i++)
        {
            var u = (i + .5f) / strands;
            Vector3[] joints = [.. Enumerable.Range(0, links + 1).Select(k => drape(u, float.Lerp(Yoke, 1, (float)k / links)))];
            var outward = joints[^1] - body[Bone.Spine02];
            body.AddStrand(new(Bone.Spine02, joints, Vector3.Normalize(outward with { Y = 0 }), ClothPhysics.Cloak, back));
        }
        var centre = body[Bone.Spine02].Z;
        return Bindings.Curtain(Bone.Spine02, first, strands, links, point =>
        {
            // The angle runs from the left front around the back to the right front.
            var angle = Atan2(point.X, centre - point.Z);
            return ((angle / Reach + 1) / 2 * strands - .5f, (top - point.Y) / (top - hem));
        });
    }

    /// <summary>A shaggy pelt around the shoulders.</summary>
    public static Piece Mantle(Skeleton body, Vector3 fur, int seed = 5) => new(() =>
    {
        var shoulder = body[Bone.LeftArm];
        return Pelt.Cover((rise, angle, lift) =>
        {
            var fall = Sin(Min((1 - rise) * 1.2f, 1.1f) * PI / 2);
            return new(
                Sin(angle) * (float.Lerp(.075f, .125f - shoulder.X, fall) + lift),
                shoulder.Y + .150f - .34f * (1 - rise) * (1 - rise),
                shoulder.Z + .005f + Cos(angle) * (float.Lerp(.075f, .190f, fall) + lift));
        }, locks: 11, tiers: 3, depth: .022f, seed);
    }, fur, Bindings.Skin(body, Bone.Spine02, Bone.LeftShoulder, Bone.RightShoulder, Bone.LeftArm, Bone.RightArm), Crease: 20);
}

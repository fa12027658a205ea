using System.Numerics;
using Content.Rigging;
using Content.Shaping;
using Engine.Numerics;
using static System.MathF;

namespace Content.Bodies.Parts;

/// <summary>The cut of a skirt, in metres.</summary>
/// <param name="Hem">Height of the hem above the ground.</param>
/// <param name="Width">Half of the hem's width; a little less from front to back.</param>
/// <param name="Ragged">How far the hem is torn up and down.</param>
/// <param name="Drop">How far below the waist the skirt begins.</param>
/// <param name="Columns">Number of flat pieces around the waist.</param>
/// <param name="Links">Number of links in each strand that carries it around the legs.</param>
/// <param name="ThighRadius">Radius of the thighs that push the cloth away, on a man.</param>
public sealed record SkirtCut(
    float Hem = .42f, float Width = .275f, float Ragged = 0, float Drop = 0, int Columns = 26, float Thickness = .018f,
    int Links = 2, float ThighRadius = .124f)
{
    /// <summary>Half of the opening in front, in radians around the waist.</summary>
    private const float HalfOpening = .12f;

    /// <summary>Share of the usual push to the sides that cloth in front gets from a raised thigh.</summary>
    private const float SidewaysShare = .45f;
    private const int Pleats = 9;

    /// <summary>Number of strands that carry the skirt around the legs. With fewer, raised thighs come through between two of them.</summary>
    private const int Strands = 12;

    public ClothPhysics Physics { get; init; } = ClothPhysics.Wool;

    /// <summary>Depth of its pleats; 1 is a coat's.</summary>
    public float Pleated { get; init; } = 1;

    /// <summary>Returns the shape of the skirt around a waist, open in front so that the legs can stride.</summary>
    public Drape Drape(Vector3 middle, Lazy<Girth> girth) => (u, v) =>
    {
        var angle = HalfOpening + u * (Tau - 2 * HalfOpening);
        // Pleats are a zigzag around the waist, which grows towards the hem and is deepest at the back.
        var pleat = (Abs(angle * Pleats / Tau % 1 - .5f) * 2 - .5f) * v;
        var swell = 1 + pleat * .17f * Pleated * (.4f + .6f * Abs(Sin(angle / 2)));
        float waist = girth.Value.At(angle) + Thickness / 3, fall = Pow(v, .68f);
        var torn = Noise.Uneven(77, (int)(u * Columns + .5f)) * Ragged * v * v;
        return new(
            -Sin(angle) * float.Lerp(waist, Width, fall) * swell,
            float.Lerp(middle.Y, Hem, v) + torn - pleat * Thickness * .66f,
            middle.Z + Cos(angle) * float.Lerp(waist, Width * .87f, fall) * swell);
    };

    /// <summary>Returns the legs as shapes that push away the cloth around them.</summary>
    public static Limb[] Legs(Skeleton body, float thighRadius)
    {
        var thigh = thighRadius * body.Build.Girth;
        return
        [
            new(Bone.LeftUpLeg, Bone.LeftLeg, thigh), new(Bone.LeftLeg, Bone.LeftFoot, thigh * .875f),
            new(Bone.RightUpLeg, Bone.RightLeg, thigh), new(Bone.RightLeg, Bone.RightFoot, thigh * .875f),
        ];
    }

    /// <summary>Hangs strands on the hips, evenly around the legs, that carry the cloth of a drape.</summary>
    public Binding BindStrands(Skeleton body, Vector3 middle, Drape drape)
    {
        var legs = Legs(body, ThighRadius);
        var first = body.Count;
        for (var i = 0; i < Strands; i++)
        {
            var angle = (i + .5f) * Tau / Strands;
            var u = (angle - HalfOpening) / (Tau - 2 * HalfOpening);
            Vector3[] joints = [.. Enumerable.Range(0, Links + 1).Select(k => drape(u, (float)k / Links))];
            // A raised thigh lifts the front of a coat forward and doesn't spread it to the sides.
            var outward = Vector3.Normalize(new(-Sin(angle) * (Cos(angle) > 0 ? SidewaysShare : 1), 0, Cos(angle)));
            body.AddStrand(new(Bone.Hips, joints, outward, Physics, legs));
        }
        return Bindings.Curtain(Bone.Hips, first, Strands, Links, point =>
        {
            var angle = Atan2(-point.X, point.Z - middle.Z);
            return ((angle < 0 ? angle + Tau : angle) / Tau * Strands - .5f, (middle.Y - point.Y) / (middle.Y - Hem));
        });
    }
}

/// <summary>Metres that a body reaches around a point inside it, measured once.</summary>
public sealed class Girth(float[] reaches)
{
    private const int Steps = 32;

    public static Girth Around(Clay clay, Vector3 middle)
    {
        var reaches = new float[Steps + 1];
        for (var i = 0; i <= Steps; i++)
            reaches[i] = Strap.Reach(clay, middle, new(-Sin(i * Tau / Steps), 0, Cos(i * Tau / Steps)));
        return new(reaches);
    }

    public float At(float angle)
    {
        var place = Math.Clamp(angle / Tau * Steps, 0, Steps - .01f);
        return float.Lerp(reaches[(int)place], reaches[(int)place + 1], place % 1);
    }
}

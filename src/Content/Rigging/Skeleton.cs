using System.Numerics;
using System.Runtime.InteropServices;

namespace Content.Rigging;

/// <summary>Joints of a body in its relaxed A-pose, where no bone is turned. The body looks along +z; its right hand is at +x.</summary>
public sealed class Skeleton
{
    public const int Bones = 22;

    /// <summary>For each bone the number of the one from which it hangs, in the order of <see cref="Bone"/>.</summary>
    private static readonly int[] Parents =
        [-1, 0, 1, 2, 3, 4, 3, 6, 7, 8, 3, 10, 11, 12, 0, 14, 15, 16, 0, 18, 19, 20];

    private readonly Vector3[] places = new Vector3[Bones];
    private readonly Vector3[] ends = new Vector3[Bones];
    private readonly List<Strand> hanging = [];
    private readonly HeldBounds[] held = new HeldBounds[2];
    private readonly Vector3[][] outline = [.. Enumerable.Repeat(Array.Empty<Vector3>(), Bones)];

    /// <summary>Creates a skeleton without strands.</summary>
    public Skeleton(Physique build, float size = 1)
    {
        (Build, Size) = (build, size);
        Scale = build.Height * size / 1.8f;
        float hip = build.HipHeight, shoulder = build.ShoulderHeight, scale = build.Height / 1.8f;

        // Returns a place on the spine, from the hips (0) to the shoulders (1).
        Vector3 Back(float share) => new(0, float.Lerp(hip, shoulder, share), build.Stoop * share * share);

        var skull = new Vector3(0, build.NeckHeight, build.Stoop + build.HeadForward);
        var nape = Vector3.Lerp(Back(1), skull, .3f);
        Set(Bone.Hips, Back(.04f), Back(.2f));
        Set(Bone.Spine, Back(.2f), Back(.45f));
        Set(Bone.Spine01, Back(.45f), Back(.7f));
        Set(Bone.Spine02, Back(.7f), nape);
        Set(Bone.NeckTwist01, nape, skull);
        Set(Bone.Head, skull, skull with { Y = build.Height - .05f * scale });

        var arm = Back(1) + new Vector3(-build.ShoulderSpread, -.005f * scale, -.01f * scale);
        var elbow = arm + build.UpperArm * Vector3.Normalize(new Vector3(-.62f, -.78f, -.03f));
        var along = Vector3.Normalize(new Vector3(-.55f, -.82f, .16f));
        var wrist = elbow + build.ForeArm * along;
        SetPair(Bone.LeftShoulder, Back(.97f) - new Vector3(.035f * scale, 0, 0), arm);
        SetPair(Bone.LeftArm, arm, elbow);
        SetPair(Bone.LeftForeArm, elbow, wrist);
        SetPair(Bone.LeftHand, wrist, wrist + along * .12f * scale);

        var thigh = new Vector3(-build.HipSpread, hip, 0);
        var ankle = new Vector3(-build.FootSpread, .085f * scale, -.015f * scale);
        var knee = Vector3.Lerp(thigh, ankle, .49f) + new Vector3(0, 0, .02f * scale);
        var ball = ankle + new Vector3(-.012f, -.060f, .115f) * scale;
        SetPair(Bone.LeftUpLeg, thigh, knee);
        SetPair(Bone.LeftLeg, knee, ankle);
        SetPair(Bone.LeftFoot, ankle, ball);
        SetPair(Bone.LeftToeBase, ball, ball + new Vector3(-.008f, -.002f, .075f) * scale);

        // So far everything had the size of the build.
        for (var i = 0; i < Bones; i++) (places[i], ends[i]) = (places[i] * size, ends[i] * size);
    }

    public Physique Build { get; }

    /// <summary>Scale of the body compared with its <see cref="Build"/>.</summary>
    public float Size { get; }

    /// <summary>Height of the body, divided by that of a man of 1.8 m.</summary>
    public float Scale { get; }

    /// <summary>Cloth and hair that hang from the bones.</summary>
    public ReadOnlySpan<Strand> Strands => CollectionsMarshal.AsSpan(hanging);

    /// <summary>Number of all bones, including those of the strands.</summary>
    public int Count { get; private set; } = Bones;

    /// <summary>Place of the joint at which a bone begins.</summary>
    public Vector3 this[Bone bone] => places[(int)bone];

    /// <summary>
    /// The joint of a bone or its twin on the other side. The bone is named by the left one; the side is -1 for the left and 1 for the
    /// right.
    /// </summary>
    public Vector3 this[Bone left, float side] => this[Of(left, side > 0)];

    /// <summary>Returns where a bone ends.</summary>
    public Vector3 End(Bone bone) => ends[(int)bone];

    /// <summary>Returns the number of the bone from which another one hangs, or -1 for the hips.</summary>
    public static int Parent(int bone) => Parents[bone];

    /// <summary>Returns a bone of the left side, or its twin on the right, which comes four places later in <see cref="Bone"/>.</summary>
    public static Bone Of(Bone left, bool right) => right ? left + 4 : left;

    /// <summary>Hangs a strand on the body and returns the number of its first bone.</summary>
    public int AddStrand(Strand strand)
    {
        var first = Count;
        hanging.Add(strand);
        Count += strand.Links;
        return first;
    }

    /// <summary>Returns the space that the thing in a hand takes up.</summary>
    public HeldBounds Held(bool right) => held[right ? 1 : 0];

    /// <summary>Sets the space that the thing in a hand takes up.</summary>
    public void Hold(bool right, HeldBounds thing) => held[right ? 1 : 0] = thing;

    /// <summary>Outermost points of everything that a bone carries, hats and quivers included. A fallen body lies on them.</summary>
    public ReadOnlySpan<Vector3> Outline(Bone bone) => outline[(int)bone];

    public void Outline(Bone bone, Vector3[] points) => outline[(int)bone] = points;

    /// <summary>Returns the same body, taller or shorter as a whole. Outlines aren't copied.</summary>
    public Skeleton Resized(float size)
    {
        var resized = new Skeleton(Build, size);
        foreach (var strand in hanging) resized.AddStrand(strand.Resized(size));
        for (var i = 0; i < 2; i++) resized.held[i] = held[i].Resized(size);
        return resized;
    }

    private void Set(Bone bone, Vector3 joint, Vector3 end) => (places[(int)bone], ends[(int)bone]) = (joint, end);

    private void SetPair(Bone left, Vector3 joint, Vector3 end)
    {
        Set(left, joint, end);
        Set(Of(left, right: true), joint with { X = -joint.X }, end with { X = -end.X });
    }
}

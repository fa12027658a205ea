namespace Roguelike.Feel;

public sealed partial class CoatSkirt
{
    /// <summary>
    /// What lies nearer to a leg than this share of a thigh is trousers; the upper part of the skirt stays on the body; and a
    /// panel gives way a little before a leg touches it.
    /// </summary>
    private const float LegRadius = .26f, WaistShare = .3f, Margin = 4;

    private static readonly string[] Joints = ["Hips", "LeftUpLeg", "RightUpLeg", "LeftLeg", "RightLeg", "LeftFoot", "RightFoot"];

    /// <summary>Finds the skirt in the body's mesh and hangs part of its weight on the panels. Answers whether there is one.</summary>
    private bool Build(SkinnedMeshRenderer skin)
    {
        var bones = skin.Bones;
        var joints = new int[Joints.Length];
        for (var i = 0; i < joints.Length; i++)
        {
            joints[i] = Array.FindIndex(bones, bone => bone != null && bone.Name == Joints[i]);
            if (joints[i] < 0) return false;
        }
        var mesh = skin.Mesh!.Copy();
        if (mesh.Weights.Length != mesh.Positions.Length) return false;
        Vector3[] at = [.. joints.Select(joint => At(mesh, joint))];
        var (hipJoint, knee) = ((at[1] + at[2]) / 2, (at[3] + at[4]) / 2);
        var (sink, thigh) = ((knee - hipJoint).Unit(), Vector3.Distance(at[1], at[3]));
        var ahead = (Toe(bones, mesh, joints[5]) ?? Vector3.UnitZ).Along(sink).Unit();

        List<int> skirt = [];
        for (var i = 0; i < mesh.Positions.Length; i++)
        {
            var point = mesh.Positions[i];
            var depth = Vector3.Dot(point - hipJoint, sink);
            if (depth <= 0 || depth >= 1.2f * thigh || Array.IndexOf(joints, mesh.Weights[i].Bone0) is < 0 or > 4) continue;
            if (MathF.Min(FromLeg(point, 1), FromLeg(point, 2)) <= LegRadius * thigh) continue;
            skirt.Add(i);
            hemDepth = MathF.Max(hemDepth, depth);
        }
        if (skirt.Count == 0) return false;
        MeasureFlare(mesh, skirt, hipJoint, sink, ahead);
        HangPanels(skin, mesh, joints[0], hipJoint, sink, ahead);
        var moved = Share(mesh, skirt, hipJoint, sink, ahead, thigh, bones.Length);
        skin.Mesh = mesh;
        (knees, feet) = ([bones[joints[3]]!, bones[joints[4]]!], [bones[joints[5]]!, bones[joints[6]]!]);
        Log.Info(
            $"[Roguelike] coat skirt: {moved} vertices on the panels, hem {hemDepth / thigh:0.00} thighs down, "
            + $"flare +{frontFlare:0}/-{backFlare:0} deg");
        return true;

        float FromLeg(Vector3 point, int side) =>
            MathF.Min(Segment(point, at[side], at[side + 2]), Segment(point, at[side + 2], at[side + 4]));
    }

    /// <summary>Where a bone is in the resting mesh.</summary>
    private static Vector3 At(Mesh mesh, int bone) =>
        Matrix4x4.Invert(mesh.BindPoses[bone], out var place) ? place.Translation : default;

    private static Vector3? Toe(Transform?[] bones, Mesh mesh, int foot)
    {
        var toe = bones[foot]!.ChildCount > 0 ? Array.IndexOf(bones, bones[foot]!.Children[0]) : -1;
        return toe < 0 ? null : At(mesh, toe) - At(mesh, foot);
    }

    /// <summary>How far a point is from a line between two others.</summary>
    private static float Segment(Vector3 point, Vector3 from, Vector3 to)
    {
        var way = to - from;
        var share = Vector3.Dot(point - from, way) / MathF.Max(way.LengthSquared(), 1e-8f);
        return Vector3.Distance(point, from + way * Math.Clamp(share, 0, 1));
    }

    /// <summary>Gives a bone a share of a point; of the five that then carry it, the four strongest stay.</summary>
    private static BoneWeights Blend(BoneWeights old, int bone, float share)
    {
        Span<(byte Bone, float Share)> all =
        [
            (old.Bone0, old.Share0 * (1 - share)), (old.Bone1, old.Share1 * (1 - share)), (old.Bone2, old.Share2 * (1 - share)),
            (old.Bone3, old.Share3 * (1 - share)), ((byte)bone, share),
        ];
        all.Sort(static (a, b) => b.Share.CompareTo(a.Share));
        var sum = all[0].Share + all[1].Share + all[2].Share + all[3].Share;
        return new(
            all[0].Bone, all[1].Bone, all[2].Bone, all[3].Bone,
            all[0].Share / sum, all[1].Share / sum, all[2].Share / sum, all[3].Share / sum);
    }

    /// <summary>How far the hem stands out by itself, in front and behind.</summary>
    private void MeasureFlare(Mesh mesh, List<int> skirt, Vector3 hipJoint, Vector3 sink, Vector3 ahead)
    {
        float reach = 0, reachBack = 0;
        foreach (var i in skirt)
        {
            var from = mesh.Positions[i] - hipJoint;
            if (Vector3.Dot(from, sink) <= .8f * hemDepth) continue;
            var aside = Vector3.Dot(from, ahead);
            (reach, reachBack) = (MathF.Max(reach, aside), MathF.Max(reachBack, -aside));
        }
        frontFlare = MathF.Atan2(reach, hemDepth) * Angles.ToDegrees - Margin;
        backFlare = MathF.Atan2(reachBack, hemDepth) * Angles.ToDegrees - Margin;
    }

    private void HangPanels(SkinnedMeshRenderer skin, Mesh mesh, int hip, Vector3 hipJoint, Vector3 sink, Vector3 ahead)
    {
        var toHips = mesh.BindPoses[hip];
        hips = skin.Bones[hip]!;
        centre = Vector3.Transform(hipJoint, toHips);
        down = Vector3.TransformNormal(sink, toHips).Unit();
        forward = Vector3.TransformNormal(ahead, toHips).Unit();
        axis = Vector3.Cross(down, forward).Unit();
        front = new SceneObject("CoatSkirtFront", hips).Transform;
        back = new SceneObject("CoatSkirtBack", hips).Transform;
        front.LocalPosition = back.LocalPosition = centre;
        var toPanel = toHips * Matrix4x4.CreateTranslation(-centre);
        mesh.BindPoses = [.. mesh.BindPoses, toPanel, toPanel];
        skin.Bones = [.. skin.Bones, front, back];
    }

    /// <summary>The nearer to the hem and the further from the side seams, the more a point belongs to its panel.</summary>
    private int Share(Mesh mesh, List<int> skirt, Vector3 hipJoint, Vector3 sink, Vector3 ahead, float thigh, int firstPanel)
    {
        var moved = 0;
        foreach (var i in skirt)
        {
            var from = mesh.Positions[i] - hipJoint;
            var aside = Vector3.Dot(from, ahead);
            var share = Smooth.Ease(Smooth.Share(WaistShare * hemDepth, hemDepth, Vector3.Dot(from, sink)))
                * Math.Clamp(MathF.Abs(aside) / (.25f * thigh), 0, 1);
            if (share <= 0) continue;
            mesh.Weights[i] = Blend(mesh.Weights[i], aside < 0 ? firstPanel + 1 : firstPanel, share);
            moved++;
        }
        return moved;
    }
}

namespace Roguelike.Rig;

/// <summary>The bones that are moved by calculation, found by their names. Any may be missing.</summary>
internal sealed class RigBones
{
    public Transform? Hips { get; private set; }

    public Transform? SpineBase { get; private set; }

    public Transform? SpineMiddle { get; private set; }

    public Transform? Spine { get; private set; }

    public Transform? Head { get; private set; }

    public Transform? LeftArm { get; private set; }

    public Transform? LeftForeArm { get; private set; }

    public Transform? LeftHand { get; private set; }

    public Transform? RightArm { get; private set; }

    public Transform? RightForeArm { get; private set; }

    public Transform? RightHand { get; private set; }

    public Transform? LeftUpLeg { get; private set; }

    public Transform? LeftLeg { get; private set; }

    public Transform? LeftFoot { get; private set; }

    public Transform? RightUpLeg { get; private set; }

    public Transform? RightLeg { get; private set; }

    public Transform? RightFoot { get; private set; }

    public Transform? WeaponHand { get; private set; }

    public Transform? ThrowArm { get; private set; }

    public Transform? ThrowForeArm { get; private set; }

    public Transform? ThrowHand => ThrowArm == null ? null : ThrowArm == LeftArm ? LeftHand : RightHand;

    public static RigBones Of(Transform? body, RigProfile profile)
    {
        RigBones bones = new();
        if (body != null) bones.Collect(body, profile);
        return bones;
    }

    private void Collect(Transform bone, RigProfile profile)
    {
        Take(bone);
        if (bone.Name == profile.WeaponHand) WeaponHand = bone;
        if (bone.Name == profile.ThrowArm)
        {
            ThrowArm = bone;
            ThrowForeArm = bone.ChildCount > 0 ? bone.Children[0] : null;
            foreach (var child in bone.Children)
                if (child.Name.EndsWith("ForeArm", StringComparison.Ordinal)) ThrowForeArm = child;
        }
        foreach (var child in bone.Children)
            if (child.Owner.Active) Collect(child, profile);
    }

    /// <summary>Keeps a bone if it has one of these names. In a skeleton "Spine" is the lowest of three, "Spine02" the highest.</summary>
    private void Take(Transform bone)
    {
        switch (bone.Name)
        {
            case "Hips": Hips = bone; break;
            case "Spine": SpineBase = bone; break;
            case "Spine01": SpineMiddle = bone; break;
            case "Spine02": Spine = bone; break;
            case "Head": Head = bone; break;
            case "LeftArm": LeftArm = bone; break;
            case "LeftForeArm": LeftForeArm = bone; break;
            case "LeftHand": LeftHand = bone; break;
            case "RightArm": RightArm = bone; break;
            case "RightForeArm": RightForeArm = bone; break;
            case "RightHand": RightHand = bone; break;
            case "LeftUpLeg": LeftUpLeg = bone; break;
            case "LeftLeg": LeftLeg = bone; break;
            case "LeftFoot": LeftFoot = bone; break;
            case "RightUpLeg": RightUpLeg = bone; break;
            case "RightLeg": RightLeg = bone; break;
            case "RightFoot": RightFoot = bone; break;
        }
    }
}

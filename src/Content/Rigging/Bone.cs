namespace Content.Rigging;

/// <summary>
/// The bones that every body shares, parents before children. Strands of cloth and hair are numbered after them.
/// </summary>
public enum Bone
{
    Hips, Spine, Spine01, Spine02, NeckTwist01, Head,
    LeftShoulder, LeftArm, LeftForeArm, LeftHand,
    RightShoulder, RightArm, RightForeArm, RightHand,
    LeftUpLeg, LeftLeg, LeftFoot, LeftToeBase,
    RightUpLeg, RightLeg, RightFoot, RightToeBase,
}

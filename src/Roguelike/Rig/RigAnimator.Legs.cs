namespace Roguelike.Rig;

public sealed partial class RigAnimator
{
    private const float LegTwistRate = 540;

    private float aimWeight, legTwist, strideWeight;
    private bool legsBack;

    private float StanceYaw =>
        Current == Action.Throw && OverLegs
            ? Smooth.Mix(profile.StanceYawAtStart, profile.StanceYaw, Smooth.Share(pose.Start, pose.Top, ClipTime))
        : Current is Action.Throw or Action.None ? profile.StanceYaw
        : 0;

    private (Vector3 Left, Vector3 Right)? Feet() =>
        bones.LeftFoot != null && bones.RightFoot != null && bones.LeftLeg != null && bones.RightLeg != null
            ? (bones.LeftFoot.Position, bones.RightFoot.Position)
            : null;

    private void PlantFeet(Vector3 left, Vector3 right)
    {
        if (bones.LeftUpLeg != null) LegIk.Reach(bones.LeftUpLeg, bones.LeftLeg!, bones.LeftFoot!, left, Right);
        if (bones.RightUpLeg != null) LegIk.Reach(bones.RightUpLeg, bones.RightLeg!, bones.RightFoot!, right, Right);
    }

    /// <summary>While the upper body aims, the hips turn to where the legs run.</summary>
    private void TwistLegs(float seconds)
    {
        var stance = StanceYaw;
        var goal = -stance;
        if (upperWeight <= 0 || bones.Hips == null || bones.SpineBase == null)
        {
            (legTwist, legsBack, strideWeight) = (goal, false, 0);
            return;
        }
        if (moving && pace.Velocity.LengthSquared() > .01f)
            goal = Gait.ShotLegs(Angles.Signed(Transform.Forward, Ground.Flat(pace.Velocity), Vector3.UnitY), stance, ref legsBack);
        legTwist = Smooth.Toward(legTwist, goal, LegTwistRate * seconds);
        strideWeight = Smooth.Toward(strideWeight, moving ? 1 : 0, seconds / .15f);
        var free = upperWeight * strideWeight;
        TurnBone(bones.Hips, Vector3.UnitY, (stance + legTwist) * upperWeight);
        var upright = Quaternion.Identity;
        var line = bones.SpineBase.Position - bones.Hips.Position;
        if (line.LengthSquared() > 1e-8f) upright = Quaternion.Slerp(upright, Turns.FromTo(line, Vector3.UnitY), free);
        var counter = bones.LeftUpLeg != null && bones.RightUpLeg != null
            ? Angles.Shortest(HipYaw(bones.RightUpLeg.Position - bones.LeftUpLeg.Position), stance) * free
            : 0;
        var split = bones.SpineMiddle != null && bones.Spine != null;
        if (split) counter /= 3;
        aimWeight = Current == Action.Throw ? upperWeight : MathF.Min(aimWeight, upperWeight);
        bones.SpineBase.Rotation =
            Turns.About(Vector3.UnitY, counter + profile.AimYaw * aimWeight) * upright * bones.SpineBase.Rotation;
        if (!split) return;
        TurnBone(bones.SpineMiddle, Vector3.UnitY, counter);
        TurnBone(bones.Spine, Vector3.UnitY, counter);
    }

    private float HipYaw(Vector3 across)
    {
        var local = Ground.Flat(Vector3.Transform(across, Quaternion.Conjugate(VisualRotation)));
        return Angles.Signed(Vector3.UnitX, local, Vector3.UnitY);
    }
}

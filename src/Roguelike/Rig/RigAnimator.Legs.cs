namespace Roguelike.Rig;

public sealed partial class RigAnimator
{
    /// <summary>Most degrees by which hips and chest are turned against each other while walking.</summary>
    private const float MostTwist = 60;

    /// <summary>Degrees a second at which the legs turn under the body.</summary>
    private const float LegTwistRate = 540;

    /// <summary>Degrees a second at which the hips turn aside when a body begins to aim anew.</summary>
    private const float StanceTurnRate = 300;

    /// <summary>Weights with which the chest turns to aim, and with which the legs walk under an acting body.</summary>
    private float aimWeight, strideWeight;

    /// <summary>Degrees by which the legs are turned to where they run: under an acting body, and under one that only walks.</summary>
    private float legTwist, sideStepYaw;

    /// <summary>Degrees by which the hips are shown turned aside to aim.</summary>
    private float shownStance;

    /// <summary>Whether the legs run backwards.</summary>
    private bool legsBack;

    /// <summary>Degrees by which the hips are turned aside to aim.</summary>
    private float StanceYaw =>
        Current == Action.Throw && OverLegs
            ? Smooth.Mix(profile.StanceYawAtStart, profile.StanceYaw, Smooth.Share(pose.Start, pose.Top, ClipTime))
        : Current is Action.Throw or Action.None ? profile.StanceYaw
        : 0;

    /// <summary>Returns where the feet are, or null if the body has no full legs.</summary>
    private (Vector3 Left, Vector3 Right)? FindFeet() =>
        bones.LeftFoot != null && bones.RightFoot != null && bones.LeftLeg != null && bones.RightLeg != null
            ? (bones.LeftFoot.Position, bones.RightFoot.Position)
            : null;

    /// <summary>Bends the legs so that the feet return to these places.</summary>
    private void PlantFeet(Vector3 left, Vector3 right)
    {
        if (bones.LeftUpLeg != null) LegIk.Reach(bones.LeftUpLeg, bones.LeftLeg!, bones.LeftFoot!, left, Right);
        if (bones.RightUpLeg != null) LegIk.Reach(bones.RightUpLeg, bones.RightLeg!, bones.RightFoot!, right, Right);
    }

    /// <summary>Turns the hips to where the legs run, while the upper body aims.</summary>
    private void TwistLegs(float seconds)
    {
        var stance = shownStance = upperWeight > 0 ? Smooth.Toward(shownStance, StanceYaw, StanceTurnRate * seconds) : StanceYaw;
        var goal = -stance;
        if (upperWeight <= 0 || bones.Hips == null || bones.SpineBase == null)
        {
            (legTwist, strideWeight) = (goal, 0);
            TurnHipsAside(seconds);
            return;
        }
        if (moving && groundSpeed.Velocity.LengthSquared() > .01f)
            goal = Gait.ShotLegs(Angles.Signed(Transform.Forward, Ground.Flat(groundSpeed.Velocity), Vector3.UnitY), stance, ref legsBack);
        legTwist = Smooth.Toward(legTwist, goal, LegTwistRate * seconds);
        strideWeight = Smooth.Toward(strideWeight, moving ? 1 : 0, seconds / .15f);
        // While the body walks, its back is set upright and turned to the aim, whatever the hips do.
        var walkWeight = upperWeight * strideWeight;
        TurnBone(bones.Hips, Vector3.UnitY, (stance + legTwist) * upperWeight);
        var upright = Quaternion.Identity;
        var back = bones.SpineBase.Position - bones.Hips.Position;
        // The back of a rolling body isn't set upright, since it would be flung around as it turns upside down.
        var uprightWeight = Current == Action.Dodge ? walkWeight * Smooth.Share(.3f, .9f, back.Unit().Y) : walkWeight;
        if (back.LengthSquared() > 1e-8f) upright = Quaternion.Slerp(upright, Rotations.FromTo(back, Vector3.UnitY), uprightWeight);
        var twistBack = bones.LeftUpLeg != null && bones.RightUpLeg != null
            ? Angles.Shortest(HipYaw(bones.RightUpLeg.Position - bones.LeftUpLeg.Position), stance) * walkWeight
            : 0;
        var hasThreeJoints = bones.SpineMiddle != null && bones.Spine != null;
        if (hasThreeJoints) twistBack /= 3;
        aimWeight = Current == Action.Throw ? upperWeight : MathF.Min(aimWeight, upperWeight);
        bones.SpineBase.Rotation =
            Rotations.About(Vector3.UnitY, twistBack + profile.AimYaw * aimWeight) * upright * bones.SpineBase.Rotation;
        if (!hasThreeJoints) return;
        TurnBone(bones.SpineMiddle, Vector3.UnitY, twistBack);
        TurnBone(bones.Spine, Vector3.UnitY, twistBack);
    }

    /// <summary>Turns the hips of a body that moves elsewhere than it looks, since its feet would slide otherwise.</summary>
    private void TurnHipsAside(float seconds)
    {
        var goal = 0f;
        if (StepsAside) goal = Gait.ShotLegs(Angles.Signed(Transform.Forward, groundSpeed.Velocity, Vector3.UnitY), 0, ref legsBack);
        else legsBack = false;
        sideStepYaw = Smooth.Toward(sideStepYaw, goal, LegTwistRate * seconds);
        if (sideStepYaw == 0) return;
        TurnBone(bones.Hips, Vector3.UnitY, sideStepYaw);
        TurnBone(bones.SpineBase, Vector3.UnitY, -Math.Clamp(sideStepYaw, -MostTwist, MostTwist) / 2);
        TurnBone(bones.Spine, Vector3.UnitY, -Math.Clamp(sideStepYaw, -MostTwist, MostTwist) / 2);
    }

    /// <summary>Returns by how many degrees the line between the hip joints is turned against the body.</summary>
    private float HipYaw(Vector3 hips)
    {
        var local = Ground.Flat(Vector3.Transform(hips, Quaternion.Conjugate(VisualRotation)));
        return Angles.Signed(Vector3.UnitX, local, Vector3.UnitY);
    }
}

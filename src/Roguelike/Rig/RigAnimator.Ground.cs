namespace Roguelike.Rig;

public sealed partial class RigAnimator
{
    /// <summary>Metres above the ground of an ankle and of toes in a standing shoe, for a body of normal size.</summary>
    private const float AnkleHeight = .085f, ToeHeight = .02f;

    /// <summary>Metres that a shoe may sink in without being noticed.</summary>
    private const float SinkTolerance = .004f;

    /// <summary>
    /// Bends the knees of a body whose shoes sink into the ground, as clips and crouches may cause. Steps must be detected before,
    /// since they are heard where the clip sets them.
    /// </summary>
    internal void LiftSunkenFeet()
    {
        if (Current is Action.Dodge or Action.Death) return;
        LiftFoot(bones.LeftUpLeg, bones.LeftLeg, bones.LeftFoot);
        LiftFoot(bones.RightUpLeg, bones.RightLeg, bones.RightFoot);
    }

    private void LiftFoot(Transform? thigh, Transform? knee, Transform? foot)
    {
        if (thigh == null || knee == null || foot == null) return;
        var (ground, scale, ankle) = (Transform.Position.Y, Transform.Scale.Y, foot.Position);
        var sunk = ground + AnkleHeight * scale - ankle.Y;
        if (foot.Children is [var toes, ..]) sunk = MathF.Max(sunk, ground + ToeHeight * scale - toes.Position.Y);
        if (sunk < SinkTolerance * scale) return;
        var footRotation = foot.Rotation;
        LegIk.Reach(thigh, knee, foot, ankle + sunk * Vector3.UnitY, Right);
        foot.Rotation = footRotation;
    }
}

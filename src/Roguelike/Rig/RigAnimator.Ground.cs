namespace Roguelike.Rig;

public sealed partial class RigAnimator
{
    /// <summary>How high an ankle and toes are when a shoe of a body of plain size stands on the ground.</summary>
    private const float AnkleHeight = .085f, ToeHeight = .02f, Unseen = .004f;

    /// <summary>
    /// Clips and crouches may press a shoe into the ground; its knee gives way instead. Whoever listens to steps does so before: a step
    /// is heard where the clip sets it.
    /// </summary>
    internal void KeepFeetOut()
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
        if (sunk < Unseen * scale) return;
        var turn = foot.Rotation;
        LegIk.Reach(thigh, knee, foot, ankle + sunk * Vector3.UnitY, Right);
        foot.Rotation = turn;
    }
}

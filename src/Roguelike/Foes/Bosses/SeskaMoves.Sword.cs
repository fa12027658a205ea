namespace Roguelike.Foes;

/// <content>The great sword in a spin. No clip holds it out so far, so the arm is posed on top of the body's animation.</content>
public sealed partial class SeskaMoves
{
    /// <summary>Metres above the ground at which the tip of the whirling sword passes.</summary>
    private const float CutHeight = 1.15f;

    private const float PoseBlendInSeconds = .15f, PoseBlendOutSeconds = .25f, UncoilSeconds = .12f;

    /// <summary>Frames between two lines of the log that trace the sword.</summary>
    private const int TracedEvery = 3;

    private Transform? upperArm, foreArm, hand;
    private SwordPose swordPose;
    private float swordWeight, coilShare;

    private enum SwordPose
    {
        None, Coil, Whirl,
    }

    private static bool IsTracing => DeveloperSettings.Audio.Is("log");

    /// <summary>Logs where hand and blade are at a moment of the frame, to show what changes the pose.</summary>
    internal void Trace(string moment)
    {
        if (swordPose == SwordPose.None || Clock.Frame % TracedEvery != 0 || hand == null || rig == null || rig.WeaponTip is not { } tip) return;
        Log.Info($"[SeskaSwing] f{Clock.Frame} {moment}: hand {hand.Position.Y - At.Y:0.00} m, tip {tip.Y - At.Y:0.00} m");
    }

    protected override void OnLateUpdate()
    {
        var isPosed = swordPose != SwordPose.None && (health == null || !health.IsDead);
        swordWeight = Smooth.Toward(swordWeight, isPosed ? 1 : 0, Clock.Delta / (isPosed ? PoseBlendInSeconds : PoseBlendOutSeconds));
        coilShare = swordPose == SwordPose.Coil ? 1 : Smooth.Toward(coilShare, 0, Clock.Delta / UncoilSeconds);
        if (swordWeight > 0 && upperArm != null && foreArm != null && hand != null && rig != null && rig.WeaponTip is { } tip)
            PoseSword(upperArm, foreArm, hand, tip);
    }

    private void FindSwordArm()
    {
        (upperArm, foreArm, hand) = (Transform.Descendant("RightArm"), Transform.Descendant("RightForeArm"), Transform.Descendant("RightHand"));
        if (!IsTracing) return;
        Owner.Add<BeforeRigPose>();
        Owner.Add<AfterRigPose>();
        Owner.Add<AfterAllPoses>();
        Run(TraceDrawn());
    }

    /// <summary>
    /// Stretches the arm out to the right, or behind Seska while she coils, and turns the sword so that its tip passes at
    /// <see cref="CutHeight"/>.
    /// </summary>
    /// <param name="tip">Tip of the sword before the arm moves.</param>
    private void PoseSword(Transform upper, Transform fore, Transform wrist, Vector3 tip)
    {
        var (right, weight, coiled) = (Transform.Right, Smooth.Ease(swordWeight), Smooth.Ease(coilShare));
        var (handBefore, tipBefore) = (wrist.Position.Y - At.Y, tip.Y - At.Y);
        // Both directions change from that of the whirl to that of the coil.
        var armDirection = Vector3.Lerp(
            .85f * right + .2f * Forward - .55f * Vector3.UnitY, .55f * right - .8f * Forward - .1f * Vector3.UnitY, coiled);
        RigAnimator.AimArm(upper, fore, armDirection, weight);
        RigAnimator.AimArm(fore, wrist, armDirection, weight);
        var blade = rig!.WeaponTip!.Value - wrist.Position;
        var drop = Math.Clamp((wrist.Position.Y - At.Y - CutHeight) / MathF.Max(blade.Length(), .1f), -.3f, .85f);
        var bladeDirection = Vector3.Lerp(
            (.95f * right + .3f * Forward).Unit() * MathF.Sqrt(1 - drop * drop) - Vector3.UnitY * drop,
            (.35f * right - .9f * Forward).Unit(), coiled);
        wrist.Rotation = Quaternion.Slerp(Quaternion.Identity, Rotations.FromTo(blade, bladeDirection), weight) * wrist.Rotation;
        if (IsTracing && Clock.Frame % TracedEvery == 0)
            Log.Info(
                $"[SeskaSwing] f{Clock.Frame} pose {(int)swordPose} w {weight:0.00} hand {handBefore:0.00}->{wrist.Position.Y - At.Y:0.00} m, "
                + $"tip {tipBefore:0.00}->{rig.WeaponTip!.Value.Y - At.Y:0.00} m, shoulder {upper.Position.Y - At.Y:0.00} m");
    }

    private IEnumerator<Wait> TraceDrawn()
    {
        while (true)
        {
            yield return Wait.EndOfFrame;
            Trace("drawn");
        }
    }

    // The following components only log the sword at other moments of the frame. This class poses it at 10500.
    [Order(10001)]
    private sealed class BeforeRigPose : Component
    {
        protected override void OnLateUpdate() => Get<SeskaMoves>()!.Trace("at 10001");
    }

    [Order(10600)]
    private sealed class AfterRigPose : Component
    {
        protected override void OnLateUpdate() => Get<SeskaMoves>()!.Trace("at 10600");
    }

    [Order(32000)]
    private sealed class AfterAllPoses : Component
    {
        protected override void OnLateUpdate() => Get<SeskaMoves>()!.Trace("at 32000");
    }
}

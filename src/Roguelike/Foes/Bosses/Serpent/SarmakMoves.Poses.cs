namespace Roguelike.Foes;

/// <summary>The serpent's poses. It has no animation clips: each phase of a move is a curve over its progress from 0 to 1.</summary>
public sealed partial class SarmakMoves
{
    private const float RestingJaw = .35f;

    /// <summary>Calls a step in each frame of some seconds, with the progress from 0 on. The last call always gets exactly 1.</summary>
    internal static IEnumerator<Wait> Tween(float seconds, Action<float> step)
    {
        for (var elapsed = 0f; elapsed < seconds; elapsed += Clock.Delta)
        {
            step(elapsed / seconds);
            yield return Wait.Frame;
        }
        step(1);
    }

    private void ClearPose()
    {
        (rig.HeadOffset, rig.YawOffset, rig.PitchOffset, rig.JawOpen) = (default, 0, 0, RestingJaw);
        (rig.HoldAim, rig.AimPoint) = (false, null);
        (rig.LungeWeight, rig.RippleBoost, rig.TurnBoost, rig.Stoop) = (0, 0, 0, 0);
    }

    /// <summary>Lets the head return to its usual place in some seconds.</summary>
    private IEnumerator<Wait> Settle(float seconds)
    {
        var (head, yaw, pitch, jaw, ripple) = (rig.HeadOffset, rig.YawOffset, rig.PitchOffset, rig.JawOpen, rig.RippleBoost);
        rig.TurnBoost = 0;
        yield return Wait.For(Tween(seconds, progress =>
        {
            var remaining = 1 - Smooth.Ease(progress);
            (rig.HeadOffset, rig.YawOffset, rig.PitchOffset) = (head * remaining, yaw * remaining, pitch * remaining);
            (rig.JawOpen, rig.RippleBoost) = (float.Lerp(RestingJaw, jaw, remaining), ripple * remaining);
        }));
        ClearPose();
    }

    /// <summary>Draws the head back, and opens the jaw with it.</summary>
    /// <param name="share">How far the head has come, from 0 to 1.</param>
    /// <param name="up">Units by which the head rises; <paramref name="forward"/> is below 0, since it moves back.</param>
    /// <param name="pitch">Degrees by which the head is raised.</param>
    private void DrawHeadBack(float share, float up, float forward, float pitch, float ripple = 0)
    {
        rig.HeadOffset = new Vector3(0, up, forward) * share;
        (rig.PitchOffset, rig.RippleBoost) = (pitch * share, ripple * share);
        rig.JawOpen = float.Lerp(RestingJaw, 1, share);
    }

    private void PoseBiteWindup(float progress)
    {
        var share = Smooth.Ease(MathF.Min(1.6f * progress, 1));
        DrawHeadBack(share, up: .1f, forward: -.15f, pitch: -6);
        if (progress > .6f) rig.HeadOffset += new Vector3(.004f * (float)Math.Sin(70 * Clock.Now) * share, 0, 0);
    }

    private void PoseBiteLunge(float progress) => (rig.LungeWeight, rig.JawOpen, rig.Stoop) = (progress * progress, progress < .75f ? 1 : 0, 1);

    private Action<float> PoseBiteRecover(Vector3 from) => progress =>
    {
        var share = Smooth.Ease(progress);
        (rig.LungeWeight, rig.HeadOffset) = (1 - share, from * (1 - share));
        (rig.PitchOffset, rig.JawOpen) = (6 * share - 6, RestingJaw * share);
    };

    /// <summary>Draws the head back for a breath: further from a hero right before the neck, or the fire would burn backwards.</summary>
    private void PoseFlameWindup(float progress, Vector3 aim)
    {
        DrawHeadBack(Smooth.Ease(progress), up: .07f, forward: MathF.Min(-.11f, rig.ForwardBefore(aim)), pitch: 10);
        rig.Stoop = 1;
    }

    private void PoseFlame(float progress, Vector3 aim)
    {
        var thrown = Smooth.Ease(MathF.Min(5 * progress, 1));
        var forward = MathF.Min(.17f * thrown - .11f, rig.ForwardBefore(aim));
        rig.HeadOffset = new(0, .07f - .09f * thrown + .004f * MathF.Sin(60 * progress), forward);
        rig.PitchOffset = 10 - 14 * thrown;
    }

    private void PoseSweepWindup(float progress)
    {
        var share = Smooth.Ease(progress);
        DrawHeadBack(share, up: .04f, forward: -.1f, pitch: 8, ripple: 1);
        rig.YawOffset = -.45f * SweepArc * share;
    }

    private void PoseSweep(float progress)
    {
        rig.YawOffset = .45f * SweepArc * (2 * Smooth.Ease(progress) - 1);
        var lowering = Math.Clamp(MathF.Sin(MathF.Min(1.2f * progress, 1) * MathF.PI), 0, 1);
        (rig.HeadOffset, rig.PitchOffset) = (new(0, .04f - .24f * lowering, .24f * lowering - .1f), 8 - 14 * lowering);
    }

    private void PoseVolleyWindup(float progress) => DrawHeadBack(Smooth.Ease(progress), up: .12f, forward: -.14f, pitch: 28, ripple: 1);

    private Action<float> PoseRecoil(float from) => progress => rig.PitchOffset = from - 6 * MathF.Sin(MathF.PI * progress);

    private void PoseRingRear(float progress) => DrawHeadBack(Smooth.Ease(progress), up: .18f, forward: -.1f, pitch: 25, ripple: 2);

    private void PoseRingSlam(float progress)
    {
        rig.HeadOffset = new(0, .18f - .33f * progress * progress, .2f * progress * progress - .1f);
        rig.PitchOffset = 25 - 35 * progress * progress;
        rig.Stoop = 1;
    }

    private void PoseTailDraw(float progress)
    {
        var share = Smooth.Ease(progress);
        (rig.TailFlick, rig.RippleBoost, rig.PitchOffset) = (-.6f * share, 2 * share, 10 * share);
    }

    private void PoseTailLash(float progress) => rig.TailFlick = 1.6f * Smooth.Ease(progress) - .6f;

    private void PoseTailReturn(float progress) => rig.TailFlick = 1 - Smooth.Ease(progress);

    private void PoseFlinch(float progress)
    {
        var share = progress < .15f ? Smooth.Ease(progress / .15f) : 1 - Smooth.Ease((progress - .15f) / .85f);
        rig.HeadOffset = new Vector3(.06f, .07f, -.22f) * share;
        (rig.YawOffset, rig.PitchOffset, rig.RippleBoost) = (28 * share, 32 * share, 1.5f * share);
        rig.JawOpen = RestingJaw + .55f * share;
    }

    private void PoseDeathRear(float progress) =>
        DrawHeadBack(Smooth.Ease(MathF.Min(1.5f * progress, 1)), up: .2f, forward: -.12f, pitch: 55, ripple: 6);

    private void PoseDeathThrash(float progress)
    {
        var swing = MathF.Sin(6 * MathF.PI * progress) * MathF.Sin(MathF.Min(1.3f * progress, 1) * MathF.PI);
        rig.HeadOffset = new(.16f * swing, .2f - .1f * progress, .12f * progress - .12f);
        (rig.YawOffset, rig.PitchOffset, rig.RippleBoost) = (70 * swing, 55 - 40 * progress + 12 * MathF.Abs(swing), 6);
        rig.JawOpen = .6f + .4f * MathF.Abs(MathF.Sin(23 * progress));
    }

    private Action<float> PoseDeathFall(float yaw) => progress =>
    {
        (rig.Collapse, rig.JawOpen) = (MathF.Pow(progress, 2.5f), 1);
        (rig.YawOffset, rig.PitchOffset, rig.RippleBoost) = (float.Lerp(yaw, 10, progress), 15 - 15 * progress, 6 - 4.5f * progress);
    };

    private void PoseDeathSettle(float progress)
    {
        rig.Collapse = 1 - .07f * MathF.Abs(MathF.Sin(3 * MathF.PI * progress)) * MathF.Max(0, 1 - 2.5f * progress);
        (rig.RippleBoost, rig.JawOpen) = (1 - MathF.Min(2 * progress, 1), 1 - .2f * progress);
        rig.TailFlick = progress is > .45f and < .75f ? MathF.Sin((progress - .45f) / .3f * MathF.Tau) : 0;
    }
}

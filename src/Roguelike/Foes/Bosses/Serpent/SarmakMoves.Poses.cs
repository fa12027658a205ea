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
        (rig.HoldAim, rig.LungeWeight, rig.RippleBoost, rig.TurnBoost, rig.Stoop) = (false, 0, 0, 0, 0);
    }

    private IEnumerator<Wait> Settle(float seconds)
    {
        var (head, yaw, pitch, jaw, ripple) = (rig.HeadOffset, rig.YawOffset, rig.PitchOffset, rig.JawOpen, rig.RippleBoost);
        rig.TurnBoost = 0;
        yield return Wait.For(Tween(seconds, k =>
        {
            var left = 1 - Smooth.Ease(k);
            (rig.HeadOffset, rig.YawOffset, rig.PitchOffset) = (head * left, yaw * left, pitch * left);
            (rig.JawOpen, rig.RippleBoost) = (float.Lerp(RestingJaw, jaw, left), ripple * left);
        }));
        ClearPose();
    }

    /// <summary>Draws the head back, and opens the jaw with it.</summary>
    private void DrawHeadBack(float share, float up, float back, float pitch, float ripple = 0)
    {
        rig.HeadOffset = new Vector3(0, up, back) * share;
        (rig.PitchOffset, rig.RippleBoost) = (pitch * share, ripple * share);
        rig.JawOpen = float.Lerp(RestingJaw, 1, share);
    }

    private void PoseBiteWindup(float k)
    {
        var share = Smooth.Ease(MathF.Min(1.6f * k, 1));
        DrawHeadBack(share, .1f, -.15f, -6);
        if (k > .6f) rig.HeadOffset += new Vector3(.004f * (float)Math.Sin(70 * Clock.Now) * share, 0, 0);
    }

    private void PoseBiteLunge(float k) => (rig.LungeWeight, rig.JawOpen, rig.Stoop) = (k * k, k < .75f ? 1 : 0, 1);

    private Action<float> PoseBiteRecover(Vector3 from) => k =>
    {
        var share = Smooth.Ease(k);
        (rig.LungeWeight, rig.HeadOffset) = (1 - share, from * (1 - share));
        (rig.PitchOffset, rig.JawOpen) = (6 * share - 6, RestingJaw * share);
    };

    private void PoseFlameWindup(float k)
    {
        DrawHeadBack(Smooth.Ease(k), .07f, -.11f, 10);
        rig.Stoop = 1;
    }

    private void PoseFlame(float k)
    {
        var thrown = Smooth.Ease(MathF.Min(5 * k, 1));
        rig.HeadOffset = new(0, .07f - .09f * thrown + .004f * MathF.Sin(60 * k), .17f * thrown - .11f);
        rig.PitchOffset = 10 - 14 * thrown;
    }

    private void PoseSweepWindup(float k)
    {
        var share = Smooth.Ease(k);
        DrawHeadBack(share, .04f, -.1f, 8, 1);
        rig.YawOffset = -.45f * SweepArc * share;
    }

    private void PoseSweep(float k)
    {
        rig.YawOffset = .45f * SweepArc * (2 * Smooth.Ease(k) - 1);
        var low = Math.Clamp(MathF.Sin(MathF.Min(1.2f * k, 1) * MathF.PI), 0, 1);
        (rig.HeadOffset, rig.PitchOffset) = (new(0, .04f - .24f * low, .24f * low - .1f), 8 - 14 * low);
    }

    private void PoseVolleyWindup(float k) => DrawHeadBack(Smooth.Ease(k), .12f, -.14f, 28, 1);

    private Action<float> PoseRecoil(float from) => k => rig.PitchOffset = from - 6 * MathF.Sin(MathF.PI * k);

    private void PoseRingRear(float k) => DrawHeadBack(Smooth.Ease(k), .18f, -.1f, 25, 2);

    private void PoseRingSlam(float k)
    {
        (rig.HeadOffset, rig.PitchOffset) = (new(0, .18f - .33f * k * k, .2f * k * k - .1f), 25 - 35 * k * k);
        rig.Stoop = 1;
    }

    private void PoseTailDraw(float k)
    {
        var share = Smooth.Ease(k);
        (rig.TailFlick, rig.RippleBoost, rig.PitchOffset) = (-.6f * share, 2 * share, 10 * share);
    }

    private void PoseTailLash(float k) => rig.TailFlick = 1.6f * Smooth.Ease(k) - .6f;

    private void PoseTailReturn(float k) => rig.TailFlick = 1 - Smooth.Ease(k);

    private void PoseFlinch(float k)
    {
        var share = k < .15f ? Smooth.Ease(k / .15f) : 1 - Smooth.Ease((k - .15f) / .85f);
        rig.HeadOffset = new Vector3(.06f, .07f, -.22f) * share;
        (rig.YawOffset, rig.PitchOffset, rig.RippleBoost) = (28 * share, 32 * share, 1.5f * share);
        rig.JawOpen = RestingJaw + .55f * share;
    }

    private void PoseDeathRear(float k) => DrawHeadBack(Smooth.Ease(MathF.Min(1.5f * k, 1)), .2f, -.12f, 55, 6);

    private void PoseDeathThrash(float k)
    {
        var swing = MathF.Sin(6 * MathF.PI * k) * MathF.Sin(MathF.Min(1.3f * k, 1) * MathF.PI);
        rig.HeadOffset = new(.16f * swing, .2f - .1f * k, .12f * k - .12f);
        (rig.YawOffset, rig.PitchOffset, rig.RippleBoost) = (70 * swing, 55 - 40 * k + 12 * MathF.Abs(swing), 6);
        rig.JawOpen = .6f + .4f * MathF.Abs(MathF.Sin(23 * k));
    }

    private Action<float> PoseDeathFall(float yaw) => k =>
    {
        (rig.Collapse, rig.JawOpen) = (MathF.Pow(k, 2.5f), 1);
        (rig.YawOffset, rig.PitchOffset, rig.RippleBoost) = (float.Lerp(yaw, 10, k), 15 - 15 * k, 6 - 4.5f * k);
    };

    private void PoseDeathSettle(float k)
    {
        rig.Collapse = 1 - .07f * MathF.Abs(MathF.Sin(3 * MathF.PI * k)) * MathF.Max(0, 1 - 2.5f * k);
        (rig.RippleBoost, rig.JawOpen) = (1 - MathF.Min(2 * k, 1), 1 - .2f * k);
        rig.TailFlick = k is > .45f and < .75f ? MathF.Sin((k - .45f) / .3f * MathF.Tau) : 0;
    }
}

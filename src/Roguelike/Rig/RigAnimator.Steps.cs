namespace Roguelike.Rig;

public sealed partial class RigAnimator
{
    private const float StartSpeed = .4f, StopSpeed = .15f, UpperBlend = .12f, LeanEase = .2f;

    /// <summary>
    /// Seconds after which moving elsewhere than the body looks is no mere turn any more, and cosine of the angle from which it counts
    /// as elsewhere.
    /// </summary>
    private const float AsideDelay = .1f, StraightCosine = .94f;

    private float[] gaitCycles = [];
    private GroundSpeed pace;
    private float leanTarget, moveLean, asideSeconds;
    private bool moving;

    /// <summary>Steps per second; 0 while the body stands.</summary>
    public float Cadence { get; private set; }

    private bool StepsAside => moving && Current == Action.None && asideSeconds > AsideDelay;

    private void UpdateLocomotion(float seconds)
    {
        var speed = pace.Speed / SizeScale;
        if (moving ? speed < StopSpeed : speed > StartSpeed && Clock.Now - recoilAt >= .3f)
        {
            moving = !moving;
            PlayBase(moving ? Move : OverLegs && !pose.UpperOnly ? pose.State! : Idle, .15f);
        }
        var (cycle, natural) = BlendGaits(speed);
        var rate = Math.Clamp(speed / natural, .5f, MathF.Max(Gait.MaxRate(profile.MaxCadence, cycle), .5f));
        asideSeconds = Vector3.Dot(pace.Velocity, Transform.Forward) < StraightCosine * pace.Velocity.Length() ? asideSeconds + seconds : 0;
        var backwards = legsBack && (StepsAside || upperWeight > 0);
        animator!.MoveRate = !moving ? 1 : backwards ? -rate : rate;
        if (!moving) return;
        Cadence = Gait.StepsPerSecond(rate, cycle);
        leanTarget = backwards ? 0 : Gait.Lean(speed);
    }

    private (float Cycle, float Natural) BlendGaits(float speed)
    {
        var gaits = profile.Gaits;
        if (gaits.Length < 2) return (gaitCycles[0], gaits[0].Natural);
        var low = 0;
        while (low < gaits.Length - 2 && gaits[low + 1].Blend < speed) low++;
        var share = Smooth.Share(gaits[low].Blend, gaits[low + 1].Blend, speed);
        animator!.MoveSpeed = low + share;
        return (
            Smooth.Mix(gaitCycles[low], gaitCycles[low + 1], share), Smooth.Mix(gaits[low].Natural, gaits[low + 1].Natural, share));
    }
}

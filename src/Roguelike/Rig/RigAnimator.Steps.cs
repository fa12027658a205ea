namespace Roguelike.Rig;

public sealed partial class RigAnimator
{
    private const float StartSpeed = .4f, StopSpeed = .15f, UpperBlend = .12f, LeanEase = .2f, ReverseDelay = .15f;

    private float[] gaitCycles = [];
    private GroundPace pace;
    private float leanTarget, moveLean, reversingFor;
    private bool moving;

    /// <summary>Steps a second; 0 while he stands.</summary>
    public float Cadence { get; private set; }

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
        reversingFor = Vector3.Dot(pace.Velocity, Transform.Forward) < -.5f * pace.Speed ? reversingFor + seconds : 0;
        var backwards = Current != Action.None && upperWeight > 0 ? legsBack : reversingFor > ReverseDelay;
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

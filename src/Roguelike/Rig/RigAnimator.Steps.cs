namespace Roguelike.Rig;

public sealed partial class RigAnimator
{
    /// <summary>Metres a second, for a body of normal size, above which it starts to walk, and below which it stops.</summary>
    private const float StartSpeed = .4f, StopSpeed = .15f;

    /// <summary>Seconds in which the layer of the upper body fades in, and least seconds in which it fades out.</summary>
    private const float UpperBlend = .12f;

    /// <summary>Seconds in which the body covers two thirds of the way to another lean.</summary>
    private const float LeanEase = .2f;

    /// <summary>Cosine of the angle between walking and looking from which the body steps aside: about 20 degrees.</summary>
    private const float StraightCosine = .94f;

    /// <summary>Seconds after which such steps count, since a body that only turns also looks elsewhere for a moment.</summary>
    private const float AsideDelay = .1f;

    /// <summary>Most gaits through which a hero passes in a second.</summary>
    private const float GaitsPerSecond = 12;

    /// <summary>Seconds of each gait's clip.</summary>
    private float[] gaitCycles = [];

    /// <summary>The gait of the legs: whole numbers are the profile's gaits, fractions lie between them.</summary>
    private float gait;
    private GroundSpeed groundSpeed;

    /// <summary>Degrees by which the body leans forward as it walks, and those that it approaches.</summary>
    private float moveLean, leanTarget;

    /// <summary>Seconds for which the body has moved elsewhere than it looks.</summary>
    private float asideSeconds;

    private bool moving;

    /// <summary>Steps per second; 0 while the body stands.</summary>
    public float Cadence { get; private set; }

    private bool StepsAside => moving && Current == Action.None && asideSeconds > AsideDelay;

    private void UpdateLocomotion(float seconds)
    {
        var speed = groundSpeed.Speed / SizeScale;
        // A body that was just hit doesn't start to walk, since the blow's push moves it.
        var changes = moving ? speed < StopSpeed : speed > StartSpeed && Clock.Now - recoilAt >= .3f;
        if (changes)
        {
            moving = !moving;
            PlayBase(moving ? Move : OverLegs && !pose.UpperOnly ? pose.State! : Idle, .15f);
        }
        var (cycleSeconds, naturalSpeed) = BlendGaits(speed, seconds);
        var rate = Math.Clamp(speed / naturalSpeed, .5f, MathF.Max(Gait.MaxRate(profile.MaxCadence, cycleSeconds), .5f));
        var velocity = groundSpeed.Velocity;
        asideSeconds = Vector3.Dot(velocity, Transform.Forward) < StraightCosine * velocity.Length() ? asideSeconds + seconds : 0;
        var backwards = legsBack && (StepsAside || upperWeight > 0);
        animator!.MoveRate = !moving ? 1 : backwards ? -rate : rate;
        if (!moving) return;
        Cadence = Gait.StepsPerSecond(rate, cycleSeconds);
        leanTarget = backwards ? 0 : Gait.Lean(speed);
    }

    /// <summary>
    /// Mixes the two gaits between which the speed lies. Returns the mixed clip's seconds, and the speed at which its feet don't slide.
    /// </summary>
    private (float Cycle, float Natural) BlendGaits(float speed, float seconds)
    {
        var gaits = profile.Gaits;
        if (gaits.Length < 2) return (gaitCycles[0], gaits[0].Natural);
        var slower = 0;
        while (slower < gaits.Length - 2 && gaits[slower + 1].Blend < speed) slower++;
        var goal = slower + Smooth.Share(gaits[slower].Blend, gaits[slower + 1].Blend, speed);
        // A hero walks in one frame and runs or stands in the next. If his gait changed as fast, his legs would jump.
        gait = profile.OverLegs ? Smooth.Toward(gait, goal, GaitsPerSecond * seconds) : goal;
        animator!.MoveSpeed = gait;
        slower = Math.Min((int)gait, gaits.Length - 2);
        var share = gait - slower;
        return (
            Smooth.Mix(gaitCycles[slower], gaitCycles[slower + 1], share), Smooth.Mix(gaits[slower].Natural, gaits[slower + 1].Natural, share));
    }
}

namespace Roguelike.Foes;

public sealed partial class SeskaMoves
{
    /// <summary>Number of moves, from the first, whose wind-ups get shorter in later phases. The guard comes after them and doesn't.</summary>
    private const int Paced = 5;

    /// <summary>Metres and degrees that a cut covers.</summary>
    private const float SweepReach = 5.6f, SweepArc = 150;

    /// <summary>Metres that Seska steps forward as she winds up for a cut.</summary>
    private const float SweepStep = .9f;

    /// <summary>Seconds before a cut lands at which its sound begins.</summary>
    private const float WhooshAhead = .29f;

    /// <summary>Degrees by which Seska coils back for a spin, and by which she then whirls past her first direction.</summary>
    private const float SpinCoil = 45, SpinDegrees = 450;

    /// <summary>Metres that she moves toward her target in a spin.</summary>
    private const float SpinTravel = 1.5f;

    /// <summary>Metres around her that a spin reaches.</summary>
    private const float SpinRadius = 6.2f;

    /// <summary>Share of her damage that a spin does.</summary>
    private const float SpinDamage = 1.3f;

    /// <summary>Metres of the lane along which Seska thrusts.</summary>
    private const float ThrustLength = 9, ThrustWidth = 2.2f;

    /// <summary>Share of her damage that a thrust does.</summary>
    private const float ThrustDamage = 1.2f;

    /// <summary>Degrees that the guard covers, half of them to either side.</summary>
    private const float GuardArc = 120;

    /// <summary>Seconds for which a feint looks like a cut, or fewer while Seska rages.</summary>
    private const float FeintShow = .32f;

    /// <summary>Timings of the first phase, in the order of <see cref="Move"/>.</summary>
    private static readonly Timing[] CalmTimings =
    [
        new(Windup: .575f, Active: .6f, Recover: .35f), new(.345f, .38f, .3f), new(.48f, .12f, .16f), new(1.09f, 1, .55f), new(.69f, .32f, .45f),
        new(.15f, 1.6f, .25f),
    ];

    private Timing[] timings = [];
    private int comboBlows = 3;

    private enum Move
    {
        Leap, Hop, Sweep, Spin, Thrust, Guard,
    }

    /// <summary>Walks toward the target for some seconds at most.</summary>
    public IEnumerator<Wait> Approach(float stopDistance, float seconds)
    {
        for (var until = Clock.Now + seconds; Clock.Now < until && Target != null && ToTarget().Length() > stopDistance;)
        {
            Face(ToTarget(), TurnSpeed);
            Step(Forward * (MoveSpeed * (Raging ? RageSpeedFactor : 1) * Clock.Delta));
            yield return Wait.Frame;
        }
    }

    /// <summary>Performs several moves in a row, as <see cref="SeskaBoss.Choose"/> names them.</summary>
    public IEnumerator<Wait> Pattern(string name)
    {
        Tell("pattern", name);
        switch (name)
        {
            case "leap-combo":
                yield return Wait.For(Leap());
                for (var i = 0; i < hopChain; i++) yield return Wait.For(HopIfEscaped());
                yield return Wait.For(Sweeps(2, spinLast: false));
                break;
            case "feint-leap":
                yield return Wait.For(Feint());
                yield return Wait.For(Sweeps(2, spinLast: false));
                break;
            case "combo":
                yield return Wait.For(Sweeps(comboBlows + (Raging ? 3 : 1), spinLast: true));
                break;
            case "guard-thrust":
                yield return Wait.For(Guard());
                yield return Wait.For(Thrust());
                break;
            default:
                throw new ArgumentException($"unknown pattern {name}");
        }
    }

    /// <summary>Cuts from the right and the left in turn, with a step forward each time.</summary>
    public IEnumerator<Wait> Sweeps(int count, bool spinLast)
    {
        Busy = true;
        Sound("draw", () => JuiceKit.PlayEverywhere(SharedSound.SeskaDraw, At));
        Tell("combo-draw", $"{count} blows{(spinLast ? ", spin last" : "")}{(Raging ? ", raging" : "")}");
        var timing = TimingOf(Move.Sweep);
        for (var i = 0; i < (spinLast ? count - 1 : count); i++)
        {
            yield return Wait.For(Reel());
            yield return Wait.For(Sweep(i, timing));
        }
        if (spinLast)
        {
            yield return Wait.For(Reel());
            yield return Wait.For(Spin());
        }
        Busy = false;
    }

    private IEnumerator<Wait> Sweep(int index, Timing timing)
    {
        var fromLeft = index % 2 == 1;
        FaceTarget();
        // She steps into the cut, or back from a target who has no room.
        var way = HemsTargetIn() ? -Forward : Forward;
        using var warning = JuiceKit.PlayEverywhere(Danger.Sweep(At, Forward, SweepReach, SweepArc, timing.Windup), this);
        Tell($"sweep{index}-telegraph", fromLeft ? "from the left" : "from the right");
        (blowAt, blowFrom, blowReach) = (Clock.Now + timing.Windup, At, SweepReach);
        if (rig != null)
            rig.Strike(
                fromLeft ? RigAnimator.Action.Light2 : RigAnimator.Action.Light1, timing.Windup, timing.Recover + timing.Active);
        var whooshed = false;
        for (var elapsed = 0f; elapsed < timing.Windup; elapsed += Clock.Delta)
        {
            if (elapsed > timing.Windup / 2) Step(way * (SweepStep / (timing.Windup / 2) * Clock.Delta));
            if (!whooshed && elapsed >= timing.Windup - WhooshAhead) Whoosh();
            yield return Wait.Frame;
        }
        if (!whooshed) Whoosh();
        blowAt = -1;
        Tell($"sweep{index}-contact", WithinSector(At, SweepReach, Forward, SweepArc));
        Strike("sweep", At, Forward, SweepReach, SweepArc, share: 1, knockback: 1, unblockable: false);
        yield return Wait.Seconds(timing.Active);
        yield return Wait.Seconds(timing.Recover);

        void Whoosh()
        {
            whooshed = true;
            Sound($"sweep{index}", () => JuiceKit.PlayEverywhere(SharedSound.SeskaSweep, At, index));
        }
    }

    /// <summary>Coils back, then whirls once and a quarter around, which hits every hero near her.</summary>
    public IEnumerator<Wait> Spin()
    {
        Busy = true;
        var timing = TimingOf(Move.Spin);
        using var warning = JuiceKit.PlayEverywhere(Danger.Ring(At, SpinRadius, timing.Windup));
        Tell("spin-telegraph", $"ring {SpinRadius:0.0} m");
        spinAt = Clock.Now + timing.Windup + timing.Active;
        if (rig != null) rig.Windup(RigAnimator.Action.Whirlwind, timing.Windup);
        swordPose = SwordPose.Coil;
        var yaw = Ground.Yaw(Forward);
        for (var elapsed = 0f; elapsed < timing.Windup; elapsed += Clock.Delta)
        {
            Turn(yaw + SpinCoil * Smooth.Ease(elapsed / timing.Windup));
            yield return Wait.Frame;
        }
        if (rig != null) rig.Release(.12f, timing.Recover + timing.Active);
        Sound("spin", () => JuiceKit.PlayEverywhere(SharedSound.SeskaSpin, At));
        (spinning, swordPose) = (true, SwordPose.Whirl);
        var direction = Target != null ? ToTarget() : Forward;
        var path = direction.LengthSquared() > .01f ? direction.Unit() * SpinTravel : default;
        var progressBefore = 0f;
        for (var elapsed = 0f; elapsed < timing.Active; elapsed += Clock.Delta)
        {
            var progress = Smooth.Ease(elapsed / timing.Active);
            Turn(yaw + SpinCoil - progress * (SpinCoil + SpinDegrees));
            Step(path * (progress - progressBefore));
            progressBefore = progress;
            yield return Wait.Frame;
        }
        Turn(yaw - SpinDegrees);
        (spinning, swordPose) = (false, SwordPose.None);
        CoopFx.Show(CoopFx.Kind.SpawnDust, At, 1.2f);
        spinAt = -1;
        Tell("spin-contact", Within(At, SpinRadius));
        Strike("spin", At, Forward, SpinRadius, 360, SpinDamage, knockback: 1.6f, unblockable: true);
        yield return Wait.Seconds(timing.Recover);
        Busy = false;

        void Turn(float degrees) => Transform.Rotation = Rotations.About(Vector3.UnitY, degrees);
    }

    /// <summary>Dashes along a lane, with the blade ahead.</summary>
    public IEnumerator<Wait> Thrust()
    {
        Busy = true;
        var timing = TimingOf(Move.Thrust);
        yield return Wait.For(Reel());
        FaceTarget();
        var (from, lane) = (At, Forward);
        using var warning = JuiceKit.PlayEverywhere(Danger.Lane(from, lane, ThrustLength, ThrustWidth, timing.Windup));
        Tell("thrust-telegraph", $"lane {ThrustLength:0} m x {ThrustWidth:0.0} m");
        (blowAt, blowReach, blowFrom) = (Clock.Now + timing.Windup + timing.Active, ThrustLength, from);
        if (rig != null) rig.Strike(RigAnimator.Action.Lunge, timing.Windup + .5f * timing.Active, timing.Recover);
        yield return Wait.Seconds(timing.Windup);
        Sound("dash", () => JuiceKit.PlayEverywhere(SharedSound.SeskaRustle, At));
        Sound("thrust", () => JuiceKit.PlayEverywhere(SharedSound.SeskaSweep, At, 3));
        for (var elapsed = 0f; elapsed < timing.Active; elapsed += Clock.Delta)
        {
            // The blade covers the last two metres of the lane.
            Step(lane * ((ThrustLength - 2) / timing.Active * Clock.Delta));
            yield return Wait.Frame;
        }
        blowAt = -1;
        Tell("thrust-contact", WithinLane(from, lane, ThrustLength, ThrustWidth));
        var arc = 2 * MathF.Atan2(ThrustWidth, ThrustLength) * Angles.ToDegrees;
        Strike("thrust", from, lane, ThrustLength, arc, ThrustDamage, knockback: 1.2f, unblockable: false);
        yield return Wait.Seconds(timing.Recover);
        Busy = false;
    }

    /// <summary>Stops all blows from the front for a while.</summary>
    public IEnumerator<Wait> Guard()
    {
        Busy = true;
        var timing = timings[(int)Move.Guard];
        if (rig != null) rig.Windup(RigAnimator.Action.Heavy, timing.Windup);
        Sound("guard", () => JuiceKit.PlayEverywhere(SharedSound.SeskaGuard, At));
        Tell("guard-up", $"{GuardArc:0} deg front for {timing.Active:0.0}s");
        yield return Wait.Seconds(timing.Windup);
        Guarding = true;
        for (var until = Clock.Now + timing.Active; Clock.Now < until;)
        {
            if (Target != null) Face(ToTarget(), TurnSpeed / 2);
            yield return Wait.Frame;
        }
        Guarding = false;
        if (rig != null) rig.Cancel();
        Tell("guard-down");
        yield return Wait.Seconds(timing.Recover);
        Busy = false;
    }

    /// <summary>Pretends to begin a cut, and leaps instead.</summary>
    public IEnumerator<Wait> Feint()
    {
        Busy = true;
        var seconds = ShortenWindup(FeintShow);
        Sound("draw", () => JuiceKit.PlayEverywhere(SharedSound.SeskaDraw, At));
        using var warning = JuiceKit.PlayEverywhere(Danger.Sweep(At, Forward, SweepReach, SweepArc, seconds), this);
        if (rig != null) rig.Windup(RigAnimator.Action.Light1, seconds);
        Tell("feint-show", "a sweep's windup");
        yield return Wait.Seconds(seconds);
        if (rig != null) rig.Cancel();
        Tell("feint-break", "into the leap");
        yield return Wait.For(Jump(AfterFeint));
    }
}

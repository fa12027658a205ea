namespace Roguelike.Foes;

public sealed partial class UlmarGiant
{
    /// <summary>
    /// Seconds in which the club comes down. They follow the wind-up, but a raging giant spends most of them before its end.
    /// </summary>
    private const float ContactSeconds = .12f;

    /// <summary>Metres that a twist reaches.</summary>
    private const float TwistRadius = 4.2f;

    /// <summary>Seconds of a twist's wind-up, or half of them while the giant rages.</summary>
    private const float TwistWindup = 1;

    /// <summary>Degrees a second at which the giant whirls.</summary>
    private const float SpinSpeed = 1030;

    /// <summary>Degrees from the giant's facing within which a hero doesn't make him twist.</summary>
    private const float TwistFront = 60;

    /// <summary>Shortest wind-up of a raging giant, so that his blow can still be seen coming.</summary>
    private const float MinWindupSeconds = .35f;

    private float twistCooldown = 4, twistLinger = .3f;
    private double phaseEnds, nextTwistAt, flankSince = -1, nextMillstoneAt;
    private bool twistQueued;

    public override float TelegraphRange => Windup switch
    {
        Windup.Twist => TwistRadius,
        Windup.Ring => PkharmatBoss.BurstRadius,
        Windup.Cone => PkharmatBoss.BreathRange,
        _ => AttackRange,
    };

    public float TwistDamage => BaseDamage * 1.8f;

    /// <summary>Returns the shorter wind-up of a raging boss, which still leaves time to see the blow.</summary>
    public static float RageWindup(float windup, float factor) => MathF.Max(MathF.Min(windup, MinWindupSeconds), windup * factor);

    /// <summary>
    /// Returns the seconds for which a raging giant recovers from a blow: what is left of its usual time, divided by
    /// <paramref name="frequency"/>, after the shortened wind-up and contact.
    /// </summary>
    public static float RageRecovery(float calmWindup, float windup, float contact, float recovery, float frequency) =>
        MathF.Max(.04f, (calmWindup + contact + recovery) / frequency - windup - contact / frequency);

    /// <param name="reach">Metres around the impact at which dust rises.</param>
    public static void PlaySlamImpact(Vector3 at, float reach)
    {
        WorldImpacts.ApplyImpact(at, .8f);
        JuiceKit.PlaySlam(at);
        ImpactFx.GroundSlam(at, reach);
        GameFeel.ShakeAt(at, .2f, .25f, 22);
    }

    /// <summary>Runs a boss's own move with this body. Meanwhile the giant himself doesn't fight.</summary>
    public void RunSpecial(IEnumerator<Wait> move)
    {
        IsAttacking = true;
        Run(Special(move));
    }

    /// <summary>
    /// Announces a boss's own move. Guests show the warning of its kind. A move with a warning of its own is a
    /// <see cref="Windup.Cry"/>, which marks nothing on the ground, and shows that warning by
    /// <see cref="JuiceKit.PlayEverywhere(Danger, Component?)"/>.
    /// </summary>
    public void SetSpecialWindup(Windup kind, float seconds) => Announce(kind, seconds);

    public void EndSpecialWindup() => EndWindup();

    /// <summary>Turns to the target during an attack, at a share of the usual speed.</summary>
    public void TrackTarget(float rateScale)
    {
        if (Target == null || !Target.IsAlive || blind) return;
        Face(LastSeenOffset(OffsetTo(Target.Position)), rateScale);
    }

    /// <summary>Strikes ahead, where the giant faces. The smith's blows burn. Returns the health that the blow cost.</summary>
    /// <param name="what">Name of the blow for the log.</param>
    private float Strike(float range, float arc, Blow blow, string what) =>
        Self == null ? 0
        : smith != null ? FireWard.Arc(Self, At, Forward, range, arc, blow with { Damage = blow.Damage * SmithRage }, smith.Burn, what)
        : MeleeStrike.ArcDamage(Self, At, Forward, range, arc, blow);

    private IEnumerator<Wait> AttackRoutine()
    {
        if (blind) blindActs++;
        IsAttacking = true;
        var (windup, contact) = (ShortenWindup(WindupSeconds), ShortenContact(ContactSeconds));
        Announce(Windup.Strike, windup);
        Shout();
        using var warning = JuiceKit.DangerSector(At, Forward, AttackRange, AttackArc, windup, Transform);
        if (Rig != null) Rig.Windup(RigAnimator.Action.Slam, windup);
        for (var elapsed = 0f; Clock.Now < SwingAt(contact); elapsed += Clock.Delta)
        {
            // In the last moment the giant no longer turns, so that a hero can step aside.
            if (windup - elapsed > .35f) TrackTarget(raging ? 1.75f : .5f);
            warning.SetStrikeTime(StrikeAt);
            yield return Wait.Frame;
        }
        ReleaseRig(ContactSeconds, RecoverySeconds);
        JuiceKit.PlayEverywhere(SharedSound.GiantSwing, At + Vector3.UnitY * 2);
        while (Clock.Now < StrikeAt) yield return Wait.Frame;
        EndWindup();
        if (!IsDead)
        {
            yield return Wait.For(WaitForPhase(contact));
            var point = At + Forward * (.6f * AttackRange);
            Impact(point, AttackRange);
            Strike(AttackRange, AttackArc, new(BaseDamage, Knockback: 1.6f), "slam");
            if (smith != null) smith.OnSlam(point);
        }
        yield return Wait.For(Recover(RecoveryFor(WindupSeconds, windup, ContactSeconds, RecoverySeconds)));
        EndAttack();
    }

    /// <summary>Whirls around once, so that no hero stays at a warlord's side for long.</summary>
    private IEnumerator<Wait> TwistRoutine()
    {
        IsAttacking = true;
        var windup = raging ? TwistWindup / 2 : TwistWindup;
        flankSince = -1;
        Announce(Windup.Twist, windup);
        Shout();
        var toTarget = Target != null ? OffsetTo(Target.Position) : default;
        Log.Info(
            $"[UlmarGiant] twist windup {windup:0.00}s, radius {TwistRadius:0.0}m, damage {TwistDamage:0}, "
            + $"hero at {Angles.Between(Forward, toTarget):0} deg {toTarget.Length():0.0} m, blind {blind}, raging {raging}");
        using var warning = JuiceKit.DangerSector(At, Forward, TwistRadius, 360, windup, Transform);
        if (Rig != null) Rig.Windup(RigAnimator.Action.Slam, windup);
        while (Clock.Now < SwingAt(contact: 0)) yield return Wait.Frame;
        ReleaseRig(ContactSeconds, RecoverySeconds);
        JuiceKit.PlayEverywhere(SharedSound.GiantSwing, At + Vector3.UnitY * 2);
        while (Clock.Now < StrikeAt) yield return Wait.Frame;
        EndWindup();
        if (!IsDead)
        {
            Impact(At, TwistRadius);
            var dealt = Strike(TwistRadius, 360, new(TwistDamage, Knockback: 2.4f, IsHeavy: true, IsUnblockable: true), "spin");
            Log.Info($"[UlmarGiant] twist strikes: {TwistDamage * SmithRage:0} per hero, dealt {dealt:0}");
            for (var degreesLeft = 360f; degreesLeft > 0 && !IsDead;)
            {
                var step = MathF.Min(SpinSpeed * Clock.Delta, degreesLeft);
                degreesLeft -= step;
                Transform.Rotation = Rotations.About(Vector3.UnitY, step) * Transform.Rotation;
                yield return Wait.Frame;
            }
        }
        // The contact is the whole turn, which takes about .35 seconds.
        yield return Wait.Seconds(RecoveryFor(TwistWindup, windup, contact: .35f, RecoverySeconds));
        IsAttacking = false;
        nextTwistAt = Clock.Now + twistCooldown / (raging ? RageFrequency : 1);
    }

    private IEnumerator<Wait> Special(IEnumerator<Wait> move)
    {
        yield return Wait.For(move);
        IsWindingUp = false;
        EndAttack();
    }

    /// <summary>Waits for the end of a phase, counted from the end of the phase before, so that partly used frames don't add up.</summary>
    private IEnumerator<Wait> WaitForPhase(float seconds)
    {
        phaseEnds += seconds;
        while (Clock.Now < phaseEnds) yield return Wait.Frame;
    }

    /// <summary>Rests after an attack, unless a hero at his side makes him whirl.</summary>
    private IEnumerator<Wait> Recover(float seconds)
    {
        phaseEnds += seconds;
        while (Clock.Now < phaseEnds)
        {
            if (Target != null && IsTwistDue(OffsetTo(Target.Position)))
            {
                twistQueued = true;
                yield break;
            }
            yield return Wait.Frame;
        }
    }

    private void EndAttack()
    {
        IsAttacking = false;
        if (!twistQueued) return;
        twistQueued = false;
        Run(TwistRoutine());
    }

    /// <summary>Whether a warlord should whirl, since the target has stood at his side for a while. Called in every frame.</summary>
    private bool IsTwistDue(Vector3 toTarget)
    {
        if (affix != UlmarAffix.Warlord || Target == null || !Target.IsAlive
            || toTarget.Length() > TwistRadius || Angles.Between(Forward, toTarget) <= TwistFront)
        {
            flankSince = -1;
            return false;
        }
        if (flankSince < 0) flankSince = Clock.Now;
        return Clock.Now - flankSince >= twistLinger && Clock.Now >= nextTwistAt;
    }

    private void Announce(Windup kind, float seconds)
    {
        BeginWindup(kind, seconds);
        Log.Info(LogMarkers.WindupStarted);
    }

    private void EndWindup()
    {
        phaseEnds = StrikeAt;
        IsWindingUp = false;
        Log.Info(LogMarkers.WindupCompleted);
    }

    private void Shout() => JuiceKit.PlayGiantShout(At + Vector3.UnitY * 2, VoiceSeed);

    private void ReleaseRig(float contact, float recovery)
    {
        if (Rig != null) Rig.Release(contact, recovery);
    }

    /// <summary>Shows a slam on all machines.</summary>
    private static void Impact(Vector3 at, float reach) => CoopFx.Show(CoopFx.Kind.Slam, at, reach);

    private float ShortenWindup(float windup) => raging ? MathF.Max(MinWindupSeconds, windup / RageFrequency) : windup;

    private float ShortenContact(float contact) => raging ? contact / RageFrequency : contact;

    /// <summary>Returns the game time at which the club must start to come down, so that it lands with the blow.</summary>
    /// <param name="contact">Seconds from the end of the wind-up until then.</param>
    private double SwingAt(float contact) => StrikeAt + contact - ContactSeconds;

    private float RecoveryFor(float calmWindup, float windup, float contact, float recovery) =>
        raging ? RageRecovery(calmWindup, windup, contact, recovery, RageFrequency) : recovery;
}

namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    /// <summary>Seconds of the draw for several arrows at once.</summary>
    private const float ScatterDrawSeconds = .5f;

    /// <summary>Seconds between two of them.</summary>
    private const float ScatterSpacing = .04f;

    private Func<CombatTargetComponent, bool>? inAimArc;

    public bool IsDrawingBow { get; private set; }

    /// <summary>How far the bow is drawn while the hero aims, from 0 to 1, or -1 if he doesn't.</summary>
    public float AimDraw { get; private set; } = -1;

    /// <summary>Foe at which the held shot would fly.</summary>
    public CombatTargetComponent? AimTarget { get; private set; }

    private CombatTargetComponent? BowTarget => SkillTargeting.Prey(this, BowShot.Range, OnScreen);

    /// <summary>Shoots arrows at several foes in quick succession.</summary>
    public IEnumerator<Wait> PerformScatterShot(int arrows, float share)
    {
        List<CombatTargetComponent> targets = [];
        while (targets.Count < arrows
            && SkillTargeting.Prey(this, BowShot.Range, candidate => !targets.Contains(candidate) && OnScreen(candidate)).OrNull() is { } next)
            targets.Add(next);
        IsDrawingBow = true;
        var draw = ScatterDrawSeconds / AttackSpeed;
        rig.Windup(RigAnimator.Action.Throw, draw);
        BowVisual.Cue(BowCue.Draw, At, 0);
        for (var elapsed = 0f; elapsed < draw; elapsed += Clock.Delta)
        {
            FaceTarget(targets.Count > 0 ? targets[0] : null);
            yield return Wait.Frame;
        }
        rig.Release(0, BowShot.RecoverySeconds);
        BowVisual.Cue(BowCue.Loose, At, 1);
        Log.Info($"[Roguelike] scatter shot: {targets.Count} of {arrows} arrows, each {share:0.##} of a full draw");
        foreach (var target in targets)
        {
            if (target != null && target.IsAlive)
            {
                FaceTarget(target);
                Loose(target, 1, share);
            }
            yield return Wait.Seconds(ScatterSpacing);
        }
        yield return Wait.Seconds(BowShot.RecoverySeconds);
        IsDrawingBow = false;
    }

    private void StopAiming() => (AimTarget, AimDraw) = (null, -1);

    private CombatTargetComponent? FindAimedTarget()
    {
        inAimArc ??= candidate => OnScreen(candidate) && BowShot.InArc(
            At, CameraYaw, BowShot.ArcDegrees(AimDraw), candidate.Position, MeleeStrike.BodyRadius(candidate));
        return SkillTargeting.Prey(this, BowShot.Range, inAimArc);
    }

    /// <summary>
    /// Shoots the bow. A tap shoots at the most dangerous foe in view; while the button is held, the hero aims through an arc that
    /// narrows.
    /// </summary>
    private IEnumerator<Wait> BowRoutine(bool held)
    {
        guardCancelFrom = Clock.Now;
        comboStep = 0;
        IsDrawingBow = true;
        var speed = AttackSpeed;
        float quickSeconds = BowShot.QuickDrawSeconds / speed, fullSeconds = BowShot.FullDrawSeconds / speed, drawn = BlowDelaySeconds;
        rig.Windup(RigAnimator.Action.Throw, held ? fullSeconds : quickSeconds);
        BowVisual.Cue(BowCue.Draw, At, 0);
        CombatTargetComponent? target = null;
        AudioSource? creak = null;
        try
        {
            for (var isFullyDrawn = false; drawn < quickSeconds || held && lastCommands.HeavyHeld; drawn += Clock.Delta)
            {
                Aim();
                if (drawn >= quickSeconds && !IsChargingHeavy)
                {
                    creak = JuiceKit.PlayHeavyCharge(At);
                    IsChargingHeavy = true;
                }
                if (drawn >= fullSeconds && !isFullyDrawn)
                {
                    isFullyDrawn = true;
                    JuiceKit.StopHeavyCharge(creak);
                    BowVisual.FullDraw(this);
                }
                yield return Wait.Frame;
            }
        }
        finally
        {
            IsChargingHeavy = false;
            JuiceKit.StopHeavyCharge(creak);
        }
        Aim();
        StopAiming();
        var drawT = held ? BowShot.DrawT(drawn, speed) : 0;
        // The player decides how long the hero aims, so only a quick shot makes up for lost time.
        blowEnds = Clock.Now + BowShot.RecoverySeconds / speed - (held ? 0 : drawn - quickSeconds);
        rig.Release(0, BowShot.RecoverySeconds / speed);
        BowVisual.Cue(BowCue.Loose, At, drawT);
        Loose(target, drawT, 1);
        if (drawT >= 1) FeelOwn(hitstop: 0, shake: .09f, shakeSeconds: .14f, fovPunch: 4);
        else if (drawT >= .5f) FeelOwn(hitstop: 0, shake: .05f, shakeSeconds: .14f, fovPunch: 2.5f);
        guardCancelFrom = Clock.Now;
        yield return Wait.For(Recover());

        void Aim()
        {
            if (held)
            {
                AimDraw = BowShot.DrawT(drawn, speed);
                AimTarget = target = FindAimedTarget();
                FaceYaw(CameraYaw);
            }
            else
            {
                if (target == null || !target.IsAlive) target = BowTarget;
                FaceTarget(target);
            }
        }
    }

    /// <summary>Shoots one arrow, or straight ahead if there is no target.</summary>
    /// <param name="share">Factor for the arrow's damage.</param>
    private void Loose(CombatTargetComponent? target, float drawT, float share)
    {
        var isRival = PvpMatch.Active && target != null && target.Get<PlayerController>() != null;
        var countsAsBig = isRival || target != null && Hostiles.IsGiant(target);
        var stacks = BoonInventory.For(Owner).StacksOf(BowShot.EagleEye);
        var eagle = countsAsBig && Chance.Value < BowShot.EagleEyeChance(stacks);
        var primed = Events.ConsumePrimedCrit();
        var blow = Stats.RollDamage(BowShot.Blow(LightBlow, drawT) * share, ConsumeCounter() | eagle | primed, out var crit);
        if (countsAsBig && crit) blow *= BowShot.EagleEyeCritDamage(stacks);
        if (crit && stacks > 0 && isRival)
            Log.Info(
                $"[PvP] eagle eye: {PvpMatch.Name(Owner)}'s arrow at {PvpMatch.Name(target!.Owner)} crits "
                + $"x{BowShot.EagleEyeCritDamage(stacks):0.##}{(eagle ? " (eagle's own crit)" : "")}: {blow:0}");
        var from = BowVisual.TipOf(this);
        Arrow.Kind arrow = new(IsHeavy: share >= 1 && drawT >= .5f, Burns: Get<FireArrowsSkill>() != null, Draw: drawT);
        Arrow.Loose(from, Forward, target, arrow, (victim, at) => ArrowLanded(victim, at, arrow, blow, crit, pierced: false));
        if (arrow.IsHeavy) ImpactFx.BowRelease(from, target != null ? target.AimPoint.Position - from : Forward, drawT);
        if (RoguelikeHarness.Active)
            Log.Info(
                $"[Roguelike] bow loose {(drawT > 0 ? $"draw {drawT:0.00}" : "quick")} at "
                + $"{(target != null ? target.Name : "nothing (straight ahead)")}{(countsAsBig ? " (big)" : "")}: {blow:0}{(crit ? " crit" : "")}");
    }

    /// <param name="pierced">Whether the arrow has already flown through another victim.</param>
    private void ArrowLanded(CombatTargetComponent victim, Vector3 at, Arrow.Kind arrow, float blow, bool crit, bool pierced)
    {
        if (this == null || !Hostiles.AreHostile(victim, Targetable!)) return;
        strikeVictims.Clear();
        var damage = blow * PierceScale(victim) * BowShot.BodyScale(Cleave.Mass(victim), arrow.Draw, Kit.VersusGiants());
        var dealt = MeleeStrike.Land(
            Targetable, victim, At, victim.Position - At,
            new(damage, IsCritical: crit, Knockback: arrow.IsHeavy ? arrow.Draw + 1.2f : .25f, IsHeavy: arrow.IsHeavy, Kind: DamageKind.Pierce));
        strikeVictims.Add(victim);
        ReportDamage(dealt, crit);
        ReportVictims(blow, crit);
        if ((arrow.IsHeavy || crit) && dealt > 0) LandFeel(arrow.IsHeavy ? .06f : .04f, arrow.IsHeavy ? .12f : .06f, .15f);
        if (RoguelikeHarness.Active)
            Log.Info(
                $"[Roguelike] arrow hit {victim.Name}: dealt {dealt:0}{(arrow.IsHeavy ? " heavy" : "")}{(pierced ? " (pierced through)" : "")}");
        if (arrow is { Draw: >= 1, IsHeavy: true } && !pierced && Stats.ArrowPierce) FlyOn(victim, at, blow);
    }

    /// <summary>Lets the arrow fly on through its first victim to another one behind.</summary>
    private void FlyOn(CombatTargetComponent first, Vector3 at, float blow)
    {
        Nearest<CombatTargetComponent> behind = new(first.Position);
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
            if (candidate != first && CanLockOnTo(candidate) && BowShot.InPierceLine(At, first.Position, candidate.Position))
                behind.Weigh(candidate, candidate.Position);
        var next = behind.Found;
        if (next == null) return;
        Arrow.Kind arrow = new(IsHeavy: true, Draw: 1);
        Arrow.Loose(
            at, next.Position - first.Position, next, arrow,
            (victim, point) => ArrowLanded(victim, point, arrow, blow * BowShot.PierceShare, crit: false, pierced: true));
        Log.Info($"[Roguelike] bowman's mastery: the arrow flies on from {first.Name} to {next.Name}");
    }

    /// <summary>Returns the factor that skills and a great boss's nature give to an arrow or a knife.</summary>
    private float PierceScale(CombatTargetComponent victim) =>
        Events.DamageScaleFor(victim) * BossAffinity.Blow(victim, DamageKind.Pierce);
}

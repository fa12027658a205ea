namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    /// <summary>Damage of a knife as a multiple of a light blow's.</summary>
    private const float KnifeShare = 1.5f;

    /// <summary>Throws one knife after a tap, or up to three if the button was held.</summary>
    private IEnumerator<Wait> KnifeRoutine()
    {
        guardCancelFrom = float.PositiveInfinity;
        comboStep = 0;
        if (Knives < 1)
        {
            ShowOwnText(At + Vector3.UnitY * 1.8f, "NO KNIVES", new(.8f, .8f, .8f));
            EndAttack();
            yield break;
        }
        var (kit, speed) = (Kit, AttackSpeed);
        float throwAt = kit.HeavyWindup / speed, fanAt = (kit.HeavyWindup + kit.HeavyCharge) / speed, recovery = kit.HeavyRecovery / speed;
        var held = BlowDelaySeconds;
        rig.Strike(RigAnimator.Action.Throw, throwAt - held, recovery);
        JuiceKit.PlayEverywhere(SharedSound.KnifeDraw, At);
        for (; held < throwAt || lastCommands.HeavyHeld && held < fanAt; held += Clock.Delta)
        {
            IsChargingHeavy = held >= throwAt;
            yield return Wait.Frame;
        }
        IsChargingHeavy = false;
        var fan = held >= fanAt;
        // Only the wait for the end of the frame is made up for, not the time for which the player held the knives.
        var lateSeconds = held - (fan ? fanAt : throwAt);
        blowEnds = Clock.Now + recovery - (lateSeconds <= Clock.Delta ? lateSeconds : 0);
        ThrowKnives(fan);
        guardCancelFrom = Clock.Now;
        yield return Wait.For(Recover());
    }

    private void ThrowKnives(bool fan)
    {
        var fromHiding = BreakConcealment();
        List<CombatTargetComponent> targets = [];
        var count = Math.Min(fan ? 3 : 1, Knives);
        var thrown = 0;
        for (; thrown < count; thrown++)
        {
            var target = SkillTargeting.Prey(this, Kit.HeavyRange, candidate => OnScreen(candidate) && !targets.Contains(candidate));
            if (target == null && thrown > 0) break;
            if (target != null) targets.Add(target);
            knives--;
            var blow = Stats.RollDamage(LightBlow * KnifeShare, forceCrit: false, out var crit);
            var opener = thrown == 0 && fromHiding;
            var from = At + Vector3.UnitY * 1.4f + Forward * .4f;
            if (thrown == 0) FaceTarget(target);
            Arrow.Loose(
                from, target != null ? target.Position - At : Forward, target, new(IsKnife: true),
                (victim, _) => KnifeLanded(victim, blow, crit, opener));
        }
        JuiceKit.PlayEverywhere(SharedSound.LightThrow, At);
        Log.Info($"[Roguelike] abrek knives: {thrown}{(fan ? " (fan)" : "")}{(fromHiding ? " from hiding" : "")}, {Knives} left");
    }

    private void KnifeLanded(CombatTargetComponent victim, float blow, bool crit, bool opener)
    {
        if (this == null || !Hostiles.AreHostile(victim, Targetable!)) return;
        var sneak = opener || Stats.KnivesBackstab ? SneakScale(victim, opener, counter: false, blow) : 1;
        var damage = blow * PierceScale(victim) * GiantScale(victim) * sneak;
        strikeVictims.Clear();
        var dealt = MeleeStrike.Land(
            Targetable, victim, At, victim.Position - At, new(damage, IsCritical: crit, Knockback: .25f, Kind: DamageKind.Pierce));
        strikeVictims.Add(victim);
        ReportDamage(dealt, crit);
        ReportVictims(blow, crit);
        if (opener) OpenerLanded();
        if (RoguelikeHarness.Active) Log.Info($"[Roguelike] knife hit {victim.Name}: dealt {dealt:0}{(opener ? " (opener)" : "")}");
    }
}

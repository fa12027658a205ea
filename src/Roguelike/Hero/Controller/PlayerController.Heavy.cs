namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    /// <summary>Factor that makes heavy blows slow enough to be read.</summary>
    private const float HeavyPace = 1.1f;

    /// <summary>Metres to a foe's body from which the hero needn't step closer.</summary>
    private const float HeavyReach = 1.2f;

    /// <summary>Seconds that the blade swings if the class doesn't say otherwise.</summary>
    private const float DefaultWhip = .1f;

    /// <summary>Share of its damage that a fully charged blow gains.</summary>
    private const float ChargeGain = .8f;

    /// <summary>Metres that a whirlwind reaches.</summary>
    private const float WhirlwindRange = 3.4f;

    /// <summary>Seconds that a whirlwind takes, and after which it strikes.</summary>
    private const float WhirlwindSeconds = .65f, WhirlwindContact = .35f * WhirlwindSeconds;

    private AudioSource? chargeSound;

    public bool IsChargingHeavy { get; private set; }

    private static float CurrentHeavyPace => MeleeStrike.OldAttackFeel ? 1 : HeavyPace;

    private float HeavyWindupSeconds => Kit.HeavyWindup * CurrentHeavyPace / AttackSpeed;

    /// <summary>Called on a guest's machine when a hero begins or stops holding back a heavy blow, which can be heard.</summary>
    public void ShowHostCharge(bool on)
    {
        IsChargingHeavy = on;
        JuiceKit.StopHeavyCharge(chargeSound);
        // Knives are held back without a sound.
        chargeSound = on && !Kit.FightsFromHiding ? JuiceKit.PlayHeavyCharge(At) : null;
    }

    /// <summary>Winds up, holds the blow back as long as the player likes, and strikes.</summary>
    private IEnumerator<Wait> HeavyRoutine()
    {
        var kit = Kit;
        comboStep = 0;
        guardCancelFrom = Clock.Now;
        FaceNearestEnemy(kit.HeavyRange + 1.8f, 85);
        SetHyperArmour(true);
        var startedAt = Clock.Now;
        float windup = HeavyWindupSeconds - BlowDelaySeconds, recovery = kit.HeavyRecovery * CurrentHeavyPace;
        rig.Windup(RigAnimator.Action.Heavy, windup);
        yield return Wait.Seconds(windup);

        var charge = 0f;
        AudioSource? voice = null;
        try
        {
            for (; lastCommands.HeavyHeld && charge < kit.HeavyCharge; charge += Clock.Delta)
            {
                if (!IsChargingHeavy) voice = JuiceKit.PlayHeavyCharge(At);
                IsChargingHeavy = true;
                yield return Wait.Frame;
            }
        }
        finally
        {
            IsChargingHeavy = false;
            JuiceKit.StopHeavyCharge(voice);
        }
        var chargeT = Math.Clamp(charge / kit.HeavyCharge, 0, 1);
        if (chargeT >= .999f) CoopFx.Show(CoopFx.Kind.SpawnDust, At, .4f);

        var target = FaceNearestEnemy(kit.HeavyRange + 1.8f, 100);
        var damage = Stats.RollDamage(kit.HeavyShare() * HeavyBlow * (1 + ChargeGain * chargeT), forceCrit: false, out var crit);
        float push = .8f + .5f * chargeT, step = push;
        blowEnds = startedAt + windup + charge + recovery;
        if (MeleeStrike.OldAttackFeel)
        {
            guardCancelFrom = Clock.Now + SwingContact;
            rig.Release(.06f, recovery, unscaledSwing: true);
            body.Move(Forward * push);
        }
        else
        {
            var swing = (kit.HeavyWhip > 0 ? kit.HeavyWhip : DefaultWhip) / AttackSpeed;
            guardCancelFrom = Clock.Now + swing + SwingContact;
            blowEnds += swing;
            step = StepFor(target, HeavyReach, cap: push + .4f, withoutTarget: push);
            rig.Release(swing, recovery);
            yield return Wait.For(MeleeStrike.Advance(body, Forward * step, swing));
        }
        StrikeHeavy(kit, damage, crit, chargeT, push - step);
        yield return Wait.For(Recover());
    }

    /// <param name="chargeT">How far the blow was charged, from 0 to 1.</param>
    /// <param name="ahead">Metres ahead of the hero at which the arc begins.</param>
    private void StrikeHeavy(MeleeKit kit, float damage, bool crit, float chargeT, float ahead)
    {
        Slash(At + Vector3.UnitY * 1.1f + Forward * 1.4f, heavy: true, HasSwordTrail ? .55f : 1);
        SetHyperArmour(false);
        var perfect = Stats.PerfectCleave;
        var budget = Cleave.BudgetFor(RunDifficulty.Current, Class) + Stats.CleaveBonus;
        var falloff = perfect ? 1 : kit.CleaveFalloff();
        // The blow gets weaker with each body that it cuts through: the share that the last one took, and the mass of all before.
        float lastShare = 1, massCut = 0;
        strikeVictims.Clear();
        var dealt = MeleeStrike.ArcDamage(
            Targetable, At + Forward * ahead, Forward, kit.HeavyRange + .5f * chargeT, kit.HeavyArc,
            new(damage, IsCritical: crit, Knockback: 2.2f + 1.6f * chargeT, IsHeavy: true), strikeVictims,
            victim =>
            {
                lastShare = Cleave.Multiplier(massCut, budget, falloff);
                massCut += Cleave.Mass(victim);
                return VictimScale(victim) * lastShare;
            },
            feet: At);
        if (lastShare < 1 || perfect && massCut > budget && strikeVictims.Count >= 2)
            Log.Info(
                $"[Roguelike] heavy cleave: {strikeVictims.Count} hit, killed {strikeVictims.Count(static victim => !victim.IsAlive)}, "
                + $"mass {massCut:0.#} / budget {budget:0.#}, blow {damage:0}, last x{lastShare:0.00}");
        if (kit.LightsBreakShields) Sunder();
        SwingSound(0, chargeT);
        ReportDamage(dealt, crit);
        var struck = strikeVictims.Count;
        ReportVictims(damage, crit);
        Events.RaiseHeavyStruck(struck);
        Events.RaiseHeavyLanded(At + Forward * (kit.HeavyRange * .7f), chargeT);
        Brazier.ToppleNear(At + Forward * (kit.HeavyRange * .8f), 2.6f);
        TryDeflectRocks(kit.HeavyRange + .8f, 80);
        if (dealt > 0) LandFeel(.12f + .05f * chargeT, .24f + .1f * chargeT, .25f);
    }

    /// <summary>Strikes all foes around the hero once, in a full turn.</summary>
    public IEnumerator<Wait> PerformWhirlwind()
    {
        JuiceKit.PlayEverywhere(SharedSound.Whirlwind, At);
        rig.Strike(RigAnimator.Action.Whirlwind, WhirlwindContact, WhirlwindSeconds - WhirlwindContact);
        var struck = false;
        for (var elapsed = 0f; elapsed < WhirlwindSeconds; elapsed += Clock.Delta)
        {
            if (!struck && elapsed >= WhirlwindContact)
            {
                struck = true;
                StrikeWhirlwind();
            }
            yield return Wait.Frame;
        }
    }

    private void StrikeWhirlwind()
    {
        var staggers = Stats.WhirlwindStaggers;
        var damage = Stats.RollDamage(LightBlow * WhirlwindAbility.Multiple * Stats.WhirlwindDamageMultiplier, forceCrit: false, out var crit);
        var reach = WhirlwindRange + Stats.WhirlwindRangeBonus;
        Slash(At + Vector3.UnitY * 1.1f, heavy: true, HasSwordTrail ? .6f : 1);
        strikeVictims.Clear();
        var dealt = MeleeStrike.ArcDamage(
            Targetable, At, Forward, reach, 360, new(damage, IsCritical: crit, Knockback: staggers ? 4.5f : 1.8f, IsHeavy: true), strikeVictims,
            victim => VictimScale(victim) * WhirlwindAbility.BodyScale(victim));
        ReportDamage(dealt, crit);
        var hit = strikeVictims.Count;
        ReportVictims(damage, crit);
        var killed = WhirlwindAbility.Bleed(strikeVictims, damage);
        Log.Info(
            $"[Roguelike] whirlwind: {damage:0} per body ({WhirlwindAbility.Multiple:0.##}x light {LightBlow:0}, "
            + $"dmg x{Stats.DamageMultiplier:0.##}{(crit ? ", crit" : "")}), "
            + $"hit {hit}, killed {killed}, dealt {dealt:0}");
        TryDeflectRocks(reach + 1, 180);
        if (staggers) CoopFx.Show(CoopFx.Kind.SpawnDust, At, 1.6f);
        Brazier.ToppleNear(At, reach + .8f);
        if (dealt <= 0) return;
        if (staggers) LandFeel(stop: .16f, shake: .34f, shakeSeconds: .34f);
        else LandFeel(stop: .1f, shake: .2f, shakeSeconds: .25f);
    }

    /// <summary>Dashes in a direction. With evasion, blows that can be evaded miss the hero meanwhile.</summary>
    public IEnumerator<Wait> PerformLunge(Vector3 direction, float speed, float seconds, bool evade)
    {
        const string source = "step_evade";
        direction.Y = 0;
        direction = (direction.LengthSquared() < .01f ? Forward : direction).Unit();
        FaceYaw(Ground.Yaw(direction));
        if (evade) Protection.SetEvasion(source, 1);
        try
        {
            for (var elapsed = 0f; elapsed < seconds; elapsed += Clock.Delta)
            {
                MoveAlongGround(direction * speed);
                yield return Wait.Frame;
            }
        }
        finally
        {
            // The hero can be hit again, even if the dash was interrupted.
            if (evade) Protection.Clear(source);
        }
    }
}

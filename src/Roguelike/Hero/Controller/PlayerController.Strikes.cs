namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    private double counterWindowUntil, deflectReadyAt;
    private Func<CombatTargetComponent, float>? victimScale;

    public float LightBlow => Kit.LightDamage * FeelDamage;

    public float HeavyBlow => Kit.HeavyDamage * Stats.HeavyDamageMultiplier * FeelDamage;

    public bool CounterWindowOpen => Clock.Now < counterWindowUntil;

    private static float FeelDamage => MeleeStrike.OldAttackFeel ? 1 : WaveManager.Tuned(BalanceNumbers.AttackFeelDamage, 1.15f);

    private float AttackSpeed => Stats.AttackSpeedMultiplier;

    /// <summary>Factor that skills, a great boss's nature and the hero's class give to a blow, for each victim.</summary>
    private Func<CombatTargetComponent, float> VictimScale => victimScale ??= victim =>
        Events.DamageScaleFor(victim) * BossAffinity.Blow(victim, DamageKind.Blade) * GiantScale(victim);

    /// <summary>Makes the hero's next blow a stronger counter if it comes within some seconds.</summary>
    public void GrantCounterWindow(float seconds)
    {
        counterWindowUntil = Math.Max(counterWindowUntil, Clock.Now + seconds);
        var flash = Get<HitFlash>();
        if (ViewOwnedRemotely) RemotePlayer.OrNull()?.TargetCounterWindow(seconds);
        else if (flash != null) flash.Shimmer(new(1, .8f, .3f), seconds);
    }

    public void CloseCounterWindow()
    {
        counterWindowUntil = 0;
        var flash = Get<HitFlash>();
        if (ViewOwnedRemotely) RemotePlayer.OrNull()?.TargetCounterConsumed();
        else if (flash != null) flash.StopShimmer();
    }

    /// <summary>Shows the arc of light that a weapon leaves, on any machine.</summary>
    /// <param name="flags">
    /// Whether the blow is heavy (1), whether the arc is turned over (2), and above these bits its size in twentieths.
    /// </param>
    internal static void ShowSlash(Vector3 at, float yaw, byte flags)
    {
        var facing = Rotations.About(Vector3.UnitY, yaw);
        JuiceKit.Slash(at, (flags & 2) != 0 ? facing * Rotations.About(Vector3.UnitZ, 180) : facing, (flags & 1) != 0, (flags >> 2) / 20f);
    }

    /// <summary>Strikes back boulders that fly close by. Returns whether there were any.</summary>
    public bool TryDeflectRocks(float range, float maxAngleFromForward)
    {
        if (Clock.Now < deflectReadyAt || Targetable == null) return false;
        var turned = 0;
        for (var i = UlmarRock.Active.Count - 1; i >= 0 && i < UlmarRock.Active.Count; i--)
        {
            var rock = UlmarRock.Active[i];
            if (rock == null) continue;
            var offset = rock.Transform.Position - At;
            if (MathF.Abs(offset.Y) > 2.8f) continue;
            offset.Y = 0;
            if (offset.Length() > range) continue;
            if (offset.LengthSquared() > .01f && Angles.Between(Forward, offset) > maxAngleFromForward) continue;
            if (rock.Deflect(Targetable)) turned++;
        }
        if (turned == 0) return false;
        deflectReadyAt = Clock.Now + 1.75f;
        FeelOwn(hitstop: .12f, shake: .2f, shakeSeconds: .2f, fovPunch: 0);
        return true;
    }

    private bool ConsumeCounter()
    {
        if (!CounterWindowOpen) return false;
        CloseCounterWindow();
        Log.Info(LogMarkers.CounterStrike);
        return true;
    }

    /// <summary>
    /// Turns the hero to the target of his blow and returns it: the foe that he has locked on to, or else the nearest one ahead.
    /// </summary>
    private CombatTargetComponent? FaceNearestEnemy(float maxRange, float maxAngle)
    {
        if (LockedTarget != null && LockedTarget.IsAlive)
        {
            var lockedDistance = MeleeStrike.Distance(At, LockedTarget);
            if (lockedDistance > .1f && lockedDistance <= maxRange + 2)
            {
                FaceTarget(LockedTarget);
                return LockedTarget;
            }
        }
        CombatTargetComponent? chosen = null;
        var best = float.PositiveInfinity;
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
        {
            var distance = MeleeStrike.Distance(At, candidate);
            if (distance < .01f || distance > maxRange) continue;
            var angle = Angles.Between(Forward, Ground.Flat(candidate.Position - At));
            // Fifty degrees to the side count as much as a metre.
            var score = distance + .02f * angle;
            if (angle > maxAngle || score >= best || !CanLockOnTo(candidate)) continue;
            (chosen, best) = (candidate, score);
        }
        FaceTarget(chosen);
        return chosen;
    }

    /// <summary>Returns the metres that the hero steps forward for a blow.</summary>
    private float StepFor(CombatTargetComponent? target, float reach, float cap, float withoutTarget) =>
        target == null
            ? withoutTarget
            : MeleeStrike.StepIn(Ground.Distance(target.Position, At), MeleeStrike.BodyRadius(target), reach, cap);

    private float GiantScale(CombatTargetComponent victim) => Hostiles.IsGiant(victim) ? Kit.VersusGiants() : 1;

    private void ReportDamage(float dealt, bool crit)
    {
        if (dealt <= 0) return;
        OnDamageDealt?.Invoke(dealt, crit);
        if (Stats.LifestealFraction > 0) HealIfAlive(Stats.LifestealFraction * dealt * PvpMatch.HealScale);
    }

    private void ReportVictims(float damage, bool crit)
    {
        // This needs a copy, since a skill that answers a hit with a blow of its own refills the list.
        foreach (var victim in strikeVictims.ToArray()) Events.RaiseHitLanded(victim, damage, crit);
    }

    /// <summary>Stops time and shakes the view for a blow that hit, more strongly if it hit a giant.</summary>
    private void LandFeel(float stop, float shake, float shakeSeconds)
    {
        var hitGiant = strikeVictims.Exists(static victim => Hostiles.IsGiant(victim));
        FeelOwn(hitGiant ? stop + .025f : stop, hitGiant ? shake * 1.25f : shake, shakeSeconds, 0);
    }

    private void Slash(Vector3 at, bool heavy, float size, bool turned = false) => CoopFx.Show(
        CoopFx.Kind.Slash, at, Ground.Yaw(Forward), (byte)((heavy ? 1 : 0) | (turned ? 2 : 0) | (int)MathF.Round(20 * size) << 2));

    /// <param name="chargeT">How far a heavy blow was charged, or less than 0 for a light one.</param>
    private void SwingSound(int step, float chargeT)
    {
        var connected = strikeVictims.Count > 0;
        if (chargeT < 0) JuiceKit.PlayEverywhere(connected ? SharedSound.Swing : SharedSound.Whiff, At, step);
        else JuiceKit.PlayEverywhere(connected ? SharedSound.HeavyBlow : SharedSound.HeavyWhiff, At, chargeT);
        if (!RoguelikeHarness.Active) return;
        Log.Info(
            $"[Roguelike] swing {(chargeT < 0 ? $"light{step}" : "heavy")} {(connected ? "hit" : "whiff")} "
            + $"victims={strikeVictims.Count}{(chargeT < 0 ? "" : $" charge={chargeT:0.00}")}");
    }
}

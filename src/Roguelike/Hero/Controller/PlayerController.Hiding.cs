namespace Roguelike.Hero;

public sealed partial class PlayerController
{
    /// <summary>Size of the cloud of smoke, where 1 is the dust of a falling giant.</summary>
    private const float SmokeDust = 2.6f;

    // Counts parts of a knife as well, since they come back little by little.
    private float knives = Stealth.Belt;
    private double concealedUntil, vanishReadyAt, openerUntil = LongAgo;
    private bool killRefundsBound;

    public bool IsConcealed { get; private set; }

    public float VanishReadyIn => MathF.Max(0, (float)(vanishReadyAt - Clock.Now));

    public int Knives => (int)knives;

    public int KnifeBelt => Stealth.Belt + Stats.KnifeBeltBonus;

    /// <summary>Whether the victim is a warlord or a great boss, whom a blow from hiding can't finish.</summary>
    public static bool IsBossBody(CombatTargetComponent victim)
    {
        var giant = victim.Get<UlmarGiant>();
        return giant != null && giant.IsBoss || UltimateBoss.Of(victim) is not null;
    }

    private void SetConcealed(bool hidden, string why)
    {
        if (hidden == IsConcealed) return;
        WireConcealed(hidden);
        Get<HeroNetwork>()?.ServerConcealed(hidden);
        Log.Info($"[Roguelike] abrek {(hidden ? "hidden" : "seen")} ({why})");
    }

    /// <summary>Throws a pot of smoke and hides the hero for a while.</summary>
    private void TryVanish()
    {
        if (IsConcealed || Clock.Now < vanishReadyAt || IsDead) return;
        vanishReadyAt = Clock.Now + Stealth.VanishCooldown;
        concealedUntil = Clock.Now + Stealth.ConcealSeconds + Stats.ConcealBonusSeconds;
        if (!killRefundsBound) Events.Killed += RefundKill;
        killRefundsBound = true;
        var choking = 0;
        foreach (var thrall in SceneQuery.All<ThrallWarrior>())
        {
            if (Ground.Distance(thrall.Transform.Position, At) > Stealth.SmokeRadius) continue;
            thrall.Falter(Stealth.SmokeFalter);
            choking++;
        }
        SetConcealed(true, $"smoke pot, {choking} thralls choking");
        CoopFx.Show(CoopFx.Kind.SpawnDust, At, SmokeDust);
        JuiceKit.PlayEverywhere(SharedSound.Shatter, At + Vector3.UnitY * .3f);
    }

    /// <summary>Reveals the hero, since he attacks. Returns whether he was hidden.</summary>
    private bool BreakConcealment()
    {
        if (!IsConcealed) return false;
        SetConcealed(false, "struck from hiding");
        openerUntil = Clock.Now + Stealth.OpenerWindow;
        return true;
    }

    private void TickClassKit()
    {
        if (!Kit.FightsFromHiding) return;
        if (IsConcealed && Clock.Now >= concealedUntil) SetConcealed(false, "the smoke cleared");
        knives = MathF.Min(KnifeBelt, knives + Clock.Delta / Stealth.KnifeRegenSeconds);
        GuardBroken = false;
        // An abrek has no guard, so the bar for stamina shows his knives.
        StaminaFraction = knives / KnifeBelt;
    }

    /// <summary>
    /// Gives two knives back for a kill from hiding, and shortens the wait for the next smoke pot. With one of the boons the wait is over
    /// at once.
    /// </summary>
    private void RefundKill(CombatTargetComponent victim)
    {
        if (Clock.Now > openerUntil || victim == null) return;
        var boosted = Stats.OpenerBonus > 0;
        var refund = FoeKind.Of(victim) is { RefreshesStealth: true } ? 1 : Stats.StealthKillRefund;
        var waitBefore = VanishReadyIn;
        vanishReadyAt = boosted
            ? Clock.Now
            : Stealth.RefundedReadyAt(Clock.Now, vanishReadyAt, Stealth.VanishCooldown, refund);
        knives = MathF.Min(KnifeBelt, knives + 2);
        Log.Info($"[Roguelike] abrek kill from hiding ({victim.Name}): vanish {waitBefore:0.0}s -> {VanishReadyIn:0.0}s");
    }

    /// <summary>Returns the factor for a blow from hiding or from behind. It finishes a victim that would have little health left.</summary>
    private float SneakScale(CombatTargetComponent victim, bool opener, bool counter, float blow)
    {
        var angle = counter ? 180 : Stealth.DegreesOffFacing(victim.Transform.Forward, At - victim.Position);
        var boss = IsBossBody(victim) || victim.Get<PlayerController>() != null;
        var scale = Stealth.SneakScale(opener, boss, angle, Stats.OpenerBonus);
        var health = victim.Get<HealthComponent>();
        if (blow <= 0 || !opener || health == null) return scale;
        var estimate = scale * VictimScale(victim) * blow;
        var giant = Hostiles.IsGiant(victim);
        if (!Stealth.Executes(
            health.CurrentHealth - estimate, health.MaxHealth, giant, boss, Stats.ExecuteBonus)) return scale;
        Log.Info($"[Roguelike] abrek executes {victim.Name}");
        // Just enough for the victim's last health, and a little more.
        return scale * (health.CurrentHealth / MathF.Max(1, estimate) + .05f);
    }

    /// <summary>Stuns the thralls around a victim that was killed from hiding.</summary>
    private void OpenerLanded()
    {
        foreach (var victim in strikeVictims)
        {
            if (victim == null || victim.IsAlive) continue;
            var reeling = 0;
            foreach (var thrall in SceneQuery.All<ThrallWarrior>())
            {
                var offset = Ground.Flat(thrall.Transform.Position - victim.Position);
                var target = thrall.Get<CombatTargetComponent>();
                if (offset.Length() > Stealth.PanicRadius || thrall.Kind.IsUnshakable
                    || target != null && !target.IsAlive) continue;
                thrall.Pacify(Stealth.PanicSeconds);
                var knockback = thrall.Get<KnockbackReceiver>();
                if (knockback != null) knockback.ApplyKnockback(offset.LengthSquared() > .01f ? offset : Vector3.UnitZ, PushShove);
                reeling++;
            }
            ShowOwnText(victim.Position + Vector3.UnitY * 1.8f, "SILENCED", new(.62f, .68f, .9f));
            Log.Info($"[Roguelike] abrek opener killed {victim.Name}: {reeling} thralls reel");
        }
    }
}

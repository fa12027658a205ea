namespace Roguelike.Foes;

public sealed partial class SeskaMoves
{
    /// <summary>Seconds for which the knees stay exposed.</summary>
    private const float KneeSeconds = 10;

    /// <summary>Seconds for which Seska reels when her knees are exposed.</summary>
    private const float ReelSeconds = 1.5f;

    /// <summary>Seconds before a landing in which a dodge exposes the knees.</summary>
    private const float PerfectDodgeWindow = .4f;

    /// <summary>Factors for damage while mail covers Seska's knees: by blows and bleeding, and by thrown weapons.</summary>
    private const float MailFactor = .5f, ThrownMailFactor = .05f;

    private static readonly float KneeDamageFactor = DeveloperSettings.SeskaKnee.Number ?? 2;

    private readonly List<WeakSpotGlow> kneeGlows = [];
    private float lastHealth, kneeDamage, mailDamage;
    private double kneesUntil = -1, reelUntil = -1;
    private byte exposures;

    public bool KneesExposed => Clock.Now < kneesUntil;

    /// <summary>Number of the latest exposure of the knees, or 0 while they are covered. Guests are told by it of each one.</summary>
    public byte Exposure => KneesExposed ? exposures : (byte)0;

    /// <summary>Returns the factor that Seska's guard, knees or mail give to a blow's damage.</summary>
    public static float HitMultiplier(bool guarding, float degreesOffFacing, float guardArc, bool kneesExposed)
    {
        if (guarding && degreesOffFacing < guardArc / 2) return 0;
        return kneesExposed ? KneeDamageFactor : MailFactor;
    }

    /// <summary>Returns the factor for damage by bleeding. For victims other than Seska it is 1.</summary>
    public static float TickShare(Component? victim)
    {
        var she = Of(victim);
        return she != null ? HitMultiplier(guarding: false, degreesOffFacing: 0, guardArc: 0, she.KneesExposed) : 1;
    }

    /// <summary>Returns the factor for damage by thrown weapons. For victims other than Seska it is 1.</summary>
    public static float ThrownShare(Component? victim)
    {
        var she = Of(victim);
        if (she == null) return 1;
        return she.KneesExposed ? KneeDamageFactor : ThrownMailFactor;
    }

    /// <summary>Exposes Seska's knees if the hero dodges just before she lands on him. Returns whether he did.</summary>
    public static bool LandingOn(PlayerController hero)
    {
        foreach (var she in SceneQuery.All<SeskaMoves>())
        {
            if (she.landingAt - Clock.Now is < 0 or > PerfectDodgeWindow
                || Ground.Distance(hero.Transform.Position, she.landingPoint) > she.landingRadius + .5f) continue;
            she.landingAt = -1;
            she.ExposeKnees("perfect dodge");
            return true;
        }
        return false;
    }

    /// <summary>Called when a hero has parried Seska's blade.</summary>
    public void Parried() => ExposeKnees("perfect parry");

    /// <summary>Called on a guest's machine to show Seska's knees as they are on the host.</summary>
    /// <param name="exposure"><see cref="Exposure"/> on the host.</param>
    public void ShowHostKnees(byte exposure)
    {
        kneesUntil = exposure > 0 ? Clock.Now + KneeSeconds : -1;
        if (exposure > 0) AnnounceKnees();
    }

    public float MitigateFrom(Vector3 attackerPosition, CombatTargetComponent? attacker, Blow blow)
    {
        var offset = Ground.Flat((attacker != null ? attacker.Position : attackerPosition) - At);
        var degreesOff = offset.LengthSquared() < 1e-4f ? 0 : Angles.Between(Forward, offset);
        var factor = HitMultiplier(Guarding, degreesOff, GuardArc, KneesExposed);
        if (factor > 0) return factor;
        Sound("guard-block", () => JuiceKit.PlayEverywhere(SharedSound.SeskaGuard, Waist));
        Tell("blocked", $"{blow.Damage:0} turned aside");
        return 0;
    }

    private static SeskaMoves? Of(Component? victim) => victim != null ? victim.Get<SeskaMoves>() : null;

    private void ExposeKnees(string cause)
    {
        if (health != null && health.IsDead) return;
        (kneesUntil, reelUntil) = (Clock.Now + KneeSeconds, Clock.Now + ReelSeconds);
        exposures = (byte)(exposures % byte.MaxValue + 1);
        if (rig != null) rig.Stagger(.6f * ReelSeconds, 10);
        AnnounceKnees();
        Tell("knees-exposed", $"after {cause}, {KneeSeconds:0.0}s");
        Log.Info($"[Seska] knees open: {cause}, t={Clock.Now:0.00}");
    }

    private void AnnounceKnees()
    {
        Sound("knees-open", () => JuiceKit.PlaySeskaHit(Waist, knee: true));
        DamagePopup.SpawnText(Waist + Vector3.UnitY, "KNEES!", WeakSpotGlow.Gold);
    }

    private void AddKneeGlows()
    {
        foreach (var name in (ReadOnlySpan<string>)["LeftLeg", "RightLeg"])
        {
            var knee = Transform.Descendant(name);
            if (knee != null) kneeGlows.Add(WeakSpotGlow.Add("KneeGlow", knee, 1.1f));
        }
    }

    private void UpdateKneeGlows()
    {
        var strength = KneesExposed && (health == null || !health.IsDead) ? Math.Clamp((float)(kneesUntil - Clock.Now), 0, 1) : 0;
        foreach (var glow in kneeGlows) glow.Show(strength);
    }

    private void HandleHealthChanged(float current)
    {
        var loss = lastHealth - current;
        lastHealth = current;
        if (loss <= 0 || current <= 0) return;
        var onKnee = KneesExposed;
        if (onKnee) kneeDamage += loss;
        else mailDamage += loss;
        Sound(onKnee ? "hit-knee" : "hit-metal", () => JuiceKit.PlaySeskaHit(Waist, onKnee));
        Tell(onKnee ? "hit-knee" : "hit-mail", $"{loss:0}");
    }

    private void HandleDeath()
    {
        var share = kneeDamage / MathF.Max(kneeDamage + mailDamage, 1);
        Log.Info($"[Seska] damage taken: knees {kneeDamage:0} ({share:P0}), mail {mailDamage:0}");
        Busy = spinning = Guarding = false;
        if (rig != null) rig.Die();
        (kneesUntil, reelUntil, landingAt, blowAt, spinAt) = (-1, -1, -1, -1, -1);
        Sound("death", () => JuiceKit.PlaySeskaDeath(At));
        Tell("death");
        Run(Clatter());
    }

    private IEnumerator<Wait> Clatter()
    {
        yield return Wait.Seconds(.6f);
        Sound("clatter", () => JuiceKit.PlaySeskaClatter(At));
    }
}

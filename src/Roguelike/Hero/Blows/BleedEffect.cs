namespace Roguelike.Hero;

/// <summary>A bleeding wound, which costs a body the same health every half second.</summary>
[OnlyOne]
public sealed class BleedEffect : Component
{
    private const float TickInterval = .5f;

    /// <summary>Metres that bleeding spreads to the next body.</summary>
    private const float SpreadRange = 5.5f;

    /// <summary>Share of its damage that is left there.</summary>
    private const float SpreadDecay = .7f;

    private DamageReceiverComponent? damageable;
    private CombatTargetComponent? owner;
    private float damagePerTick, bled;
    private double endsAt, nextTick;
    private int ticks;

    /// <summary>Number of skills that let the dead pass their bleeding on to the nearest of their kin.</summary>
    public static int SpreadingSkills { get; set; }

    /// <summary>
    /// Makes a body bleed, unless it already has a wound that will cost it at least as much. Otherwise the new wound takes that one's place
    /// and keeps its rhythm.
    /// </summary>
    public static void Apply(CombatTargetComponent? victim, float damagePerSecond, float seconds)
    {
        if (victim == null || !victim.IsAlive) return;
        var hero = victim.Get<PlayerController>();
        // The blow that leaves the wound may have been deadly, and the hero has cheated death.
        if (hero != null && hero.Protection.Evasion >= 1) return;
        if (PvpMatch.Active && hero != null && hero.Health != null)
            damagePerSecond = PvpRules.CapDot(damagePerSecond, Burning.PerSecondOn(victim.Owner), hero.Health.MaxHealth);
        var wound = victim.Get<BleedEffect>();
        if (wound != null && wound.PerSecond * Math.Max(0, wound.endsAt - Clock.Now) >= damagePerSecond * seconds) return;
        if (wound == null)
        {
            wound = victim.Add<BleedEffect>();
            wound.nextTick = Clock.Now + TickInterval;
        }
        (wound.damageable, wound.owner) = (victim.Receiver, victim);
        (wound.damagePerTick, wound.endsAt) = (damagePerSecond * TickInterval, Clock.Now + seconds);
    }

    /// <summary>Ends the bleeding of a body.</summary>
    public static void StopBleeding(Component body)
    {
        var wound = body.Get<BleedEffect>();
        if (wound != null) wound.endsAt = 0;
    }

    /// <summary>Returns the health that bleeding costs a body each second.</summary>
    public static float PerSecondOn(SceneObject? body)
    {
        var wound = body != null ? body.Get<BleedEffect>() : null;
        return wound != null && Clock.Now < wound.endsAt ? wound.PerSecond : 0;
    }

    private float PerSecond => damagePerTick / TickInterval;

    protected override void OnUpdate()
    {
        if (RoguelikeNetworkManager.IsRemoteClient) return;
        if (owner != null && !owner.IsAlive)
        {
            if (SpreadingSkills > 0) PassTheDebt();
            End("died");
        }
        else if (nextTick > endsAt + .01f) End("ran out");
        else if (Clock.Now >= nextTick) Tick();
    }

    private void Tick()
    {
        nextTick += TickInterval;
        if (damageable == null)
        {
            DestroyNow();
            return;
        }
        var amount = damagePerTick * (owner != null ? BossAffinity.Tick(owner, DamageKind.Bleed) : 1);
        ticks++;
        bled += amount;
        damageable.ApplyDamage(new(amount, canEvade: false));
        var at = owner != null ? owner.AimPoint.Position : Transform.Position + new Vector3(0, 1.5f, 0);
        CoopFx.Show(CoopFx.Kind.Hit, at, amount, flags: CoopFx.HostileHit | CoopFx.BleedHit);
    }

    /// <summary>Lets the nearest body of the dead one's team bleed for the time that is left.</summary>
    private void PassTheDebt()
    {
        var remaining = MathF.Max(0, (float)(endsAt - Clock.Now));
        if (remaining <= .4f || damagePerTick <= .5f) return;
        Nearest<CombatTargetComponent> kin = new(Transform.Position, SpreadRange);
        foreach (var candidate in SceneQuery.All<CombatTargetComponent>())
            if (candidate != null && candidate != owner && candidate.IsAlive && candidate.Team == owner!.Team)
                kin.Weigh(candidate, candidate.Position);
        var nearest = kin.Found;
        if (nearest == null) return;
        Apply(nearest, PerSecond * SpreadDecay, remaining);
        JuiceKit.PlayEverywhere("THE DEBT PASSES", nearest.AimPoint.Position, new(.85f, .4f, .4f));
        Log.Info("[Roguelike] the debt passes to the nearest kin");
    }

    private void End(string how)
    {
        if (ticks > 0) Log.Info($"[Roguelike] bleed {how} on {Name}: {ticks} ticks, {bled:0} dealt");
        DestroyNow();
    }
}

namespace Roguelike.Feel;

/// <summary>Fire on a body, which costs health once a second until it goes out.</summary>
[OnlyOne]
public sealed partial class Burning : Component
{
    /// <summary>Seconds that a body burns unless the caller asks for others.</summary>
    public const float Seconds = 4;

    /// <summary>Seconds by which a fire is prolonged, so that the damage due right at its end still counts.</summary>
    private const float Margin = .05f;

    private float damagePerSecond;

    /// <summary>Game times at which the fire goes out, and at which it next costs health or finds the body dead.</summary>
    private double until, nextTick;

    public bool IsBurning => Clock.Now < until;

    /// <summary>Returns the health that a body's fire costs each second.</summary>
    public static float PerSecondOn(SceneObject? body)
    {
        var fire = body != null ? body.Get<Burning>() : null;
        return fire != null && fire.IsBurning ? fire.damagePerSecond : 0;
    }

    /// <summary>
    /// Sets a body on fire. If it burns already, the stronger damage counts and keeps its rhythm, while the new fire decides when it
    /// ends.
    /// </summary>
    /// <param name="seconds">0 or less for the time that the victim's boons allow.</param>
    public static void Ignite(CombatTargetComponent victim, float perSecond, float seconds)
    {
        var hero = victim.Get<PlayerController>();
        // The blow that brings the fire may have been deadly, and the hero has cheated death.
        if (hero != null && hero.Protection.Evasion >= 1) return;
        if (seconds <= 0) seconds = FireWard.BurnSeconds(victim);
        var rate = FireWard.DamageScale(victim) * perSecond;
        if (PvpMatch.Active && hero != null && hero.Health != null)
            rate = PvpRules.CapDot(rate, BleedEffect.PerSecondOn(victim.Owner), hero.Health.MaxHealth);
        var fire = victim.Add<Burning>();
        var fresh = !fire.IsBurning;
        if (fresh) fire.damagePerSecond = 0;
        fire.damagePerSecond = MathF.Max(fire.damagePerSecond, rate);
        fire.Show(seconds);
        CoopFx.Send(
            CoopFx.Kind.Ignite, victim.Position, RoguelikeNetworkManager.IdOf(victim), (byte)MathF.Min(MathF.Ceiling(10 * seconds), byte.MaxValue),
            reliable: true);
        if (hero != null) Log.Info($"[Roguelike] hero set alight: {rate:F1}/s for {seconds:F0} s");
        else if (fresh) Log.Info($"[Roguelike] {victim.Name} set alight: {rate:F1}/s for {seconds:F0} s");
    }

    /// <summary>Shows fire on a body whose damage the host calculates.</summary>
    public static void ShowOn(CombatTargetComponent victim, float seconds) => victim.Add<Burning>().Show(seconds);

    /// <summary>Puts out the fire on a hero, on every machine.</summary>
    public static void PutOutHero(PlayerController hero)
    {
        if (hero.Get<Burning>() is not { IsBurning: true } fire) return;
        fire.until = 0;
        var flash = hero.Get<HitFlash>();
        if (flash != null) flash.StopShimmer();
        // The latest fire decides when a body stops burning, and this one ends at once.
        CoopFx.Send(CoopFx.Kind.Ignite, hero.Transform.Position, RoguelikeNetworkManager.IdOf(hero.Targetable), reliable: true);
    }

    protected override void OnUpdate()
    {
        if (licks is not [var first, ..] || !first.Owner.ActiveSelf) return;
        if (!IsBurning)
        {
            PutOut();
            return;
        }
        Flicker();
        if (Clock.Now >= nextTick) Tick();
    }

    private void Tick()
    {
        nextTick += 1;
        var body = Get<CombatTargetComponent>();
        if (body == null || !body.IsAlive)
        {
            until = 0;
            return;
        }
        if (damagePerSecond <= 0 || RoguelikeNetworkManager.IsRemoteClient) return;
        var amount = damagePerSecond * BossAffinity.Tick(body, DamageKind.Fire);
        body.Receiver.ApplyDamage(new(amount, canEvade: false));
        CoopFx.Show(CoopFx.Kind.Number, body.AimPoint.Position, amount, flags: (byte)(body.Membership.Value == CombatTeam.Enemy ? 1 : 0));
        if (Get<PlayerController>() != null) Log.Info($"[Roguelike] burn tick: {damagePerSecond:F1}");
    }
}

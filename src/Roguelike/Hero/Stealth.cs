namespace Roguelike.Hero;

/// <summary>Rules for hiding and for blows from hiding.</summary>
public static class Stealth
{
    public const int Belt = 6;

    public const float ConcealSeconds = 5, VanishCooldown = 16, KillRefund = .35f, OpenerWindow = 1, ConcealedMoveScale = 1.2f,
        SmokeRadius = 3.5f, SmokeFalter = .6f, PanicRadius = 6, PanicSeconds = 1.5f, KnifeRegenSeconds = 2.5f;

    private const float MinCooldownLeft = 4, OpenerMultiplier = 8, BossOpenerMultiplier = 3, Backstab = 1.5f, BackstabDegrees = 110,
        ExecuteThrall = .4f, ExecuteGiant = .2f;

    public static bool Hides(Component? candidate)
    {
        var hero = candidate != null ? candidate.Get<PlayerController>() : null;
        return hero != null && hero.IsConcealed;
    }

    /// <summary>Returns the degrees between a victim's facing and the direction of his attacker: 180 is straight behind.</summary>
    public static float DegreesOffFacing(Vector3 victimFacing, Vector3 toAttacker)
    {
        victimFacing.Y = toAttacker.Y = 0;
        return victimFacing.LengthSquared() < 1e-6f || toAttacker.LengthSquared() < 1e-6f
            ? 0
            : Angles.Between(victimFacing, toAttacker);
    }

    public static float SneakScale(bool opener, bool boss, float degreesOffFacing, float bonus) =>
        opener ? boss ? BossOpenerMultiplier : OpenerMultiplier + bonus
        : degreesOffFacing > BackstabDegrees ? Backstab : 1;

    /// <summary>Whether a blow from hiding finishes a victim that would have so little health left.</summary>
    public static bool Executes(float healthAfter, float maxHealth, bool giant, bool boss, float bonus) =>
        healthAfter > 0 && maxHealth > 0 && !boss
        && healthAfter <= maxHealth * (giant ? ExecuteGiant + .5f * bonus : ExecuteThrall + bonus);

    /// <summary>Returns when a cooldown ends after part of it was refunded. A few seconds always remain.</summary>
    public static double RefundedReadyAt(double now, double readyAt, float cooldown, float refund)
    {
        var left = readyAt - now;
        return left <= 0 ? readyAt : now + Math.Max(Math.Min(left, MinCooldownLeft), left - cooldown * refund);
    }
}

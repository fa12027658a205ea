namespace Roguelike.Hero;

/// <summary>Rules for hiding and for blows from hiding.</summary>
public static class Stealth
{
    /// <summary>Number of knives that an abrek carries.</summary>
    public const int Belt = 6;

    /// <summary>Seconds for which a hero stays hidden.</summary>
    public const float ConcealSeconds = 5;

    /// <summary>Seconds after he has vanished until he can do so again.</summary>
    public const float VanishCooldown = 16;

    /// <summary>Seconds after leaving his cover in which a kill still counts as one from hiding.</summary>
    public const float OpenerWindow = 1;

    /// <summary>Factor for the speed of a hidden hero.</summary>
    public const float ConcealedMoveScale = 1.2f;

    /// <summary>Metres around the smoke in which thralls falter.</summary>
    public const float SmokeRadius = 3.5f;

    /// <summary>Seconds for which they do.</summary>
    public const float SmokeFalter = .6f;

    /// <summary>Metres around a victim killed from hiding in which thralls reel.</summary>
    public const float PanicRadius = 6;

    /// <summary>Seconds for which they do.</summary>
    public const float PanicSeconds = 1.5f;

    /// <summary>Seconds until a thrown knife is replaced.</summary>
    public const float KnifeRegenSeconds = 2.5f;

    /// <summary>Seconds of the wait that a refund never saves.</summary>
    private const float MinCooldownLeft = 4;

    /// <summary>Factors for the damage of a blow from hiding: to others, and to a boss or a hero.</summary>
    private const float OpenerMultiplier = 8, BossOpenerMultiplier = 3;

    /// <summary>Factor for the damage of a blow from behind.</summary>
    private const float Backstab = 1.5f;

    /// <summary>Degrees from the victim's facing at which his back begins.</summary>
    private const float BackstabDegrees = 110;

    /// <summary>Shares of their health below which a blow from hiding finishes thralls and giants.</summary>
    private const float ExecuteThrall = .4f, ExecuteGiant = .2f;

    /// <summary>Whether this is a hero who is hidden from foes.</summary>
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

    /// <summary>Returns the factor for a blow's damage.</summary>
    /// <param name="opener">Whether the attacker strikes from hiding.</param>
    /// <param name="bonus">What boons add to the factor for a blow from hiding, but not against bosses.</param>
    public static float SneakScale(bool opener, bool boss, float degreesOffFacing, float bonus)
    {
        if (opener) return boss ? BossOpenerMultiplier : OpenerMultiplier + bonus;
        return degreesOffFacing > BackstabDegrees ? Backstab : 1;
    }

    /// <summary>Whether a blow from hiding finishes a victim that would have so little health left.</summary>
    public static bool Executes(float healthAfter, float maxHealth, bool giant, bool boss, float bonus) =>
        healthAfter > 0 && maxHealth > 0 && !boss
        && healthAfter <= maxHealth * (giant ? ExecuteGiant + .5f * bonus : ExecuteThrall + bonus);

    /// <summary>Returns when a cooldown ends after part of it was refunded. A few seconds always remain.</summary>
    public static double RefundedReadyAt(double now, double readyAt, float cooldown, float refund)
    {
        var waitLeft = readyAt - now;
        return waitLeft <= 0 ? readyAt : now + Math.Max(Math.Min(waitLeft, MinCooldownLeft), waitLeft - cooldown * refund);
    }
}
